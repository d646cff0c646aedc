// Conditions on the battle's counters that designers write once as a template and use in many places, each with its own threshold.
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

    /// Returns the template's condition, with `newResult` as its threshold. `queryTemplate` must be set.
    virtual StatisticQuery OverrideNew() const;
    FIELDS(queryTemplate, newResult)
};

/// Uses the template's condition with another threshold, and for another kind of brick.
struct StatisticQueryBrickKill final : StatisticQueryBaseOverride {
    BrickType brick = BrickType::None;

    StatisticQuery OverrideNew() const override;
    FIELDS_AND(StatisticQueryBaseOverride, brick)
};

}  // namespace Vantorel
