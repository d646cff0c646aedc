// Conditions on the counters of a battle. Designers write each of them once, as a template, and use it in many places with different thresholds.
#pragma once

#include "battle/StatisticsManager.h"
#include "engine/scene/Assets.h"

namespace Vantorel {

struct StatisticQueryTemplate : engine::DataAsset {
    StatisticQuery query;
    FIELDS(query)
};

struct StatisticQueryBaseOverride {
    engine::AssetRef<StatisticQueryTemplate> queryTemplate;
    int newResult = 0;

    StatisticQueryBaseOverride() = default;
    virtual ~StatisticQueryBaseOverride() = default;
    StatisticQueryBaseOverride(const StatisticQueryBaseOverride&) = default;
    StatisticQueryBaseOverride& operator=(const StatisticQueryBaseOverride&) = default;

    /// Returns a copy of the condition in the asset `queryTemplate`, with `newResult` as its threshold. `queryTemplate` must be set.
    virtual StatisticQuery OverrideNew() const;
    FIELDS(queryTemplate, newResult)
};

/// A condition such as "the player has killed 3 slime bricks". It takes the condition in the asset `queryTemplate`, and replaces the number by
/// `newResult` and the kind of brick by `brick`.
struct StatisticQueryBrickKill final : StatisticQueryBaseOverride {
    BrickType brick = BrickType::None;

    StatisticQuery OverrideNew() const override;
    FIELDS_AND(StatisticQueryBaseOverride, brick)
};

}  // namespace Vantorel
