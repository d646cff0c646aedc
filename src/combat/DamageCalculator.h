// The damage of one hit, from the ball, skill or element that made it to the number on the screen.
#pragma once

#include "core/HitContext.h"
#include "core/data/DamageRules.h"
#include "engine/base/Math.h"

namespace Vantorel {

/// What buffs and the run give to a hit. `playerAtk` is the common scale of `atk`, `extra` and `kill`.
struct DamageGroup {
    float atk = 0;
    float crit = 0;     ///< more factor on a critical hit
    float rate = 0;     ///< chance of one
    float extra = 0;
    float percent = 0;  ///< share of the brick's hit points
    float kill = 0;     ///< width of the kill line: a hit that leaves less kills
    float mul = 0;
    float playerAtk = 0;

    void Add(const DamageGroup& other);
    DamageGroup Mul(float factor) const;
    FIELDS(atk, crit, rate, extra, percent, kill, mul, playerAtk)
};

struct FinalDamageInfo {
    float baseValue = 0, mulFactor = 1, presentValue = 0, extraValue = 0, presentRawValue = 0, killValue = 0;
    bool isCritical = false, isHard = false, isKill = false;
    float TotalValue() const { return baseValue * mulFactor + presentValue + killValue + extraValue; }
};

/// Damage that waits to be shown: one amount for each look of a number. `Kill` and `Present` say how much of the others the kill line and a
/// share of the hit points made.
struct DamageNumberInfo {
    enum Kind { Kill, Present, Fire, Ice, Thunder, Wind, Neutral, Skill, Hard, Melt, ThunderFire, ThunderIce, WindFire, WindIce, KINDS };
    float amounts[KINDS] = {};
    bool isCrit = false;

    float Sum() const;
    /// The kind that the whole sum is shown as.
    Kind ShownKind() const;
    DamageNumberInfo& operator+=(const DamageNumberInfo& other);
};

struct DamageCalculator {
    static FinalDamageInfo GetFinalDamage(float hp, float value, const DamageGroup& group);
    static DamageNumberInfo CalcDamageNumber(const FinalDamageInfo& damage, const HitContext& hit);
    /// A shield's correction.
    static void Fix(const BrickDamageFix& fix, FinalDamageInfo& damage);
    static void CreatHealNumber(float heal, float size, engine::Vector2 position, bool asHitPoints);

    static void DoHitDamage(HitContext& hit);
    static void DoSkillDamage(BaseBrick& brick, SkillType skill, ElementType element, engine::Vector2 position, engine::Vector2 direction,
                              HitContext& hit);
    static void DoElementDamage(BaseBrick& brick, float damage, HitContext& hit);
    static void DoFiringSettlementDamage(BaseBrick& brick, int layer);
};

/// Which flags a source puts on its hits.
struct RogueUtil {
    static DamageType GetDamageType(ElementType element);
    /// Of a thunder strike on a brick with such a debuff.
    static DamageType GetThunderType(ElementType brickElement);
    static DamageType GetDamageType(SkillType skill);
    static DamageType GetDamageType(SkillType skill, ElementType element) { return GetDamageType(skill) | GetDamageType(element); }

    static bool IsDamageType(DamageType self, DamageType type) { return (self & type) != DamageType::None; }
    /// An element's damage that no ball hit brought.
    static bool IsElementSkill(DamageType damage) {
        return (IsDamageType(damage, DamageType::Element) && !IsDamageType(damage, DamageType::Hit)) ||
               IsDamageType(damage, DamageType::ElementReflact | DamageType::ElementOnly);
    }
};

}  // namespace Vantorel
