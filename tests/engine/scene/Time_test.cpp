#include "engine/scene/Time.h"

#include "engine/scene/Routine.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

/// Counts its steps and frames, and keeps the `Time::Delta` that it has read in them.
struct Watch : Component {
    int steps = 0, frames = 0, lates = 0;
    float inStep = 0, inFrame = 0;
    bool scaledWaitIsOver = false, realWaitIsOver = false;

    void OnStep() override {
        ++steps;
        inStep = Time::Delta();
    }
    void OnFrame() override {
        ++frames;
        inFrame = Time::Delta();
    }
    void OnLateFrame() override { ++lates; }

    Routine WaitScaled(float seconds) {
        co_await Seconds{seconds};
        scaledWaitIsOver = true;
    }
    Routine WaitReal(float seconds) {
        co_await RealSeconds{seconds};
        realWaitIsOver = true;
    }
};

struct TimeTest : test::EngineTest {
    Watch& watch = MakeObject("watch").Add<Watch>();
};

TEST_F(TimeTest, TheScaleChangesTheNumberOfStepsNeverTheirLength) {
    struct {
        float scale, frame;
        int frames, steps;
    } cases[] = {{1, 0.02f, 50, 50}, {1, 1.0f / 60, 60, 50}, {0.5f, 0.02f, 50, 25}, {3, 0.02f, 50, 150}, {1, 0.5f, 2, 50}};
    for (const auto& c : cases) {
        watch.steps = 0;
        Time::SetScale(c.scale);
        double before = Time::ExactNow(), unscaled = Time::UnscaledNow();
        Step(c.frames, c.frame);
        EXPECT_EQ(watch.steps, c.steps) << c.scale << " with frames of " << c.frame;
        EXPECT_EQ(watch.inStep, 0.02f);
        EXPECT_EQ(watch.inFrame, c.frame * c.scale);
        EXPECT_NEAR(Time::ExactNow() - before, c.scale, 1e-5);
        EXPECT_NEAR(Time::UnscaledNow() - unscaled, 1, 1e-5);
    }
}

TEST_F(TimeTest, RealTimeAndDateMoveWithTheFramesOnly) {
    Clock::SetDeviceUtc(1000);
    Clock::SetZoneOffset(3600);
    double before = Time::Real();
    int64_t frame = Time::Frame();
    Time::SetScale(0);
    Step(2, 30);
    EXPECT_EQ(Time::Real() - before, 60);
    EXPECT_EQ(Time::RealDelta(), 30);
    EXPECT_EQ(Time::Frame() - frame, 2);
    EXPECT_EQ(Time::DeviceUtc(), 1060);
    EXPECT_EQ(Time::ZoneOffset(1000), 3600);
}

TEST_F(TimeTest, TheSystemsTimeZoneFollowsTheSeasonAndTheTraveller) {
    constexpr int64_t JANUARY = 1767600000, JULY = 1783238400;
    Clock::Reset();  // no longer by hand
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    EXPECT_EQ(Time::ZoneOffset(JANUARY), 3600);
    EXPECT_EQ(Time::ZoneOffset(JULY), 7200);
    setenv("TZ", "JST-9", 1);
    EXPECT_EQ(Time::ZoneOffset(JANUARY), 9 * 3600);
    unsetenv("TZ");
}

TEST_F(TimeTest, ScaleZeroStopsStepsAndScaledWaitsOnly) {
    Time::SetScale(0);
    watch.Start(watch.WaitScaled(0.05f));
    watch.Start(watch.WaitReal(0.05f));
    Step(10, 0.02f);
    EXPECT_EQ(watch.steps, 0);
    EXPECT_EQ(watch.frames, 10);
    EXPECT_EQ(watch.lates, 10);
    EXPECT_TRUE(watch.realWaitIsOver);
    EXPECT_FALSE(watch.scaledWaitIsOver);
    Time::SetScale(1);
    Step(3, 0.02f);
    EXPECT_EQ(watch.steps, 3);
    EXPECT_TRUE(watch.scaledWaitIsOver);
}

}  // namespace
