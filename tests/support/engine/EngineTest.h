// The base of all tests: an engine without a renderer, whose clock moves only by `Step`.
//
// A test fails on every warning or error in the log that it did not announce with `ExpectLog`.
//
// Each test begins on a Monday at 08:00 UTC, with the same random numbers and the screen for which the game is designed. These and the rest of
// the game's surroundings can be changed directly: `Screen`, `Clock` (date and time zone), `GameRandom`, `Input`, `SetFileText`; `Engine` has
// focus and pause.
#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/Input.h"

namespace test {

class EngineTest : public testing::Test {
protected:
    EngineTest() : EngineTest(Settings()) {}
    explicit EngineTest(const engine::EngineSettings& settings);
    ~EngineTest() override;

    /// Runs frames that are `seconds` long each.
    void Step(int frames = 1, float seconds = 1.0f / 60);
    /// Runs frames of 1/60 s until `seconds` have passed.
    void Run(float seconds);

    /// The next frame sees the touch.
    void Touch(engine::TouchPhase phase, engine::Vector2 place, int finger = 0) { engine::Input::FeedTouch(finger, phase, place); }

    /// Creates an object from a template that is written in a few lines.
    engine::Object& Make(const std::string& templateText, engine::Object* parent = nullptr);
    /// Expects a warning or error whose text contains `part`: the test fails if it doesn't come. An empty text allows all warnings and errors.
    void ExpectLog(std::string part);
    /// Warnings and errors so far, expected ones included.
    int ProblemCount() const { return problems_; }

    engine::Engine& TheEngine() { return *engine_; }
    /// Ends the engine before the test does.
    void EndEngine();

    static engine::EngineSettings Settings();

private:
    void Hear(const engine::LogLine& line);

    int listener_;
    int problems_ = 0;
    std::vector<std::string> expected_;
    std::vector<std::unique_ptr<engine::Template>> templates_;
    std::unique_ptr<engine::Engine> engine_;
};

}  // namespace test
