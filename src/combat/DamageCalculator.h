// Calculates the damage of hits by balls, skills and elements, and the number that displays it.
#pragma once

#include "core/HitContext.h"
#include "core/data/DamageRules.h"
#include "engine/base/Math.h"

namespace Vantorel {

/// What buffs and the player's attack contribute to the damage of a hit. `playerAtk`, the attack, multiplies `atk`, `extra`, `kill` and the hit's own
/// damage.
struct DamageGroup {
    float atk = 0;
    float crit = 0;  ///< added to the factor of the damage if the hit is critical
    float rate = 0;  ///< probability of a critical hit
    float extra = 0;
    float percent = 0;  ///< extra damage, as a fraction of the brick's remaining hit points
    float kill = 0;  ///< a hit that would leave the brick fewer than `kill` * `playerAtk` hit points kills it
    float mul = 0;  ///< added to the factor of the damage, which does not multiply `extra` and `percent`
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

/// Damage to a brick that is not displayed yet, by kind. The other kinds already contain `Kill` (damage from buffs that kill a weak brick
/// immediately) and `Present` (damage that is a fraction of the hit points).
struct DamageNumberInfo {
    enum Kind { Kill, Present, Fire, Ice, Thunder, Wind, Neutral, Skill, Hard, Melt, ThunderFire, ThunderIce, WindFire, WindIce, KINDS };
    float amounts[KINDS] = {};
    bool isCrit = false;

    float Sum() const;
    /// Returns the kind whose looks the displayed number gets. One number shows the sum of all kinds.
    Kind ShownKind() const;
    DamageNumberInfo& operator+=(const DamageNumberInfo& other);
};

struct DamageCalculator {
    /// Calculates the damage of one hit, and draws whether it is critical. `hp`: the brick's remaining hit points. `value`: the damage of the hit
    /// itself. `group`: what buffs and the player's attack contribute.
    static FinalDamageInfo GetFinalDamage(float hp, float value, const DamageGroup& group);
    static DamageNumberInfo CalcDamageNumber(const FinalDamageInfo& damage, const HitContext& hit);
    /// Applies the factors and limits of the brick's shield to the damage.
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
    /// Returns whether the damage comes from an element, and not from the hit of a ball.
    static bool IsElementSkill(DamageType damage) {
        return (IsDamageType(damage, DamageType::Element) && !IsDamageType(damage, DamageType::Hit)) ||
               IsDamageType(damage, DamageType::ElementReflact | DamageType::ElementOnly);
    }
};

}  // namespace Vantorel
