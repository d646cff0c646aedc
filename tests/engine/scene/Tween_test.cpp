#include "engine/scene/Tween.h"

#include "engine/scene/Time.h"
#include "support/engine/EngineTest.h"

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

TEST_F(TweenTest, EndsExactlyWhereItShouldWhenItShould) {
    Transform& transform = MakeObject("o").GetTransform();
    transform.SetLocalPosition({0.1f, 0.3f});
    const Vector3 goal(0.7f, -12.3f, 1e-3f);
    LocalMoveTo(transform, goal, 0.1f).SetEase(Ease::OutBounce);
    const Quaternion turned = Quaternion::FromEuler({0, 0, 123});
    LocalRotateTo(transform, {0, 0, 123}, 0.1f);
    Step(4, 0.02f);
    EXPECT_EQ(Tweens::Count(), 2);
    Step(1, 0.02f);
    EXPECT_EQ(Tweens::Count(), 0) << "five frames of 0.02 s make 0.1 s";
    EXPECT_EQ(transform.LocalPosition(), goal);
    EXPECT_EQ(transform.LocalRotation().z, turned.z);
}

TEST_F(TweenTest, CallbacksMayDoAnything) {
    Tween self = To(0.1f);
    self.OnUpdate([&] { self.Complete(); });
    Step();
    EXPECT_EQ(value, 10) << "completed by its own update callback";
    EXPECT_EQ(completed, 1);

    value = 0;
    self = To(0);
    self.OnUpdate([&] { self.Kill(); });
    Step();
    EXPECT_EQ(value, 10);
    EXPECT_EQ(completed, 1) << "killed in its last update";

    Object& object = MakeObject("o");
    TweenValue(0, 1, 0, [&](float) { Destroy(&object); }).SetOwner(&object).OnUpdate([this] { ++completed; }).OnComplete([this] { ++completed; });
    Step();
    EXPECT_EQ(completed, 1) << "left behind by its owner";

    ExpectLog("a tween failed: oops");
    To(0).OnUpdate([] { throw std::runtime_error("oops"); });
    Step();
    EXPECT_EQ(completed, 2) << "an exception ends one callback alone";

    /// The captures of a callback are destroyed with it. Their destructors may start a new tween.
    struct Unit {
        Tween* next;
        ~Unit() {
            *next = TweenValue(0, 1, 1, [](float) {});
        }
    };
    Tween next;
    TweenValue(0, 1, 0, [unit = std::make_shared<Unit>(&next)](float) {});
    Step();
    EXPECT_TRUE(next.IsAlive());
    EXPECT_EQ(Tweens::Count(), 1);
}

TEST_F(TweenTest, CallbacksMayReplaceThemselves) {
    std::string said;
    Tween tween = To(0);
    auto say = [&](const char* word) { return [&said, word, text = std::string(100, '.')] { said += word + text.substr(100); }; };
    tween.OnUpdate([&, say, text = std::string(100, '.')] {
        tween.OnUpdate(say("again "));
        said += "update " + text.substr(100);
    });
    tween.OnComplete([&, say, text = std::string(100, '.')] {
        tween.OnComplete(say("never"));
        said += "complete" + text.substr(100);
    });
    Step();
    EXPECT_EQ(said, "update complete");
}

TEST_F(TweenTest, FoundByTargetOwnerAndObject) {
    struct Thing : Component {};
    Object &moved = MakeObject("moved"), &other = MakeObject("other");
    Thing& owner = other.Add<Thing>();
    auto move = [&] { return MoveTo(moved.GetTransform(), {1, 1}, 1).SetOwner(&owner); };
    for (const Handled* by : {static_cast<const Handled*>(&moved), static_cast<const Handled*>(&other), static_cast<const Handled*>(&owner)}) {
        move();
        EXPECT_EQ(Tweens::Kill(by), 1);
        EXPECT_EQ(Tweens::Kill(by), 0);
    }
    Tween left = move();
    Step();
    Destroy(&moved);
    Step();
    EXPECT_FALSE(left.IsAlive()) << "its target went, though its owner lives";
}

TEST_F(TweenTest, ADisabledObjectStopsNothingUnlessLinked) {
    Object& object = MakeObject("o");
    float plain = 0, linked = 0;
    TweenValue(0, 1, 1, [&](float v) { plain = v; }).SetOwner(&object).SetEase(Ease::Linear);
    TweenValue(0, 1, 1, [&](float v) { linked = v; }).SetOwner(&object).CompleteWhenDisabled().OnComplete([this] { ++completed; });
    Run(0.5f);
    object.SetActive(false);
    Step();
    EXPECT_EQ(linked, 1);
    EXPECT_EQ(completed, 1);
    EXPECT_NEAR(plain, 0.5f, 0.05f);
    Run(0.6f);
    EXPECT_EQ(plain, 1);

    auto link = [&] {
        TweenValue(0, 1, 1, [&](float v) { linked = v; }).SetOwner(&object).CompleteWhenDisabled().OnComplete([this] { ++completed; });
    };
    object.SetActive(true);
    link();
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(completed, 2) << "at once: the pool may hand it to the next user within the frame";
    linked = 0;
    Step();
    EXPECT_EQ(linked, 0);
    link();
    Destroy(&object);
    EXPECT_EQ(completed, 3);
}

TEST_F(TweenTest, KillAllLeavesTheInterface) {
    To(1);
    To(1).SetClock(TweenClock::Unscaled);
    Tween panel = To(1).SetClock(TweenClock::Interface);
    Tweens::KillAll();
    Run(1.1f);
    EXPECT_FALSE(panel.IsAlive());
    EXPECT_EQ(completed, 1);
}

TEST_F(TweenTest, DelaysLoopsAndRewind) {
    value = 0;
    TweenValue(0, 1, 0.1f, [this](float v) { value = v; }).SetEase(Ease::Linear).SetLoops(2, TweenLoop::BackAndForth).OnComplete([this] {
        ++completed;
    });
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
    object.GetTransform().SetLocalAngle(33);
    const float turned = object.GetTransform().LocalRotation().z;
    ShakePosition(object.GetTransform(), {.duration = 0.3f, .strength = {0.5f, 0.5f, 0}});
    ShakeRotation(object.GetTransform(), {.duration = 0.3f, .strength = {0, 0, 20}}).SetEase(Ease::OutBack);
    Step(5);
    EXPECT_NE(object.GetTransform().LocalPosition(), Vector3(3, 4));
    EXPECT_NE(object.GetTransform().LocalRotation().z, turned);
    Run(1);
    EXPECT_EQ(object.GetTransform().LocalPosition(), Vector3(3, 4));
    EXPECT_EQ(object.GetTransform().LocalRotation().z, turned);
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
        EXPECT_EQ(Evaluate(ease, 0), 0) << entry.name;
        EXPECT_EQ(Evaluate(ease, 1), ease < Ease::Flash ? 1 : 0) << entry.name;
        EXPECT_NEAR(Evaluate(ease, 1e-6f), Evaluate(ease, 0), 2e-3f) << entry.name;
        EXPECT_NEAR(Evaluate(ease, 1 - 1e-6f), Evaluate(ease, 1), 2e-3f) << entry.name;
    }
    struct {
        Ease ease;
        float at, value;
    } cases[] = {{Ease::Unset, 0.5f, 0.75f},         {Ease::InCubic, 0.5f, 0.125f},     {Ease::InOutQuad, 0.25f, 0.125f},
                 {Ease::OutBounce, 0.5f, 0.765625f}, {Ease::OutBack, 0.5f, 1.0876975f}, {Ease::InOutSine, 0.5f, 0.5f},
                 {Ease::OutElastic, 0.3f, 0.875f}};
    for (const auto& c : cases) EXPECT_NEAR(Evaluate(c.ease, c.at), c.value, 1e-3f) << NameOf(c.ease);
}

}  // namespace
