// The damage of one hit, from the ball, skill or element that made it to the number on the screen.
#pragma once

#include "core/HitContext.h"
#include "core/data/DamageRules.h"
#include "engine/base/Math.h"

namespace Vantorel {

/// What buffs add to the damage of a hit. `playerAtk` is the factor of `atk`, `extra` and `kill`.
struct DamageGroup {
    float atk = 0;
    float crit = 0;     ///< added to the factor of a critical hit
    float rate = 0;     ///< chance of a critical hit
    float extra = 0;
    float percent = 0;  ///< damage as a share of the brick's hit points
    float kill = 0;     ///< a hit that leaves fewer hit points than this kills the brick
    float mul = 0;  ///< added to the factor of the damage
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

/// Damage that is not shown yet: one amount for each look of a number. `Kill` and `Present` are parts of the others, not more damage: what the kill
/// line added, and what a share of the brick's hit points made.
struct DamageNumberInfo {
    enum Kind { Kill, Present, Fire, Ice, Thunder, Wind, Neutral, Skill, Hard, Melt, ThunderFire, ThunderIce, WindFire, WindIce, KINDS };
    float amounts[KINDS] = {};
    bool isCrit = false;

    float Sum() const;
    /// Returns the kind whose look the number of the whole sum gets.
    Kind ShownKind() const;
    DamageNumberInfo& operator+=(const DamageNumberInfo& other);
};

struct DamageCalculator {
    /// Calculates the damage of one hit. `hp`: what the brick has left. `value`: the damage of the hit without buffs.
    static FinalDamageInfo GetFinalDamage(float hp, float value, const DamageGroup& group);
    static DamageNumberInfo CalcDamageNumber(const FinalDamageInfo& damage, const HitContext& hit);
    /// Changes the damage as the brick's shield says.
    static void Fix(const BrickDamageFix& fix, FinalDamageInfo& damage);
    static void CreatHealNumber(float heal, float size, engine::Vector2 position, bool asHitPoints);

    static void DoHitDamage(HitContext& hit);
    static void DoSkillDamage(BaseBrick& brick, SkillType skill, ElementType element, engine::Vector2 position, engine::Vector2 direction,
                              HitContext& hit);
    static void DoElementDamage(BaseBrick& brick, float damage, HitContext& hit);
    static void DoFiringSettlementDamage(BaseBrick& brick, int layer);
};

/// The flags that skills and elements put on their hits.
struct RogueUtil {
    static DamageType GetDamageType(ElementType element);
    /// For a thunder strike on a brick that has the debuff of this element.
    static DamageType GetThunderType(ElementType brickElement);
    static DamageType GetDamageType(SkillType skill);
    static DamageType GetDamageType(SkillType skill, ElementType element) { return GetDamageType(skill) | GetDamageType(element); }

    static bool IsDamageType(DamageType self, DamageType type) { return (self & type) != DamageType::None; }
    /// Whether the damage comes from an element, and not from the hit of a ball.
    static bool IsElementSkill(DamageType damage) {
        return (IsDamageType(damage, DamageType::Element) && !IsDamageType(damage, DamageType::Hit)) ||
               IsDamageType(damage, DamageType::ElementReflact | DamageType::ElementOnly);
    }
};

}  // namespace Vantorel
