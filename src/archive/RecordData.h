// The player's event counters, which tasks and unlocking conditions read. `EventRecord` counts, and defines the keys.
//
// Each key has a sum, a minimum and a maximum for each of six periods: all time, and the current month, week, day, level and round. The sum
// starts anew with each period. Minimum and maximum stay: they cover all single values, and the sums of the periods that have ended.
#pragma once

#include <string>

#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

/// The values of one event counter in one period, such as a day or a round.
struct NumGroup {
    float max = 0, min = 0, sum = 0;

    void Merge(float value) { Merge(value, value, value); }
    void Merge(float otherMax, float otherMin, float otherSum);
    /// Ends the counter's period: updates minimum and maximum with the sum, then sets the sum to 0.
    void EndSum();
    float Query(RecVal val) const { return val == RecVal::Sum ? sum : val == RecVal::Min ? min : val == RecVal::Max ? max : 0; }
    LIST_FIELDS(max, min, sum)
};

/// One event counter, with its values in six periods: all time, and the current month, week, day, level and round.
struct NumGroupOfTime {
    NumGroup global, level, round, daily, weekly, monthly;

    NumGroupOfTime() = default;
    explicit NumGroupOfTime(float first);
    void Merge(float value);
    void EndSum(RecTime time);  ///< ends one period of the counter; `RecTime::All` ends all six
    float Query(RecTime time, RecVal val) const;
    FIELDS(global, level, round, daily, weekly, monthly)

private:
    NumGroup* Period(RecTime time);
};

struct RecordData {
    engine::OrderedMap<std::string, NumGroupOfTime> Data;
    int timestamp = 0;      ///< UTC seconds of the last `CheckRefresh`
    int weekTimestamp = 0;  ///< UTC seconds of the last `CheckRefresh` that began a new week

    RecordData();
    /// Adds a value to an event counter, in all its periods, and raises `ArchiveUtil::onRecordUpdate`.
    void Insert(const std::string& key, float value);
    /// Returns the event counter with this key; an absent one is added with zeros.
    const NumGroupOfTime& Query(const std::string& key);
    /// Ends the day, the week and the month of all counters, if a new one has begun since the last call.
    void CheckRefresh();
    void EndSum(RecTime time);

    FIELDS(Data, timestamp, weekTimestamp)
};

}  // namespace Vantorel
