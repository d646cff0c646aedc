#include "battle/levels/Portals.h"

#include <algorithm>

#include "archive/SoundManager.h"
#include "battle/BaseBall.h"
#include "battle/SimulationBall.h"
#include "battle/bricks/BossBricks.h"
#include "battle/bricks/BrickManager.h"
#include "battle/levels/Level1.h"
#include "battle/levels/LevelManager.h"
#include "core/Constants.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/render/LineRenderer.h"

namespace Vantorel {

REGISTER_COMPONENT(PortalMouth)
REGISTER_COMPONENT(Inhale)
REGISTER_COMPONENT(Breaker)
REGISTER_COMPONENT(PortalPair)
REGISTER_COMPONENT(Portal)

using engine::Contact, engine::Layer, engine::Vector2, engine::Vector3;
using SubLevel::PortalType;

// --- Balls and bricks at a portal ---

/// Returns whether portals ignore the ball, because it has just passed a portal, or too many of them without hitting a brick.
static bool IsLetGo(const Level1& level, const engine::Object& ball) {
    constexpr int MOST_IN_A_ROW = 6;
    auto* real = ball.Get<BaseBall>();
    return level.ContainsCollision(ball) || (real && real->Shooting.portals >= MOST_IN_A_ROW);
}

void PortalMouth::OnTriggerContact(const Contact& contact) {
    if (!exit) return;
    engine::Object& ball = contact.otherObject;
    Vector2 velocity;
    if (auto* real = ball.Get<BaseBall>()) {
        auto* level = LevelManager::Instance()->GetLevel<Level1>();
        if (!level || IsLetGo(*level, ball)) return;
        ++real->Shooting.portals;
        level->AddCollision(ball);
        velocity = real->PreVelocity();
    } else if (auto* simulated = ball.Get<SimulationBall>()) {
        velocity = simulated->PreVelocity();
    } else {
        return;
    }
    ball.Get<engine::Body>()->SetVelocity(velocity);  // the wall behind the mouth may have turned it back in the same step
    ball.GetTransform().SetPosition(exit->GetTransform().ToWorld(exit->spawn));
    for (auto* trail : ball.GetAllInChildren<engine::TrailRenderer>()) trail->Clear();
}

void Inhale::OnTriggerContact(const Contact& contact) {
    auto* level = LevelManager::Instance()->GetLevel<Level1>();
    auto* body = contact.otherObject.Get<engine::Body>();
    auto* simulated = contact.otherObject.Get<SimulationBall>();
    if (!level || !body || (simulated ? simulated->HasJustPassed() : IsLetGo(*level, contact.otherObject))) return;
    Vector2 way = (contact.otherObject.GetTransform().Position() - GetTransform().Position()).XY().Normalized();
    float angle = std::acos(engine::Clamp(engine::Dot(way, GetTransform().Right().XY()), -1.0f, 1.0f)) * engine::RADIANS_TO_DEGREES;
    if (angle >= Level1Const::INHALE_DEGREE) return;
    body->SetVelocity(way * -body->Velocity().Length());
    if (simulated) simulated->Bend();
}

void Breaker::OnTriggerContact(const Contact& contact) {
    auto* brick = contact.otherObject.GetInParents<BaseBrick>();
    if (!brick || brick->isDestroyed || std::ranges::count(spared, brick->brickType()) > 0) return;
    if (dynamic_cast<BigBrick*>(brick)) return;  // big bricks move aside
    EventCenter::EventTrigger(DESTROY_BRICK, brick);
}

void PortalPair::OnEnabled() { flicker_ = Start(Flicker()); }
void PortalPair::OnDisabled() { flicker_.Stop(); }

engine::Routine PortalPair::Flicker() {
    for (size_t shown = static_cast<size_t>(engine::LooksRandom().Range(0, 2)); !portals.empty(); shown = 1 - shown) {
        for (size_t i = 0; i < portals.size(); ++i) portals[i]->SetActive(i == shown);
        co_await engine::Seconds(engine::LooksRandom().Range(Level1Const::INHALE_SWITCH_TIME_MIN, Level1Const::INHALE_SWITCH_TIME_MAX));
    }
}

// --- The portal ---

void Portal::OnCreated() { rest_ = GetTransform().Position(); }

void Portal::EndMove() {
    play_.Stop();
    move_.Complete();
    shrink_.Complete();
    breaker->SetActive(true);
    steam->SetActive(false);
}

void Portal::Init(const PortalLook& look, bool isAnimated) {
    constexpr float SLIDE = 0.5f;
    EndMove();
    RefreshObstacle(look.offset);
    if (isAnimated) {
        play_ = Start(Play(look));
        return;
    }
    Show(look);
    move_ = engine::MoveTo(GetTransform(), Place(look.offset), SLIDE).OnComplete([hold = LevelManager::Instance()->remainEvent.Take()] {});
}

engine::Routine Portal::Play(PortalLook look) {
    auto hold = LevelManager::Instance()->remainEvent.Take();
    if (onRight) co_await engine::Seconds(0.75f);
    breaker->SetActive(false);
    Show(look);
    float way = Place(look.offset).x - GetTransform().Position().x;
    steam->SetActive(onRight ? way < 0 : way > 0);
    move_ = engine::MoveTo(GetTransform(), Place(look.offset), 0.5f).SetEase(engine::Ease::InOutElastic);
    co_await engine::Seconds(0.25f);
    SoundManager::Play(DataManager::global().bossPipeAppear);
    if (auto* level = LevelManager::Instance()->GetLevel<Level1>()) level->ShakeBackGround(0.2f, {0.5f, 0});
    co_await engine::Seconds(0.3f);
    breaker->SetActive(true);
}

void Portal::ShrinkPortal() {
    EndMove();
    Show(normal_);
    RefreshObstacle(normal_.offset);
    shrink_ = engine::MoveTo(GetTransform(), Place(normal_.offset), 0.5f);
}

void Portal::SetRaised(bool isRaised) {
    isRaised_ = isRaised;
    RefreshLayer();
}

void Portal::RefreshLayer() {
    using engine::SortingLayer;
    const bool isOpen = arrow->GetObject().IsActiveSelf();
    // The bricks beside a closed portal lie over its rim. An open portal lies over them.
    const auto layer = isRaised_ ? SortingLayer::UIEffect : isOpen ? SortingLayer::TextEffect : SortingLayer::Default;
    for (auto* part : GetObject().GetAllInChildren<engine::Renderer>(engine::Inactive::Included)) part->sortingLayer = layer;
}

void Portal::Show(const PortalLook& look) {
    bool isOpen = look.type != PortalType::Off;
    mouth->exit = look.type == PortalType::In || look.type == PortalType::InAndOut ? look.exit : nullptr;
    mouth->GetObject().SetActive(mouth->exit != nullptr);
    inhale->SetActive(look.inhales && mouth->exit);
    ring->color = isOpen ? look.color : engine::Color{0.33f, 0.38f, 0.62f};
    arrow->GetObject().SetActive(isOpen);
    RefreshLayer();
    if (!isOpen) return;
    SoundManager::Play(DataManager::global().portalSwitch);
    arrow->sprite = arrows.at(static_cast<size_t>(look.type));
    arrow->color = look.color;
    EffectManager::Instance()->GenerateSpriteEffect(*arrow, {.zoom = {4, 4, 1}, .finalColor = look.color.WithAlpha(0), .layer = arrow->sortingLayer});
}

/// Reserves the cells that the portal covers, so that no brick enters them.
void Portal::RefreshObstacle(float offset) const {
    constexpr int REACH = 3;
    auto* field = BrickManager::Instance();
    engine::Vector2Int cell = BrickManager::GetCoordinateByPosition(Place(offset).XY());
    int wall = onRight ? BrickManager::COLUMNS : 1, inwards = onRight ? -1 : 1;
    for (int step = 0; step < REACH; ++step) field->RemoveObstacle(cell.x, wall + step * inwards, nullptr);
    for (int col = wall; onRight ? col >= cell.y : col <= cell.y; col += inwards) field->AddObstacle(cell.x, col, nullptr);
}

}  // namespace Vantorel
