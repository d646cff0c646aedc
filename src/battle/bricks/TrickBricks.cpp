#include "battle/bricks/TrickBricks.h"

#include <algorithm>

#include "archive/SoundManager.h"
#include "battle/BallManager.h"
#include "battle/GameManager.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/ElementManager.h"
#include "battle/levels/Level3.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(AroundBreakBrick)
REGISTER_COMPONENT(DialBrick)
REGISTER_COMPONENT(CactusBrick)
REGISTER_COMPONENT(ClockBrick)
REGISTER_COMPONENT(PowerBrick)

using engine::Vector2;

Side NearestSide(const BaseBrick& brick, Vector2 point, Vector2 size) {
    const Vector2 middles[] = {{0, -size.y / 2}, {size.x / 2, 0}, {0, size.y / 2}, {-size.x / 2, 0}};
    auto distance = [&](Vector2 middle) { return engine::Distance(brick.Center() + middle, point); };
    return static_cast<Side>(std::ranges::min_element(middles, {}, distance) - middles);
}

// --- Four bars ---

void AroundBreakBrick::Init(const BrickInfo& info) {
    BaseBrick::Init(info);
    uninjurable = true;
    element_ = info.element == ElementType::None ? ElementManager::RandomElement() : info.element;
    isWhole_.fill(true);
    for (auto& bar : bars) bar->SetActive(true);
}

int AroundBreakBrick::ShieldCount() const { return static_cast<int>(std::ranges::count(isWhole_, true)); }

bool AroundBreakBrick::DestroyShield(Side side) {
    constexpr Vector2 OUTWARDS[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
    size_t index = static_cast<size_t>(side);
    if (!std::exchange(isWhole_[index], false)) return false;
    bars[index]->SetActive(false);
    ConfigAs<AroundBreakBrickConfig>().brokenEffect.Value().Play(Center() + OUTWARDS[index] * 0.5f, OUTWARDS[index]);
    if (ShieldCount() == 0) EventCenter::EventTrigger(DESTROY_BRICK, this);
    return true;
}

void AroundBreakBrick::OnHit(HitContext& hit, float) {
    PlayHitFlash(hit);
    bool wasLast = ShieldCount() == 1;
    if (!DestroyShield(NearestSide(*this, hit.hitPoint))) return;
    GameManager::Instance()->AddCombo(hit);
    if (wasLast) StatisticsManager::Instance()->TriggerKillBrickEvent(*this, hit, true);
}

void AroundBreakBrick::MoveTo(int row, int col) {
    BaseBrick::MoveTo(row, col);
    CheckShield();
}

/// Breaks the bars that touch a side wall of the field, or another such brick, whose bar on that side breaks, too.
void AroundBreakBrick::CheckShield() {
    if (currCol() == 1) DestroyShield(Side::Left);
    if (currCol() == BrickManager::COLUMNS) DestroyShield(Side::Right);
    struct Neighbour {
        int row, col;
        Side mine, theirs;
    };
    for (Neighbour n : {Neighbour{1, 0, Side::Bottom, Side::Top},
                        {-1, 0, Side::Top, Side::Bottom},
                        {0, -1, Side::Left, Side::Right},
                        {0, 1, Side::Right, Side::Left}}) {
        auto* other = dynamic_cast<AroundBreakBrick*>(BrickManager::Instance()->GetBrickByCoordinate(currRow() + n.row, currCol() + n.col));
        if (!other || other->isDestroyed || isDestroyed) continue;
        DestroyShield(n.mine);
        other->DestroyShield(n.theirs);
    }
}

void AroundBreakBrick::OnDie() {
    BallManager::Instance()->GenerateBalls(Center(), 1, SkillType::DrillSkill, element_, false);
    BaseBrick::OnDie();
}

// --- Dials ---

void DialBrick::Init(const BrickInfo& info) {
    BaseBrick::Init(info);
    size_t turn = static_cast<size_t>(engine::GameRandom().Range(0, 4));
    isHard_.fill(false);
    isHard_[turn] = true;
    if (info.brickType == BrickType::DialDoubleBrick) isHard_[(turn + 1) % 4] = true;
    ShowSteel();
}

void DialBrick::ShowSteel() {
    if (!steel) return;
    size_t first = 0;  // the side of steel, or the first of two that meet
    while (first < 3 && !(isHard_[first] && !isHard_[(first + 3) % 4])) ++first;
    steel->sprite = ConfigAs<DialBrickConfig>().steel;
    steel->GetTransform().SetLocalAngle(static_cast<float>(first) * 90);
}

bool DialBrick::IsHard(const HitContext& hit, Vector2 position) const {
    return Any(hit.damageType & DamageType::BallHit) && isHard_[static_cast<size_t>(NearestSide(*this, position))];
}

void DialBrick::OnHit(HitContext& hit, float damage) {
    IsHard(hit, hit.hitPoint) ? ShowInvalidHit(hit, ConfigAs<DialBrickConfig>()) : BaseBrick::OnHit(hit, damage);
}

// --- Cactus ---

void CactusBrick::DoAction() {
    if (AttachedDebuff() == DebuffType::Freezing) return;
    BaseBrick::DoAction();
    Heal(0, ConfigAs<CactusBrickConfig>().healRate);
    AfterInThisLife(0.15f, [hold = BrickManager::Instance()->remainEvent.Take()] {});
}

// --- Clock ---

void ClockBrick::Init(const BrickInfo& info) {
    BaseBrick::Init(info);
    rounds_ = 0;
    TurnHand(0, 0);
}

void ClockBrick::TurnHand(int quarter, float seconds) {
    if (!hand) return;
    float angle = static_cast<float>(quarter) * -90;
    if (seconds <= 0) {
        engine::Tweens::Kill(hand.Get());
        return hand->GetTransform().SetLocalAngle(angle);
    }
    engine::RotateBy(hand->GetTransform(), {0, 0, -90}, seconds).SetEase(engine::Ease::InOutBack);
}

/// Shakes the clock's picture, but not its colliders: beside a piece of the clock boss they would touch the piece, which would crush the clock.
/// First ends a shake that is still running: two shakes at the same time would leave the clock crooked.
void ClockBrick::Rattle(float seconds, float degrees) {
    if (!mainSprite) return;
    engine::Tweens::Kill(&mainSprite->GetObject(), true);
    engine::ShakeRotation(mainSprite->GetTransform(), {.duration = seconds, .strength = {0, 0, degrees}, .vibrato = 30});
}

void ClockBrick::DoBeforeMove(bool endByClock) {
    constexpr float TICK = 0.7f;
    BaseBrick::DoBeforeMove(endByClock);
    if (endByClock || IsReady() || AttachedDebuff() == DebuffType::Freezing) return;
    TurnHand(rounds_, TICK / 2);
    SoundManager::Play(ConfigAs<ClockBrickConfig>().roundCount.Value());
    AfterInThisLife(TICK, [this, hold = BrickManager::Instance()->remainEvent.Take()] {
        ++rounds_;
        if (IsReady()) Rattle(0.4f, 12);
        BrickManager::Instance()->CheckShowWarning();  // the field will move twice when the clock rings
    });
}

void ClockBrick::TriggerEffect() {
    constexpr float RING = 0.6f;
    SoundManager::Play(ConfigAs<ClockBrickConfig>().triggerEffect.Value());
    EffectManager::Instance()->WaveCamera(Center(), 0.5f);
    Rattle(RING, 25);
    TurnHand(rounds_, RING);
    AfterInThisLife(RING, [this, hold = BrickManager::Instance()->remainEvent.Take()] { rounds_ = 0; });
}

void ClockBrick::OnDie() {
    EventCenter::EventTrigger(SPLIT_BOSS_BODY);
    EffectManager::Instance()->WaveCamera(Center(), 0.5f);
    BaseBrick::OnDie();
}

// --- Power ---

const engine::Sprite* PowerBrick::Picture() const {
    return Level3::IsPlayedInside() ? ConfigAs<PowerBrickConfig>().circuitPicture.Value().Get() : BaseBrick::Picture();
}

void PowerBrick::OnDie() {
    if (Level3::IsPlayedInside()) DataManager::ballTable().bomb.playEffect.GetValue(ElementType::None).Play(Center());
    else EventCenter::EventTrigger(ENTER_INSIDE_WORLD, Center());
    BaseBrick::OnDie();
}

}  // namespace Vantorel
