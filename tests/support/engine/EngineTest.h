// The base of most tests: an engine without a window, whose clock moves only when the test calls `Step` or `Run`.
//
// A test fails on every warning or error in the log, unless it has announced it with `ExpectLog`.
//
// Each test starts on a Monday at 08:00 UTC, with the same random numbers and the screen for which the game is designed. Tests can change these and
// the rest of the game's surroundings: `Screen`, `Clock` (date and time zone), `GameRandom`, `Input`, `SetFileText` (content), `Engine` (focus and
// pause).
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

    /// Adds a touch for the next frame. `place`: in pixels of the screen.
    void Touch(engine::TouchPhase phase, engine::Vector2 place, int finger = 0) { engine::Input::FeedTouch(finger, phase, place); }

    /// Creates an object from the JSON text of a template.
    engine::Object& Make(const std::string& templateText, engine::Object* parent = nullptr);
    /// Expects one warning or error in the log that contains `part`. The test fails if it doesn't come. An empty `part` allows all warnings and
    /// errors.
    void ExpectLog(std::string part);
    /// Returns the number of warnings and errors in the log so far, including expected ones.
    int ProblemCount() const { return problems_; }

    engine::Engine& TheEngine() { return *engine_; }
    /// Destroys the engine with all objects, for tests that check or free something afterwards.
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
