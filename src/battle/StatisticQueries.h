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

    /// The template's condition with `newResult` as its threshold. The template must be set.
    virtual StatisticQuery OverrideNew() const;
    FIELDS(queryTemplate, newResult)
};

/// Also replaces the kind of brick that the condition asks for.
struct StatisticQueryBrickKill final : StatisticQueryBaseOverride {
    BrickType brick = BrickType::None;

    StatisticQuery OverrideNew() const override;
    FIELDS_AND(StatisticQueryBaseOverride, brick)
};

}  // namespace Vantorel
