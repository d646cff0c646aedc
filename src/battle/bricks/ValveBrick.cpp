#include "battle/bricks/ValveBrick.h"

#include "battle/GameManager.h"
#include "battle/bricks/DeathShow.h"
#include "battle/levels/Level1.h"
#include "battle/levels/LevelManager.h"
#include "core/Constants.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(ValveBrick)

void ValveBrick::OnFirstFrame() {
    Begin(BrickType::ValveBrick, Level1Const::VALVE_HP);
    immuneElement = true;
}

void ValveBrick::SetSpriteLayer(engine::SortingLayer layer) {
    for (auto* part : GetObject().GetAllInChildren<engine::Renderer>(engine::Inactive::Included)) part->sortingLayer = layer;
}

void ValveBrick::OnHit(HitContext& hit, float damage) {
    if (isDestroyed) return;
    engine::Transform& turned = wheel->GetTransform();
    turned.SetLocalAngle(turned.LocalAngle() + 10);
    // The copy grows behind the face and the hit points.
    EffectManager::Instance()->GenerateSpriteEffect(*wheel,
                                                    {.zoom = {2, 2, 1}, .finalColor = {1, 1, 1, 0}, .time = 0.3f, .layer = wheel->sortingLayer});
    BaseBrick::OnHit(hit, damage);
}

void ValveBrick::OnFinalDamage(FinalDamageInfo& damage, HitContext& hit) {
    BaseBrick::OnFinalDamage(damage, hit);
    damage = {.baseValue = 1 + engine::Clamp((damage.TotalValue() - 1) / 10, 0.0f, 2.0f), .isCritical = damage.isCritical};
}

void ValveBrick::UseSkill() {
    if (isDestroyed) return;
    engine::RotateBy(wheel->GetTransform(), {0, 0, 360 - wheel->GetTransform().LocalAngle()}, 0.5f).SetEase(engine::Ease::InOutElastic);
    ConfigAs<ValveBrickConfig>().skillEffect.Value().Play(Center());
}

void ValveBrick::OnDie() {
    SetAllColliderEnabled(false);
    SetHpTextActive(false);
    auto* level = LevelManager::Instance()->GetLevel<Level1>();
    if (level && level->LiveValves() == 0) GameManager::Instance()->Start(DieInCloseUp());
    else Burst();
    if (level) level->OnValveDie();
}

engine::Routine ValveBrick::DieInCloseUp() {
    engine::Ref<ValveBrick> self = this;
    StayHurt();
    auto pictures = GetObject().GetAllInChildren<engine::SpriteRenderer>();
    co_await PlayDeathShow({.place = Center(), .pictures = {pictures.begin(), pictures.end()}});
    if (self) Burst();
}

void ValveBrick::Burst() {
    auto* effects = EffectManager::Instance();
    effects->ShakeCamera(0.5f, 0.4f, 20, true, false);
    effects->WaveCamera(Center(), 0.5f);
    Config().dieEffect.Value().Play(Center());
    if (auto* level = LevelManager::Instance()->GetLevel<Level1>()) level->ShakeBackGround(0.5f, {0.4f, 0.4f});
    Release();
    engine::Destroy(&GetObject());
}

}  // namespace Vantorel
