// The damage of one hit, from the ball, skill or element that made it to the number on the screen.
#pragma once

#include "core/HitContext.h"
#include "core/data/DamageRules.h"
#include "engine/base/Math.h"

namespace Vantorel {

/// What buffs add to the damage of a hit. `playerAtk` is the factor of `atk`, `extra` and `kill`.
struct DamageGroup {
    float atk = 0;
    float crit = 0;     ///< added to the factor by which a critical hit multiplies the damage
    float rate = 0;     ///< chance of a critical hit
    float extra = 0;
    float percent = 0;  ///< extra damage, as a fraction of the brick's hit points
    float kill = 0;     ///< a hit that leaves the brick fewer hit points than this kills it
    float mul = 0;  ///< added to the factor by which all damage is multiplied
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

/// Damage of a brick that is not displayed yet, by kind. `Kill` and `Present` are already contained in the other amounts: damage from buffs that kill
/// a weak brick at once, and damage that is a share of the brick's hit points.
struct DamageNumberInfo {
    enum Kind { Kill, Present, Fire, Ice, Thunder, Wind, Neutral, Skill, Hard, Melt, ThunderFire, ThunderIce, WindFire, WindIce, KINDS };
    float amounts[KINDS] = {};
    bool isCrit = false;

    float Sum() const;
    /// Returns the kind that decides how the number is displayed, as one number shows the sum of all kinds.
    Kind ShownKind() const;
    DamageNumberInfo& operator+=(const DamageNumberInfo& other);
};

struct DamageCalculator {
    /// Calculates the damage of one hit. `hp`: the brick's remaining hit points. `value`: the damage without buffs. `group`: what buffs add.
    static FinalDamageInfo GetFinalDamage(float hp, float value, const DamageGroup& group);
    static DamageNumberInfo CalcDamageNumber(const FinalDamageInfo& damage, const HitContext& hit);
    /// Changes the damage by the rules of the brick's shield.
    static void Fix(const BrickDamageFix& fix, FinalDamageInfo& damage);
    static void CreatHealNumber(float heal, float size, engine::Vector2 position, bool asHitPoints);

    static void DoHitDamage(HitContext& hit);
    static void DoSkillDamage(BaseBrick& brick, SkillType skill, ElementType element, engine::Vector2 position, engine::Vector2 direction,
                              HitContext& hit);
    static void DoElementDamage(BaseBrick& brick, float damage, HitContext& hit);
    static void DoFiringSettlementDamage(BaseBrick& brick, int layer);
};

/// Converts skills and elements to the `DamageType` flags that their hits have.
struct RogueUtil {
    static DamageType GetDamageType(ElementType element);
    /// Returns the flags of a thunder strike on a brick that burns or is frozen (`brickElement`).
    static DamageType GetThunderType(ElementType brickElement);
    static DamageType GetDamageType(SkillType skill);
    static DamageType GetDamageType(SkillType skill, ElementType element) { return GetDamageType(skill) | GetDamageType(element); }

    static bool IsDamageType(DamageType self, DamageType type) { return (self & type) != DamageType::None; }
    /// Returns whether the damage comes from an element, and not from the hit of a ball.
    static bool IsElementSkill(DamageType damage) {
        return (IsDamageType(damage, DamageType::Element) && !IsDamageType(damage, DamageType::Hit)) ||
               IsDamageType(damage, DamageType::ElementReflact | DamageType::ElementOnly);
    }
};

}  // namespace Vantorel
