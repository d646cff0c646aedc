// Small designer records that decide which hits count, and how much of them.
#pragma once

#include "core/GameTypes.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct HitContext;

/// Answers yes or no for one hit; the kinds that buffs use are in Conditions.h.
struct HitCondition : engine::PolymorphicRecord {
    virtual bool isTrue(const HitContext* hit) const = 0;
};

/// By what made the damage: every flag of `hasFlag`, one of `include`, none of `exclude`.
struct DamageTypeCondition : HitCondition {
    DamageType hasFlag = DamageType::None, include = DamageType::None, exclude = DamageType::None;
    bool isTrue(const HitContext* hit) const override;
    FIELDS(hasFlag, include, exclude)
};

/// What a shield lets through.
struct BrickDamageFix {
    float NormalDamageRate = 1, PercentDamageRate = 1;
    float NormalDamageLimit = 1e9f, PercentDamageLimit = 1e9f;
    FIELDS(NormalDamageRate, PercentDamageRate, NormalDamageLimit, PercentDamageLimit)
};

}  // namespace Vantorel
