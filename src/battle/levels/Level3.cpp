#include "battle/levels/Level3.h"

#include "battle/GameManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(Level3)
REGISTER_COMPONENT(TrackLight)

using engine::Ease, engine::TweenClock;
using enum PostProcessEnum;

void Level3::OnCreated() {
    BaseLevel::OnCreated();
    EventCenter::AddEventListener(ENTER_INSIDE_WORLD, this, &Level3::EnterInsideWorld);
    EventCenter::AddEventListener(CHECK_LEVEL_EVENT, this, &Level3::CheckBossGenerate);
}

void Level3::OnFirstFrame() {
    CameraManager::Instance()->Passes().Remove(SwitchWorld);
    if (GameManager::Instance()->gameMode == GameMode::EndlessMode) stageSwitchRound = DataManager::global().endlessStageSwitchRound.GetValue(2);
}

// --- The boss ---

void Level3::CheckBossGenerate(int round) {
    if (hasStageSwitched_ || round < stageSwitchRound) return;
    hasStageSwitched_ = true;
    Start(GenerateBoss());
}

engine::Routine Level3::GenerateBoss() {
    auto hold = LevelManager::Instance()->remainEvent.Take();
    AnnounceBoss();
    co_await engine::Seconds(3.2f);
    if (boss) boss->SetBossActive(std::move(hold));
}

// --- Inside the console ---

bool Level3::IsPlayedInside() {
    auto* level = LevelManager::Instance()->GetLevel<Level3>();
    return level && level->IsInside();
}

void Level3::EnterInsideWorld(engine::Vector3 position) {
    constexpr float GREEN = 0.4f, WHOLE_VIEW = 2, SECONDS = 0.4f;
    if (isInside_) return;
    SetInside();
    MainCameraRender& passes = CameraManager::Instance()->Passes();
    SwitchWorldParameters& circle = passes.switchWorldParameters;
    engine::Vector2 centre = CameraManager::Instance()->ScreenPoint(position.XY());
    circle.s_Ratio = GREEN;
    circle.s_CenterX = centre.x;
    circle.s_CenterY = centre.y;
    engine::TweenValue(0, WHOLE_VIEW, SECONDS, [&circle](float now) { circle.s_CircleSize = now; })
        .SetEase(Ease::InCubic)
        .SetClock(TweenClock::Unscaled)
        .SetOwner(&passes);
    if (!passes.Has(SwitchWorld)) passes.Add(SwitchWorld);
}

void Level3::SetInside() {
    if (!isInside_) Start(Inside());
}

/// Returns whether no ball flies, and the turn waits for nothing but the end of the battle's stay inside the console.
static bool HoldsUpTheTurn() {
    const GameManager& game = *GameManager::Instance();
    return game.ballAllDestoryed && game.PendingWork() <= 1;
}

engine::Routine Level3::Inside() {
    constexpr float GLIMPSE = 1.2f, DURATION = 5, CLOSES = 0.4f;
    auto* field = BrickManager::Instance();
    auto hold = field->remainEvent.Take();
    isInside_ = true;
    CameraManager::Instance()->ThreeCameraType();
    field->ChangePowerBrickPic();
    SetFloorSolid(true);
    if (hasStageSwitched_ && boss) boss->EnterInside();
    // The stay ends early if no ball flies inside: the last brick is gone, or the battery has burnt after the volley or was swept away. It also ends
    // when the battle is won: the last boss dies outside, where no glowing balls outshine it.
    auto isWon = [] { return GameManager::Instance()->isVictory(); };
    for (float time = 0; !isWon() && (time < GLIMPSE || (time < DURATION && !HoldsUpTheTurn())); time += engine::Time::Delta())
        co_await engine::NextFrame();

    SetFloorSolid(false);
    if (boss) hasStageSwitched_ ? boss->ExitInside() : boss->AttachDebuff(DebuffType::None, 1);
    engine::Ref<MainCameraRender> passes = &CameraManager::Instance()->Passes();
    SwitchWorldParameters& circle = passes->switchWorldParameters;
    co_await engine::TweenTo([&circle] { return circle.s_CircleSize; }, [&circle](float now) { circle.s_CircleSize = now; }, 0, CLOSES)
        .SetEase(Ease::InCubic)
        .SetClock(TweenClock::Unscaled)
        .SetOwner(passes.Get());
    passes->Remove(SwitchWorld);
    isInside_ = false;
    field->ChangePowerBrickPic();
    CameraManager::Instance()->OneCameraType();
}

/// Turns the floor into a wall that throws balls back, or into the ground that ends their flight. Its collider is switched off and on: else a ball
/// that touches it at this moment would raise no new contact.
void Level3::SetFloorSolid(bool isSolid) {
    ground->SetEnabled(false);
    ground->GetObject().SetLayer(isSolid ? engine::Layer::Wall : engine::Layer::Ground);
    ground->isTrigger = !isSolid;
    ground->SetEnabled(true);
    floor->SetActive(isSolid);
}

void TrackLight::OnFrame() {
    if (points.empty()) return;
    engine::Vector2 way = points[passed_] - GetTransform().LocalPosition().XY();
    float step = speed * engine::Time::Delta();
    if (way.Length() > step) return GetTransform().SetLocalPosition(GetTransform().LocalPosition().XY() + way.Normalized() * step);
    GetTransform().SetLocalPosition(points[passed_]);
    if (++passed_ < points.size()) return;
    passed_ = 1;
    GetTransform().SetLocalPosition(points.front());
}

}  // namespace Vantorel
