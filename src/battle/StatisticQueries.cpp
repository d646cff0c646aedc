#include "battle/StatisticQueries.h"

namespace Vantorel {

REGISTER_DATA_ASSET(StatisticQueryTemplate)

StatisticQuery StatisticQueryBaseOverride::OverrideNew() const {
    StatisticQuery query = queryTemplate->query;
    query.result = newResult;
    return query;
}

StatisticQuery StatisticQueryBrickKill::OverrideNew() const {
    StatisticQuery query = StatisticQueryBaseOverride::OverrideNew();
    query.quest.brick = brick;
    return query;
}

}  // namespace Vantorel
