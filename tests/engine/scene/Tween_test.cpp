#include "engine/scene/Tween.h"

#include "engine/scene/Time.h"
#include "support/EngineTest.h"

using namespace engine;

namespace {

struct TweenTest : test::EngineTest {
    float value = 0;
    int completed = 0;
    Tween To(float seconds) {
        return TweenTo([this] { return value; }, [this](float v) { value = v; }, 10, seconds).OnComplete([this] { ++completed; });
    }
};

TEST_F(TweenTest, NeverCompletesInItsOwnCall) {
    To(0);
    EXPECT_EQ(completed, 0);
    value = 5;
    Step();
    EXPECT_EQ(value, 10);
    EXPECT_EQ(completed, 1);
    Step();
    EXPECT_EQ(completed, 1);
}

TEST_F(TweenTest, APauseFreezesTheBattlesClocksAndNotTheInterface) {
    float values[3] = {};
    int index = 0;
    for (TweenClock clock : {TweenClock::Scaled, TweenClock::Unscaled, TweenClock::Interface}) {
        float& v = values[index++];
        TweenValue(0, 1, 0.5f, [&v](float now) { v = now; }).SetClock(clock);
    }
    Tweens::SetScale(0);
    Run(1);
    EXPECT_EQ(values[0], 0);
    EXPECT_EQ(values[1], 0);
    EXPECT_EQ(values[2], 1);
    Tweens::SetScale(1);
    Time::SetScale(0);
    Run(1);
    EXPECT_EQ(values[0], 0);
    EXPECT_EQ(values[1], 1);
}

TEST_F(TweenTest, KilledOrWithoutOwnerItNeverCompletes) {
    Tween half = To(1).SetEase(Ease::Linear);
    Object& object = MakeObject("o");
    MoveTo(object.GetTransform(), {5, 0}, 1).OnComplete([this] { ++completed; });
    Run(0.5f);
    half.Kill();
    Destroy(&object);
    Run(1);
    EXPECT_NEAR(value, 5, 0.2f);
    EXPECT_EQ(completed, 0);

    To(1).SetId("later").SetDelay(1);
    EXPECT_TRUE(Tweens::IsPlaying("later"));
    EXPECT_EQ(Tweens::Kill("later", true), 1);
    EXPECT_EQ(value, 10);
    EXPECT_EQ(completed, 1);
}

TEST_F(TweenTest, DelaysLoopsAndRewind) {
    value = 0;
    TweenValue(0, 1, 0.1f, [this](float v) { value = v; })
        .SetEase(Ease::Linear)
        .SetLoops(2, TweenLoop::BackAndForth)
        .OnComplete([this] { ++completed; });
    Step(1, 0.1f);
    Step(1, 0.05f);
    EXPECT_NEAR(value, 0.5f, 1e-3f);
    Step(1, 0.05f);
    EXPECT_NEAR(value, 0, 1e-3f);
    EXPECT_EQ(completed, 1);

    Tween delayed = To(0).SetDelay(0.3f);
    Run(0.2f);
    EXPECT_NEAR(value, 0, 1e-3f);
    Run(0.2f);
    EXPECT_EQ(value, 10);

    value = 3;
    Tween moving = To(1);
    Run(0.5f);
    moving.Rewind();
    EXPECT_EQ(value, 3);
    Run(0.5f);
    EXPECT_EQ(value, 3);
}

TEST_F(TweenTest, ShakesEndWhereTheyBegan) {
    Object& object = MakeObject("o");
    object.GetTransform().SetLocalPosition({3, 4});
    ShakePosition(object.GetTransform(), {.duration = 0.3f, .strength = {0.5f, 0.5f, 0}});
    Step(5);
    EXPECT_NE(object.GetTransform().LocalPosition(), Vector3(3, 4));
    Run(1);
    EXPECT_EQ(object.GetTransform().LocalPosition(), Vector3(3, 4));
}

TEST_F(TweenTest, TurnsOfAnySize) {
    Object& object = MakeObject("o");
    float most = 0, last = 0, sum = 0;
    RotateBy(object.GetTransform(), {0, 0, 2520}, 1).SetEase(Ease::Linear).OnUpdate([&] {
        float angle = object.GetTransform().LocalAngle(), turn = std::fmod(angle - last + 720, 360.0f);
        last = angle, sum += turn, most = std::max(most, turn);
    });
    Run(1.1f);
    EXPECT_NEAR(sum, 2520, 1);
    EXPECT_NEAR(most, 42, 1);
}

TEST(Ease, StartsAtZeroAndEndsAtOneAndKnownPoints) {
    for (const EnumEntry& entry : EnumOf<Ease>().Entries()) {
        auto ease = static_cast<Ease>(entry.value);
        EXPECT_NEAR(Evaluate(ease, 0), 0, 2e-3f) << entry.name;
        EXPECT_NEAR(Evaluate(ease, 1), ease < Ease::Flash ? 1 : 0, 2e-3f) << entry.name;
    }
    struct {
        Ease ease;
        float at, value;
    } cases[] = {{Ease::Unset, 0.5f, 0.75f},       {Ease::InCubic, 0.5f, 0.125f},     {Ease::InOutQuad, 0.25f, 0.125f},
                 {Ease::OutBounce, 0.5f, 0.765625f}, {Ease::OutBack, 0.5f, 1.0876975f}, {Ease::InOutSine, 0.5f, 0.5f},
                 {Ease::OutElastic, 0.3f, 0.875f}};
    for (const auto& c : cases) EXPECT_NEAR(Evaluate(c.ease, c.at), c.value, 1e-3f) << NameOf(c.ease);
}

}  // namespace
