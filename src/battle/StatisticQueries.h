// Questions to the counters that designers write once and use in many places, each with a threshold of its own.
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

    /// Needs a template.
    virtual StatisticQuery OverrideNew() const;
    FIELDS(queryTemplate, newResult)
};

/// Asks for bricks of one kind.
struct StatisticQueryBrickKill final : StatisticQueryBaseOverride {
    BrickType brick = BrickType::None;

    StatisticQuery OverrideNew() const override;
    FIELDS_AND(StatisticQueryBaseOverride, brick)
};

}  // namespace Vantorel
