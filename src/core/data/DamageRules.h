// Parts of the designers' settings: conditions that a hit must fulfil, and how a shield changes the damage of a hit.
#pragma once

#include "core/GameTypes.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct HitContext;

/// Base of the conditions that a hit must fulfil. More of them, for buffs, are in battle/combat/Conditions.h.
struct HitCondition : engine::PolymorphicRecord {
    virtual bool isTrue(const HitContext* hit) const = 0;
};

/// Is true if `HitContext::damageType` has all flags of `hasFlag`, at least one of `include`, and none of `exclude`. Never true without `include`.
struct DamageTypeCondition : HitCondition {
    DamageType hasFlag = DamageType::None, include = DamageType::None, exclude = DamageType::None;
    bool isTrue(const HitContext* hit) const override;
    FIELDS(hasFlag, include, exclude)
};

/// How a shield changes damage: `...Rate` is a factor, `...Limit` a maximum. `Percent...` is for damage that is a fraction of the brick's hit points,
/// `Normal...` for other damage.
struct BrickDamageFix {
    float NormalDamageRate = 1, PercentDamageRate = 1;
    float NormalDamageLimit = 1e9f, PercentDamageLimit = 1e9f;
    FIELDS(NormalDamageRate, PercentDamageRate, NormalDamageLimit, PercentDamageLimit)
};

}  // namespace Vantorel
