// The player's event counters, on which the conditions of tasks and locked features depend. `EventRecord` raises the counters, and EventRecord.h
// describes their keys.
//
// Each counter has a sum, a maximum and a minimum for each of six periods: all time, month, week, day, level and round. The sum restarts at 0 when a
// new period begins. The maximum and the minimum never restart. They take two kinds of numbers into account: each value that is added, and the sum of
// each period when it ends. So the maximum for the day can be the most kills of one day.
#pragma once

#include <string>

#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

/// The values of an event counter for one kind of period, such as days. `sum`: the total of the current period. `max`, `min`: the greatest and the
/// smallest number ever, among all added values and the totals of past periods.
struct NumGroup {
    float max = 0, min = 0, sum = 0;

    void Merge(float value) { Merge(value, value, value); }
    void Merge(float otherMax, float otherMin, float otherSum);
    /// Ends the counter's period: updates minimum and maximum with the sum, then sets the sum to 0.
    void EndSum();
    float Query(RecVal val) const { return val == RecVal::Sum ? sum : val == RecVal::Min ? min : val == RecVal::Max ? max : 0; }
    LIST_FIELDS(max, min, sum)
};

/// One event counter, with its values for six periods: all time, month, week, day, level and round.
struct NumGroupOfTime {
    NumGroup global, level, round, daily, weekly, monthly;

    NumGroupOfTime() = default;
    explicit NumGroupOfTime(float first);
    void Merge(float value);
    /// Ends a period, such as the day: updates minimum and maximum with its sum, then sets the sum to 0. `RecTime::All`: ends all six periods.
    void EndSum(RecTime time);
    float Query(RecTime time, RecVal val) const;
    FIELDS(global, level, round, daily, weekly, monthly)

private:
    NumGroup* Period(RecTime time);
};

struct RecordData {
    engine::OrderedMap<std::string, NumGroupOfTime> Data;
    int timestamp = 0;  ///< when `CheckRefresh` last checked whether a new day or month has begun, in UTC seconds
    int weekTimestamp = 0;  ///< when the weekly sums of the counters last restarted, in UTC seconds

    RecordData();
    /// Adds a value to the event counter `key`: updates sum, maximum and minimum of all six periods. Then raises `ArchiveUtil::onRecordUpdate`.
    void Insert(const std::string& key, float value);
    /// Returns the event counter with this key. If there is none, adds one with zeros.
    const NumGroupOfTime& Query(const std::string& key);
    /// Restarts the daily, weekly and monthly sums of all event counters, each if its period is over. A week is over after seven days, or when a new
    /// month begins.
    void CheckRefresh();
    void EndSum(RecTime time);

    FIELDS(Data, timestamp, weekTimestamp)
};

}  // namespace Vantorel
