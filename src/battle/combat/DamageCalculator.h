// Calculates the damage of hits by balls, skills and elements, and the number that displays it.
#pragma once

#include "core/HitContext.h"
#include "core/data/DamageRules.h"
#include "engine/base/Math.h"

namespace Vantorel {

/// What buffs and the player's attack (`playerAtk`) add to a hit. If the hit alone has the damage `value`, its final damage is:
///
///     (value + atk) * playerAtk * (1 + mul + crit) + extra * playerAtk + percent * (the brick's hit points)
///
/// `crit` counts only if the hit is critical.
struct DamageGroup {
    float atk = 0;
    float crit = 0;  ///< is added to `mul` if the hit is critical
    float rate = 0;  ///< probability of a critical hit
    float extra = 0;
    float percent = 0;  ///< extra damage, as a fraction of the brick's remaining hit points
    float kill = 0;  ///< a hit that would leave the brick fewer than `kill` * `playerAtk` hit points kills it
    float mul = 0;  ///< increase of the hit's own damage and of `atk`, such as 0.5 for 50 %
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

/// The damage that a brick has taken since its last damage number was shown, split by kind, such as fire.
///
/// `Kill` and `Present` are no further damage: they tell how much of the damage came from buffs that kill a weak brick immediately, and how much was
/// a fraction of the brick's hit points.
struct DamageNumberInfo {
    enum Kind { Kill, Present, Fire, Ice, Thunder, Wind, Neutral, Skill, Hard, Melt, ThunderFire, ThunderIce, WindFire, WindIce, KINDS };
    float amounts[KINDS] = {};
    bool isCrit = false;

    float Sum() const;
    /// Returns the kind that decides how the damage number looks: `Kill` if a buff has killed the brick immediately, else the kind with the largest
    /// amount, but `Neutral` instead of `Present`.
    Kind ShownKind() const;
    DamageNumberInfo& operator+=(const DamageNumberInfo& other);
};

struct DamageCalculator {
    /// Calculates the damage of one hit, and decides at random whether the hit is critical. `hp`: the brick's remaining hit points. `value`: the
    /// hit's own damage. `group`: what buffs and the player's attack contribute.
    static FinalDamageInfo GetFinalDamage(float hp, float value, const DamageGroup& group);
    static DamageNumberInfo CalcDamageNumber(const FinalDamageInfo& damage, const HitContext& hit);
    /// Changes the damage by the factors and limits of the brick's shield. If the damage is lower then, marks it as `isHard`; if it is higher, as
    /// `isCritical`. The damage number looks different for each.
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
    /// Returns the flags of a thunder strike. `brickElement`: `Fire` if the brick burns, `Ice` if it is frozen, else `None`.
    static DamageType GetThunderType(ElementType brickElement);
    static DamageType GetDamageType(SkillType skill);
    static DamageType GetDamageType(SkillType skill, ElementType element) { return GetDamageType(skill) | GetDamageType(element); }

    static bool IsDamageType(DamageType self, DamageType type) { return (self & type) != DamageType::None; }
    /// Returns whether the damage comes from an element, from a skill with an element, or from a reaction such as melting. The mere hit of a ball
    /// with an element doesn't count.
    static bool IsElementSkill(DamageType damage) {
        return (IsDamageType(damage, DamageType::Element) && !IsDamageType(damage, DamageType::Hit)) ||
               IsDamageType(damage, DamageType::ElementReflact | DamageType::ElementOnly);
    }
};

}  // namespace Vantorel
