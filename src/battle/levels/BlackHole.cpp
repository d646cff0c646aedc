#include "battle/levels/BlackHole.h"

#include "archive/SoundManager.h"
#include "battle/BallManager.h"
#include "battle/GameManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/NormalView.h"
#include "battle/levels/Level3.h"
#include "battle/levels/LevelManager.h"
#include "core/Utils.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Random.h"

namespace Vantorel {

REGISTER_COMPONENT(BlackHole)

using engine::Ease, engine::TweenClock, engine::Vector2, engine::Vector3;
using enum PostProcessEnum;

// --- The swallowed balls ---

void SwallowedBalls::Add(BaseBall& ball) { flights_.push_back({&ball, ball.FlightNumber()}); }

std::vector<BaseBall*> SwallowedBalls::StillInFlight() const {
    std::vector<BaseBall*> balls;
    for (const auto& [ball, number] : flights_)
        if (ball && ball->FlightNumber() == number) balls.push_back(ball.Get());
    return balls;
}

void SwallowedBalls::ThrowOut(Vector2 place) const {
    auto& random = engine::GameRandom();
    for (BaseBall* ball : StillInFlight()) {
        Vector3 way{random.Value(), random.Value(), random.Value()};
        ball->GetTransform().SetPosition(place);
        ball->GetObject().SetActive(true);
        ball->SetVelocity(way.Normalized().XY() * ball->LaunchVelocity());
    }
}

// --- The hole ---

void BlackHole::OnCreated() {
    BaseButtonBlock::OnCreated();
    collider->SetEnabled(false);
    outPos->SetActive(false);
    GetTransform().SetLocalScale({0, 0, 1});
}

void BlackHole::OnButtonDown(int) {
    if (!std::exchange(isPlaying_, true)) Start(Play());
}

/// Pulls all balls towards the hole. The pull in a real second doesn't depend on slow motion: it equals `PUSHES` pushes.
void BlackHole::OnStep() {
    constexpr float PUSHES = 60;
    if (!isGetting_) return;
    float pushes = PUSHES * engine::Time::FIXED_STEP / engine::Time::Scale();
    for (BaseBall* ball : BallManager::Instance()->Balls()) {
        auto* body = ball->GetObject().Get<engine::Body>();
        Vector2 way = GetTransform().Position().XY() - ball->Position();
        float distance = way.Length();
        if (!ball->GetObject().IsActive() || distance <= 1e-5f) continue;
        Vector2 velocity = ball->Velocity() + way * (pushes * gravityFactor_ * engine::Time::FIXED_STEP / (distance * distance * distance));
        body->SetVelocity(velocity.Length() > FASTEST ? velocity.Normalized() * FASTEST : velocity);
    }
}

void BlackHole::OnTriggerContact(const engine::Contact& contact) {
    auto* ball = contact.otherObject.Get<BaseBall>();
    if (!ball) return;
    balls_.Add(*ball);
    ball->GetObject().SetActive(false);
}

static Vector2 GetRandomEmptyPostion() {
    constexpr int LOWEST_ROW = 4;
    auto free = BrickManager::Instance()->GetEmptyCoordinates(LOWEST_ROW);
    engine::Vector2Int cell = free.empty() ? engine::Vector2Int{1, engine::GameRandom().Range(1, BrickManager::COLUMNS)} : Utils::RandomSelect(free);
    return BrickManager::GetPositionByCoordinates(cell.y, cell.x);
}

// --- The show ---

engine::Tween BlackHole::Grow(float size, float seconds) {
    return engine::ScaleTo(GetTransform(), {size, size, 1}, seconds).SetClock(TweenClock::Unscaled);
}

engine::Tween BlackHole::ShakeTo(float strength, float seconds) {
    auto* cameras = CameraManager::Instance();
    return engine::TweenTo([cameras] { return cameras->shakeStrength; }, [cameras](float now) { cameras->shakeStrength = now; }, strength, seconds)
        .SetEase(Ease::InSine)
        .SetClock(TweenClock::Unscaled)
        .SetOwner(cameras);
}

engine::Routine BlackHole::Play() {
    constexpr float PULL = 2000, SLOW = 0.6f, SLOWER = 0.3f;
    auto hold = BrickManager::Instance()->remainEvent.Take();
    auto* cameras = CameraManager::Instance();
    auto zoom = [](float size, float seconds) { return ZoomTo(size, seconds).SetClock(TweenClock::Unscaled); };
    NormalView normal;
    Vector3 exit = GetRandomEmptyPostion();

    balls_.Clear();
    gravityFactor_ = 0;
    isGetting_ = true;
    outPos->GetTransform().SetPosition(exit);
    normal.SlowTo(SLOW * normal.timeScale(), preShakeTime + inTime);
    ShakeTo(shakeStrength / 2, preShakeTime + inTime);
    co_await WaitForSecondsRealtimeWithPaused(preShakeTime);

    // It grows and pulls.
    engine::TweenValue(0, PULL, inTime + waitTime / 2, [this](float now) { gravityFactor_ = now; }).SetClock(TweenClock::Unscaled).SetOwner(this);
    zoom(normal.size() + 1, inTime).SetEase(Ease::InOutElastic);
    Grow(maxSize, inTime).SetEase(Ease::InOutElastic);
    SoundManager::Play(DataManager::global().blackHole);
    co_await WaitForSecondsRealtimeWithPaused(inTime);

    // It swallows.
    collider->SetEnabled(true);
    normal.SlowTo(SLOWER * normal.timeScale(), preShakeTime + inTime);
    ShakeTo(shakeStrength * 1.2f, waitTime / 2);
    Grow(maxSize * 1.5f, waitTime).SetEase(Ease::OutSine);
    co_await WaitForSecondsRealtimeWithPaused(waitTime * 1.2f);

    // It collapses.
    engine::ShakePosition(GetTransform(),
                          {.duration = smallTime, .strength = Vector3(1, 1, 0) * (shakeStrength * 3), .vibrato = 50, .fadeOut = false})
        .SetClock(TweenClock::Unscaled);
    Grow(maxSize * 2.5f, smallTime / 2);
    co_await WaitForSecondsRealtimeWithPaused(smallTime / 2);
    collider->SetEnabled(false);
    isGetting_ = false;
    Grow(0, smallTime / 2);
    ShakeTo(0, smallTime / 2);
    co_await WaitForSecondsRealtimeWithPaused(smallTime / 2 + waitOutTime);

    // It throws the balls out.
    outPos->SetActive(true);
    ShakeTo(shakeStrength * 1.2f, outTime0);
    engine::MoveTo(cameras->Move->GetTransform(), exit * 0.2f, outTime0).SetClock(TweenClock::Unscaled);
    zoom(normal.size() - 3, outTime0);
    co_await WaitForSecondsRealtimeWithPaused(outTime0);
    Start(cameras->Flash([this] { GoInside(); }, 0.2f));
    balls_.ThrowOut(exit.XY());
    zoom(normal.size() + 0.8f, outTime1 / 2);
    ShakeTo(0, outTime1 / 2);
    co_await WaitForSecondsRealtimeWithPaused(outTime1 / 2);
    cameras->shakeStrength = 0;
    cameras->Shake->GetTransform().SetLocalPosition({});
    normal.Restore(outTime1 / 2, outTime1 / 2);
    co_await WaitForSecondsRealtimeWithPaused(outTime1 / 2);
    isPlaying_ = false;
    outPos->SetActive(false);
}

/// Moves the battle inside the console. The view of the inside is open around the exit.
void BlackHole::GoInside() {
    constexpr float GREEN = 0.25f, WHOLE_VIEW = 2;
    if (auto* level = LevelManager::Instance()->GetLevel<Level3>()) level->SetInside();
    Vector2 centre = CameraManager::Instance()->ScreenPoint(outPos->GetTransform().Position().XY());
    MainCameraRender& passes = CameraManager::Instance()->Passes();
    SwitchWorldParameters& circle = passes.switchWorldParameters;
    circle.s_Ratio = GREEN;
    circle.s_CenterX = centre.x;
    circle.s_CenterY = centre.y;
    circle.s_CircleSize = WHOLE_VIEW;
    if (!passes.Has(SwitchWorld)) passes.Add(SwitchWorld);
}

}  // namespace Vantorel
