// The context that tests speak through: an engine whose clock moves only by `Step`, without a renderer.
//
// A test fails on every warning or error in the log that it did not announce with `ExpectLog`.
//
// Each begins on a Monday at 08:00 UTC, with the same luck and the design's screen. What else surrounds the game is set where it
// lives: Screen, Clock (date and time zone), GameRandom, Input, SetFileText; Engine has focus and pause.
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

    /// Frames of a length, one after the other.
    void Step(int frames = 1, float seconds = 1.0f / 60);
    /// Frames of 1/60 s until this much time has passed.
    void Run(float seconds);

    /// Counts from the next frame on.
    void Touch(engine::TouchPhase phase, engine::Vector2 place, int finger = 0) { engine::Input::FeedTouch(finger, phase, place); }

    /// A copy of a template written in a few lines.
    engine::Object& Make(const std::string& templateText, engine::Object* parent = nullptr);
    /// The next warning or error whose text contains this is right; with an empty text all are.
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
