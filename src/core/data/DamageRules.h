// Parts of designers' settings: conditions that a hit must fulfil, and how a shield changes a hit's damage.
#pragma once

#include "core/GameTypes.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct HitContext;

/// A condition that a hit must fulfil. Buffs use further types, in combat/Conditions.h.
struct HitCondition : engine::PolymorphicRecord {
    virtual bool isTrue(const HitContext* hit) const = 0;
};

/// A condition on `HitContext::damageType`: it must have all flags of `hasFlag`, at least one of `include`, and none of `exclude`.
struct DamageTypeCondition : HitCondition {
    DamageType hasFlag = DamageType::None, include = DamageType::None, exclude = DamageType::None;
    bool isTrue(const HitContext* hit) const override;
    FIELDS(hasFlag, include, exclude)
};

/// How much damage a shield lets through: a factor and a maximum, for plain damage and for damage that is a share of the brick's hit points.
struct BrickDamageFix {
    float NormalDamageRate = 1, PercentDamageRate = 1;
    float NormalDamageLimit = 1e9f, PercentDamageLimit = 1e9f;
    FIELDS(NormalDamageRate, PercentDamageRate, NormalDamageLimit, PercentDamageLimit)
};

}  // namespace Vantorel
