// Converts seconds since 1970 (UTC) to calendar dates and back. For local dates, pass as `zoneOffset` how many seconds the time zone is ahead of UTC.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

struct CalendarDate {
    int year = 1970, month = 1, day = 1;
    int hour = 0, minute = 0, second = 0;
    int weekday = 4;  ///< 0 is Sunday

    static CalendarDate FromSeconds(int64_t utcSeconds, int zoneOffset = 0);
    int64_t ToSeconds(int zoneOffset = 0) const;
    /// Returns the date as `pattern` says, such as "yyyy-MM-dd HH:mm:ss". Only yyyy, MM, dd, HH, mm and ss are replaced.
    std::string Text(std::string_view pattern) const;
};

}  // namespace engine
