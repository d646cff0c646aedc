#include "battle/combat/DamageCalculator.h"

#include <algorithm>
#include <numeric>

#include "archive/SceneController.h"
#include "battle/bricks/BaseBrick.h"
#include "battle/combat/ElementManager.h"
#include "battle/combat/RogueManager.h"
#include "core/data/DataManager.h"
#include "core/data/ElementTable.h"
#include "core/data/GlobalConfig.h"
#include "core/data/GlobalGroup.h"
#include "engine/base/Random.h"
#include "engine/text/FloatingNumber.h"

namespace Vantorel {

void DamageGroup::Add(const DamageGroup& other) {
    atk += other.atk;
    crit += other.crit;
    rate += other.rate;
    extra += other.extra;
    percent += other.percent;
    kill += other.kill;
    mul += other.mul;
    playerAtk += other.playerAtk;
}

DamageGroup DamageGroup::Mul(float f) const { return {atk * f, crit * f, rate * f, extra * f, percent * f, kill * f, mul * f, playerAtk * f}; }

FinalDamageInfo DamageCalculator::GetFinalDamage(float hp, float value, const DamageGroup& group) {
    FinalDamageInfo damage;
    damage.baseValue = (group.atk + value) * group.playerAtk;
    damage.isCritical = engine::GameRandom().Value() < group.rate;
    damage.mulFactor = 1 + group.mul + (damage.isCritical ? group.crit : 0);
    damage.presentValue = group.percent * hp;
    damage.presentRawValue = group.percent;
    damage.extraValue = group.extra * group.playerAtk;

    float total = damage.TotalValue();
    if (total < hp && total + group.playerAtk * group.kill > hp) {
        damage.baseValue = damage.mulFactor = damage.presentValue = damage.presentRawValue = 0;
        damage.killValue = hp;
        damage.isKill = true;
    }
    return damage;
}

void DamageCalculator::Fix(const BrickDamageFix& fix, FinalDamageInfo& damage) {
    float before = damage.TotalValue();
    damage.baseValue *= fix.NormalDamageRate;
    damage.presentRawValue *= fix.PercentDamageRate;
    damage.presentValue *= fix.PercentDamageRate;
    if (float normal = damage.baseValue * damage.mulFactor; normal > fix.NormalDamageLimit) damage.baseValue *= fix.NormalDamageLimit / normal;
    if (damage.presentValue > fix.PercentDamageLimit) {
        damage.presentRawValue *= fix.PercentDamageLimit / damage.presentValue;
        damage.presentValue = fix.PercentDamageLimit;
    }
    float after = damage.TotalValue();
    if (after < before) damage.isHard = true;
    if (after > before) {
        damage.isCritical = true;
        damage.isHard = false;
    }
}

DamageNumberInfo DamageCalculator::CalcDamageNumber(const FinalDamageInfo& damage, const HitContext& hit) {
    using Info = DamageNumberInfo;
    struct Look {
        DamageType flags;
        Info::Kind kind;
    };
    // The first entry that shares a flag with the hit decides.
    constexpr Look LOOKS[] = {
        {DamageType::Melt, Info::Melt},
        {DamageType::ThunderOnFire, Info::ThunderFire},
        {DamageType::ThunderOnIce, Info::ThunderIce},
        {DamageType::WindOnFire, Info::WindFire},
        {DamageType::WindOnIce, Info::WindIce},
        {DamageType::IsThunder, Info::Thunder},
        {DamageType::IsIce, Info::Ice},
        {DamageType::IsFire, Info::Fire},
        {DamageType::IsWind, Info::Wind},
        {DamageType::Bomb | DamageType::Laser, Info::Skill},
    };
    Info number;
    number.isCrit = damage.isCritical && !damage.isHard;
    if (damage.isKill) number.amounts[Info::Kill] = damage.killValue;
    if (damage.presentRawValue > 0 && damage.presentValue >= 1) number.amounts[Info::Present] = damage.presentValue;
    Info::Kind kind = Info::Neutral;
    if (damage.isHard) kind = Info::Hard;
    else if (auto look = std::ranges::find_if(LOOKS, [&](const Look& l) { return Any(hit.damageType & l.flags); }); look != std::end(LOOKS))
        kind = look->kind;
    number.amounts[kind] = damage.TotalValue();
    return number;
}

float DamageNumberInfo::Sum() const { return std::accumulate(amounts + Fire, std::end(amounts), 0.0f); }

DamageNumberInfo::Kind DamageNumberInfo::ShownKind() const {
    if (amounts[Kill] != 0) return Kill;
    const float* largest = std::max_element(amounts + Fire, std::end(amounts));
    return amounts[Present] > *largest ? Neutral : static_cast<Kind>(largest - amounts);
}

DamageNumberInfo& DamageNumberInfo::operator+=(const DamageNumberInfo& other) {
    for (int kind = 0; kind < KINDS; ++kind) amounts[kind] += other.amounts[kind];
    isCrit |= other.isCrit;
    return *this;
}

void DamageCalculator::CreatHealNumber(float heal, float size, engine::Vector2 position, bool asHitPoints) {
    const auto& looks = DataManager::global().HealNumber;
    if (heal <= 0 || !looks) return;
    std::string amount = asHitPoints ? SceneController::FixedHp(heal) : SceneController::FixNumberToInt(heal);
    engine::FloatingNumber::Spawn(*looks, "+" + amount, position, size, static_cast<int>(heal * 100) + 10);
}

void DamageCalculator::DoHitDamage(HitContext& hit) {
    if (!hit.brick || !hit.brick->GetObject().IsActive()) return;
    const BallTable& table = DataManager::ballTable();
    const BallConfig& config = hit.isStar ? table.drill : table.ball;
    hit.brick->OnHit(hit, config.ballHitDamage.GetValue(hit.elementType).Value());
}

void DamageCalculator::DoSkillDamage(BaseBrick& brick, SkillType skill, ElementType element, engine::Vector2 position, engine::Vector2 direction,
                                     HitContext& hit) {
    if (brick.isDestroyed) return;
    bool blows = Rogue::RogueManager::Instance()->specialBuff.windDouble;
    bool reacts = (element != ElementType::Wind || blows) && (element != ElementType::Thunder || brick.AttachedDebuff() != DebuffType::None);
    if (reacts) ElementManager::Instance()->ElementReaction(&brick, element, position, direction, hit, DataManager::buffRT->GetLevel(element), true);
    if (const SkillConfig* config = DataManager::ballTable().GetSkillConfig(skill))
        brick.SetDamage(config->playDamage.GetValue(element).Value(), hit, 1);
}

void DamageCalculator::DoElementDamage(BaseBrick& brick, float damage, HitContext& hit) {
    if (brick.GetObject().IsActive() && brick.brickType() != BrickType::ClockBossBrick) brick.SetDamage(damage, hit, 1);
}

void DamageCalculator::DoFiringSettlementDamage(BaseBrick& brick, int layer) {
    if (brick.isDestroyed) return;
    HitContext hit;
    hit.damageType = DamageType::FireDot;
    hit.brick = &brick;
    brick.SetDamage(DataManager::elementTable().fire.elementDamage.Value(), hit, layer);
}

DamageType RogueUtil::GetDamageType(ElementType element) {
    switch (element) {
        case ElementType::Fire: return DamageType::Fire;
        case ElementType::Ice: return DamageType::Ice;
        case ElementType::Wind: return DamageType::Wind;
        case ElementType::Thunder: return DamageType::Thunder;
        default: return DamageType::None;
    }
}

DamageType RogueUtil::GetThunderType(ElementType brickElement) {
    if (brickElement == ElementType::Fire) return DamageType::ThunderOnFire;
    return brickElement == ElementType::Ice ? DamageType::ThunderOnIce : DamageType::ThunderHit;
}

DamageType RogueUtil::GetDamageType(SkillType skill) {
    switch (skill) {
        case SkillType::BombSkill: return DamageType::Bomb;
        case SkillType::LaserSkill: return DamageType::Laser;
        case SkillType::SplitSkill: return DamageType::Split;
        default: return DamageType::None;
    }
}

}  // namespace Vantorel
