#include "battle/levels/ButtonClock.h"

#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/NormalView.h"
#include "battle/levels/Level2.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "engine/base/Random.h"

namespace Vantorel {

REGISTER_COMPONENT(ButtonClock)

using engine::Ease, engine::TweenClock, engine::Vector3;
using enum PostProcessEnum;

static Level2* Chapter() { return LevelManager::Instance()->GetLevel<Level2>(); }

void ButtonClock::OnCreated() {
    BaseButtonBlock::OnCreated();
    EventCenter::AddEventListener(CLOCK_PENDULUM_SWITCH, this, &ButtonClock::OnPendulum);
}

void ButtonClock::OnPendulum() {
    constexpr float STEP = 15, SECONDS = 0.2f;
    auto* level = Chapter();
    if (isPlaying_ || !level) return;
    tick_.Complete();
    engine::Transform& hand = outPos->GetTransform();
    tick_ = engine::RotateTo(hand, {0, 0, hand.Angle() + STEP * level->clockRotateDir()}, SECONDS / level->clockFinalSpeed())
                .SetEase(Ease::OutElastic)
                .SetClock(TweenClock::Unscaled);
}

void ButtonClock::OnButtonDown(int) {
    if (!isPlaying_ && Chapter()) Start(StopTime());
}

// --- The time stop ---

engine::Routine ButtonClock::StopTime() {
    constexpr float SLOW = 0.1f, STILL = 0.01f, OVERSHOOT = 0.8f;
    constexpr float RACING = 5, SETTLES = 7;
    isPlaying_ = true;
    tick_.Kill();
    if (beenTaken) EventCenter::EventTrigger(SPLIT_BOSS_BODY);
    SoundManager::Play(DataManager::global().timeStop);
    Start(CircleOpens());

    NormalView normal;
    normal.SlowTo(SLOW * normal.timeScale(), inTime);
    Chapter()->TweenSpeed(SLOW, inTime, TweenClock::Unscaled);
    Race();
    LeanIn(normal.size());
    Shake(inTime + waitTime, 0.5f);
    co_await WaitForSecondsRealtimeWithPaused(inTime);
    normal.SlowTo(STILL * normal.timeScale(), waitTime);
    co_await WaitForSecondsRealtimeWithPaused(waitTime);

    Shake(waitOutTime, 1);
    co_await WaitForSecondsRealtimeWithPaused(waitOutTime);
    Shake(waitOutTime, 1.5f);
    co_await WaitForSecondsRealtimeWithPaused(waitOutTime / 2);
    EventCenter::EventTrigger(SET_ALL_BALL_DIRECTION, outPos->GetTransform().Right().XY());
    co_await WaitForSecondsRealtimeWithPaused(waitOutTime / 2);

    Start(CameraManager::Instance()->Flash([] { CameraManager::Instance()->Passes().Remove(TimeStop); }, 0.3f));
    normal.SlowTo(normal.timeScale(), outTime1);
    ZoomTo(normal.size() + OVERSHOOT, outTime1).SetClock(TweenClock::Unscaled);
    engine::MoveTo(CameraManager::Instance()->Move->GetTransform(), {}, outTime1).SetClock(TweenClock::Unscaled);
    Chapter()->TweenSpeed(RACING, inTime, TweenClock::Unscaled);
    co_await WaitForSecondsRealtimeWithPaused(outTime1);
    Chapter()->TweenSpeed(1, SETTLES, TweenClock::Unscaled);
    normal.Restore(0, outTime1);
    isPlaying_ = false;
}

/// Turns the hand seven times, and then on to a random angle: up to the right, or up to the left.
void ButtonClock::Race() {
    constexpr float TURNS = 7 * 360;
    auto& random = engine::GameRandom();
    float goal = random.Range(0, 2) == 0 ? random.Range(20.0f, 40.0f) : random.Range(140.0f, 160.0f);
    engine::Transform& hand = outPos->GetTransform();
    engine::RotateBy(hand, {0, 0, TURNS + goal - hand.Angle()}, inTime + waitTime + waitOutTime / 4)
        .SetEase(rotateCurve)
        .SetClock(TweenClock::Unscaled);
}

/// Zooms in, and moves the view closer to the hand.
void ButtonClock::LeanIn(float viewSize) {
    constexpr float CLOSER = 2, SHARE = 0.2f;
    auto* cameras = CameraManager::Instance();
    engine::Transform& rig = cameras->Move->GetTransform();
    ZoomTo(viewSize - CLOSER, inTime + waitTime).SetClock(TweenClock::Unscaled);
    engine::MoveTo(rig, engine::Lerp(rig.Position(), outPos->GetTransform().Position(), SHARE), inTime + waitTime).SetClock(TweenClock::Unscaled);
}

/// Shakes the camera itself, because hits already shake the rig that carries it.
void ButtonClock::Shake(float seconds, float strength) const {
    engine::ShakePosition(CameraManager::Instance()->mainCamera->GetTransform(),
                          {.duration = seconds, .strength = Vector3(1, 1, 0) * (strength * shakeStrength), .vibrato = 50, .fadeOut = false})
        .SetClock(TweenClock::Unscaled);
}

// --- The circle on the screen ---

engine::Routine ButtonClock::CircleOpens() {
    MainCameraRender& passes = CameraManager::Instance()->Passes();
    TimeStopParameters& circle = passes.timeStopParameters;
    circle.edgeWidth = 0.05f;
    circle.circleSize = 0;
    circle.circleLittleSize = 1.5f;
    passes.Add(TimeStop);
    auto tween = [&](float& value, float goal, Ease ease) {
        engine::TweenValue(value, goal, inTime, [&value](float now) { value = now; }).SetEase(ease).SetClock(TweenClock::Unscaled).SetOwner(&passes);
    };
    tween(circle.edgeWidth, 0.1f, Ease::InCubic);
    tween(circle.circleSize, 1.5f, Ease::OutQuad);
    co_await WaitForSecondsRealtimeWithPaused(inTime / 2);
    tween(circle.circleLittleSize, 0, Ease::OutQuad);
}

}  // namespace Vantorel
