// The player's lasting counters: for every key a sum, a minimum and a maximum, for all time and for the running month, week, day, level
// and round. A period's minimum and maximum cover single values and the totals of periods that ended.
#pragma once

#include <string>

#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct NumGroup {
    float max = 0, min = 0, sum = 0;

    void Merge(float value) { Merge(value, value, value); }
    void Merge(float otherMax, float otherMin, float otherSum);
    void EndSum();
    float Query(RecVal val) const { return val == RecVal::Sum ? sum : val == RecVal::Min ? min : val == RecVal::Max ? max : 0; }
    LIST_FIELDS(max, min, sum)
};

struct NumGroupOfTime {
    NumGroup global, level, round, daily, weekly, monthly;

    NumGroupOfTime() = default;
    explicit NumGroupOfTime(float first);
    void Merge(float value);
    void EndSum(RecTime time);  ///< `All` ends all six
    float Query(RecTime time, RecVal val) const;
    FIELDS(global, level, round, daily, weekly, monthly)

private:
    NumGroup* Period(RecTime time);
};

struct RecordData {
    engine::OrderedMap<std::string, NumGroupOfTime> Data;
    int timestamp = 0;      ///< last refresh
    int weekTimestamp = 0;  ///< last refresh that began a week

    RecordData();
    void Insert(const std::string& key, float value);
    /// An absent key is added with zeros.
    const NumGroupOfTime& Query(const std::string& key);
    /// Ends the day, the week and the month when a new one has begun.
    void CheckRefresh();
    void EndSum(RecTime time);

    FIELDS(Data, timestamp, weekTimestamp)
};

}  // namespace Vantorel
