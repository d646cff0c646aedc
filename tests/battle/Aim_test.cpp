// Aiming: from the finger to the ray.

#include "battle/SkillManager.h"
#include "core/EventConst.h"
#include "core/GeometryUtil.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Widgets.h"
#include "engine/render/Camera.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using engine::TouchPhase, engine::Vector2;

namespace {

class Aim : public test::BattleTest {
protected:
    InputManager& Input() { return *InputManager::Instance(); }
    /// Adds a touch for the next frame, at a position on the field.
    void Finger(TouchPhase phase, Vector2 place, int finger = 0) { Touch(phase, engine::Camera::Main()->WorldToScreen(place).XY(), finger); }
    void Begin(Vector2 place) {
        Finger(TouchPhase::Began, place);
        Run(0.15f);
        ASSERT_EQ(State(), StateName::Aiming);
    }
    float Angle() { return GeometryUtil::AngleBetweenVectors({0, 1}, Input().ShootRay().direction); }
    /// Returns the x coordinate at which the ray crosses the height `y`.
    float PlaceAt(float y) {
        const ShootingInfo& aim = Input().ShootRay();
        return aim.position.x + aim.direction.x / aim.direction.y * (y - aim.position.y);
    }
};

}  // namespace

TEST_F(Aim, DoesNotBeginWithAPressFromTheSettlement) {
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    Finger(TouchPhase::Began, {0, 0});
    Until(StateName::Idle);
    Run(0.5f);
    EXPECT_FALSE(Input().isAiming) << "the finger only rests there";
    Finger(TouchPhase::Moved, {0.06f, 0});
    Step(3);
    EXPECT_FALSE(Input().isAiming);
    Run(0.07f);
    EXPECT_TRUE(Input().isAiming);
    EXPECT_EQ(State(), StateName::Aiming);
}

TEST_F(Aim, BeginsBehindAMenuThatHasJustClosedOnceTheFingerMoves) {
    engine::Object& menu = Make(R"({ "components": { "Canvas": {}, "CanvasRaycaster": {}, "Button": {} },
        "children": [ { "rect": { "size": [5000, 5000] }, "components": { "CanvasImage": {} } } ] })");
    menu.Get<engine::Button>()->onClick.Add(engine::Callback<>([&menu] { engine::Destroy(&menu); }));
    Step();
    Finger(TouchPhase::Began, {0, 0});
    Step();
    Finger(TouchPhase::Ended, {0, 0});
    Step(3);
    Finger(TouchPhase::Began, {0, 0});
    Run(0.2f);
    EXPECT_FALSE(Input().isAiming) << "a double tap";
    Finger(TouchPhase::Moved, {1, 0});
    Run(0.1f);
    EXPECT_TRUE(Input().isAiming);
}

TEST_F(Aim, NeedsADragWhereThePressHasClosedSomething) {
    const Vector2 place = engine::Camera::Main()->WorldToScreen({}).XY();
    auto tap = [&](bool isSpent) {
        Finger(TouchPhase::Began, {0, 0});
        Step(1, 0.1f);
        // As if the press had closed a speech bubble. The frames are so long that an aim could begin in the next one.
        if (isSpent) engine::EventSystem::Get().Spend(place);
        Step(1, 0.1f);
        const bool isAim = Input().isAiming;
        Finger(TouchPhase::Ended, {0, 0});
        Step();
        return isAim;
    };
    EXPECT_FALSE(tap(true));
    EXPECT_FALSE(tap(false)) << "a double tap";
    Run(0.3f);
    EXPECT_TRUE(tap(false));
}

TEST_F(Aim, NeedsADragIfItBeginsOnTheCharacter) {
    Finger(TouchPhase::Began, {0, -5.5f});
    Run(0.3f);
    EXPECT_FALSE(Input().isAiming) << "for example a power-up was meant";
    Finger(TouchPhase::Moved, {0, -4});
    Run(0.1f);
    EXPECT_TRUE(Input().isAiming);
}

TEST_F(Aim, FollowsTheFingerAlikeAtEveryFrameRate) {
    auto aimAfter = [this](float frame) {
        Finger(TouchPhase::Began, {0, 0});
        for (float time = 0; time < 0.2f; time += frame) Step(1, frame);
        EXPECT_TRUE(Input().isAiming);
        for (float time = frame; time <= 0.4001f; time += frame) {
            Finger(TouchPhase::Moved, {8 * time, 0});
            Step(1, frame);
        }
        float angle = Angle();
        EventCenter::EventTrigger(END_AIM);
        Game().InitAllInstance();
        Finger(TouchPhase::Ended, {0, 0});
        Until(StateName::Idle);
        return angle;
    };
    float slow = aimAfter(1.0f / 30), fast = aimAfter(1.0f / 120);
    EXPECT_GT(slow, 5);
    EXPECT_NEAR(slow / fast, 1, 0.01f);
}

TEST_F(Aim, StaysWithinSeventyDegrees) {
    Begin({0, 0});
    for (float side : {-1.0f, 1.0f}) {
        Finger(TouchPhase::Moved, {4 * side, -4.8f});
        Run(0.5f);
        EXPECT_NEAR(Angle(), 70 * side, 0.1f);
    }
    Input().LockRay({4, -4.8f});
    Step();
    EXPECT_GT(Angle(), 80) << "a locked aim is exact";
}

TEST_F(Aim, IsFineAfterASecondOfRest) {
    Begin({0, 0});
    Run(1.2f);
    EXPECT_TRUE(Input().isFoco);
    for (int i = 1; i <= 60; ++i) {
        Finger(TouchPhase::Moved, {static_cast<float>(i) / 60, 0});
        Step();
    }
    Run(0.5f);
    EXPECT_NEAR(PlaceAt(0), 0.2f, 0.01f) << "a fifth of the finger's way";
    Finger(TouchPhase::Moved, {2, 0});
    Run(0.5f);
    EXPECT_FALSE(Input().isFoco);
    EXPECT_NEAR(PlaceAt(0), 2, 0.01f);
}

TEST_F(Aim, StaysWhenTheFingerRollsOffTheScreen) {
    auto shoot = [this](float seconds, float roll, int frames = 2) {
        Finger(TouchPhase::Began, {0, 0});
        Run(seconds);
        for (int i = 1; i <= frames; ++i) {
            Finger(TouchPhase::Moved, {roll * static_cast<float>(i) / static_cast<float>(frames), 0});
            Step();
        }
        Finger(TouchPhase::Ended, {roll, 0});
        Step(2);
        EXPECT_EQ(State(), StateName::Shooting);
        float place = PlaceAt(0);
        Until(StateName::Idle);
        return place;
    };
    EXPECT_NEAR(shoot(0.1f, 0.25f), 0, 0.01f) << "a tap";
    EXPECT_NEAR(shoot(1.2f, 0.25f), 0, 0.01f) << "a fine aim, which the quick roll ends";
    EXPECT_GT(shoot(1.2f, 1), 0.5f) << "a flick";
    EXPECT_GT(shoot(1.2f, 0.25f, 15), 0.02f) << "a correction within a quarter of a second";
}

TEST_F(Aim, BelongsToTheFirstFinger) {
    Begin({0, 0});
    Finger(TouchPhase::Began, {2, 0}, 1);
    Run(0.2f);
    Finger(TouchPhase::Ended, {2, 0}, 1);
    Run(0.2f);
    EXPECT_EQ(State(), StateName::Aiming);
    EXPECT_NEAR(Angle(), 0, 0.1f);
}

TEST_F(Aim, ShowsWhereItIsGivenUpOnceItHasBegun) {
    auto show = Field().remainEvent.Take();
    Finger(TouchPhase::Began, {0, 0});
    Run(0.2f);
    EXPECT_FALSE(Input().cancelMark->IsActive()) << "the finger waits for the show's end";
    show.reset();
    Run(0.1f);
    EXPECT_TRUE(Input().cancelMark->IsActive());
}

TEST_F(Aim, IsGivenUpBelowTheField) {
    int aims = 0, shots = 0;
    EventCenter::AddEventListener(START_AIM, engine::Callback<>([&] { ++aims; }));
    EventCenter::AddEventListener(START_SHOOT, engine::Callback<>([&] { ++shots; }));
    SkillManager::SetUseSkill(true);
    Begin({0, 0});
    Finger(TouchPhase::Moved, {0, -6.5f});
    Run(0.1f);
    EXPECT_EQ(State(), StateName::Cancel);
    Finger(TouchPhase::Moved, {0, 0});
    Run(0.1f);
    EXPECT_EQ(State(), StateName::Aiming);
    EXPECT_EQ(aims, 2);
    EXPECT_TRUE(SkillManager::UseSkill());
    Finger(TouchPhase::Moved, {0, -6.5f});
    Run(0.1f);
    Finger(TouchPhase::Ended, {0, -6.5f});
    Run(0.2f);
    EXPECT_EQ(State(), StateName::Idle);
    EXPECT_FALSE(SkillManager::UseSkill());
    Begin({0, 0});
    Finger(TouchPhase::Ended, {0, -6.5f});
    Run(0.2f);
    EXPECT_EQ(State(), StateName::Idle) << "a quick flick";

    TheEngine().SetFocus(true);
    Begin({0, 0});
    TheEngine().SetFocus(false);
    Run(0.2f);
    EXPECT_EQ(State(), StateName::Idle) << "a call came in";
    EXPECT_EQ(shots, 0);
}

TEST_F(Aim, GivenUpDoesNotBringTheRoundsEventAgain) {
    auto& events = Layout().allSpecialRT;
    events.resize(std::max(events.size(), static_cast<size_t>(Game().CurrentRounds()) + 1));
    events[static_cast<size_t>(Game().CurrentRounds())].propsTeach = PropsType::Evolution;
    StateMachine::Instance()->begunRound = 0;
    StateMachine::Instance()->ChangeState(StateName::Idle);
    ASSERT_TRUE(Character::Instance()->IsEnergyFull());
    Character::Instance()->Evolution(ElementType::Fire);
    ASSERT_FALSE(Character::Instance()->IsEnergyFull());
    Run(3);  // until the effects of the evolution are over
    Begin({0, 0});
    Finger(TouchPhase::Ended, {0, -6.5f});
    Run(0.2f);
    EXPECT_EQ(State(), StateName::Idle);
    EXPECT_FALSE(Character::Instance()->IsEnergyFull());
}
