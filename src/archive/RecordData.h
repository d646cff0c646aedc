// The player's event counters, on which the conditions of tasks and locked features depend. `EventRecord` raises the counters, and EventRecord.h
// describes their keys.
//
// Each counter has a sum, a minimum and a maximum for each of six periods: all time, and the current month, week, day, level and round. The sum
// starts at 0 in each period. Minimum and maximum are never reset: they cover all single values that were counted, and the sums of the periods that
// have ended.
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
    void EndSum(RecTime time);  ///< ends the current period `time`, such as the day; `RecTime::All` ends all six periods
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
    /// Adds a value to the event counter `key` in all its periods, and raises `ArchiveUtil::onRecordUpdate`.
    void Insert(const std::string& key, float value);
    /// Returns the event counter with this key. If there is none, adds one with zeros.
    const NumGroupOfTime& Query(const std::string& key);
    /// Ends the current day, week and month of all event counters, each of them if a new one has begun since the last call.
    void CheckRefresh();
    void EndSum(RecTime time);

    FIELDS(Data, timestamp, weekTimestamp)
};

}  // namespace Vantorel
