#include "battle/bricks/ClockBossBrick.h"

#include <algorithm>
#include <limits>

#include "archive/SoundManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/levels/ClockBoss.h"

namespace Vantorel {

REGISTER_COMPONENT(ClockBossBrick)

using engine::Vector2, engine::Vector2Int;

void ClockBossBrick::OnFirstFrame() {
    constexpr float PLAIN_HP = 60;
    Begin(BrickType::ClockBossBrick, PLAIN_HP);
}

// --- Position and cells ---

void ClockBossBrick::Stand(Vector2Int middle) {
    if (isDestroyed) return;
    std::vector<Vector2Int> cells = relativeCoordinates;
    for (Vector2Int& cell : cells) cell = {cell.x + middle.x, cell.y + middle.y};
    TakeCells(std::move(cells));
}

void ClockBossBrick::Displace(Vector2Int by) {
    for (Vector2Int& cell : relativeCoordinates) cell = {cell.x + by.x, cell.y + by.y};
}

void ClockBossBrick::ArriveOutside(Vector2Int by) {
    Displace(by);
    Vector2 way = BrickManager::GetPositionByCoordinates(by.y, by.x) - BrickManager::GetPositionByCoordinates(0, 0);
    GetTransform().SetLocalPosition(GetTransform().LocalPosition().XY() + way);
}

void ClockBossBrick::Shift(Vector2Int middle, Vector2Int by, bool isSplit, RemainEvent::Hold hold) {
    bool staysOut = !isSplit && AttachedDebuff() == DebuffType::Freezing;
    if (isDestroyed || isSplit_ == isSplit || staysOut) return;
    isSplit_ = isSplit;
    move_.Kill();  // a running move may end anywhere, because the goal is calculated from the piece's cells
    Displace(by);
    Vector2 goal;
    for (Vector2Int cell : relativeCoordinates)
        goal += BrickManager::GetPositionByCoordinates(middle.y + cell.y, middle.x + cell.x) / static_cast<float>(relativeCoordinates.size());
    move_ = engine::MoveTo(GetTransform(), goal, MOVE_TIME).OnComplete([this, middle, hold] { Stand(middle); });
}

// --- Hits and damage ---

float ClockBossBrick::MinDistance(Vector2 point, const std::vector<Vector2>& anchors) const {
    float nearest = std::numeric_limits<float>::max();
    for (Vector2 anchor : anchors) nearest = std::min(nearest, engine::Distance(point, GetTransform().Position().XY() + anchor));
    return nearest;
}

bool ClockBossBrick::IsHard(const HitContext& hit, Vector2 position) const {
    return Any(hit.damageType & DamageType::BallHit) && MinDistance(position, outerAnchors) <= MinDistance(position, innerAnchors);
}

void ClockBossBrick::OnHit(HitContext& hit, float damage) {
    IsHard(hit, hit.hitPoint) ? ShowInvalidHit(hit, ConfigAs<ClockBossBrickConfig>()) : BaseBrick::OnHit(hit, damage);
}

void ClockBossBrick::OnDie() {
    Config().dieEffect.Value().Play(Center());
    EffectManager::Instance()->WaveCamera(Center(), 0.5f);
    Release();
    GetObject().SetActive(false);
    if (boss) boss->OnBodyDestroy();
}

}  // namespace Vantorel
