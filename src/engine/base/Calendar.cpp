#include "engine/base/Calendar.h"

#include <fmt/core.h>

#include <chrono>

namespace engine {

CalendarDate CalendarDate::FromSeconds(int64_t utcSeconds, int zoneOffset) {
    using namespace std::chrono;
    sys_seconds time{seconds(utcSeconds + zoneOffset)};
    sys_days day = floor<days>(time);
    year_month_day date(day);
    int64_t rest = (time - day).count();
    return {static_cast<int>(date.year()),
            static_cast<int>(static_cast<unsigned>(date.month())),
            static_cast<int>(static_cast<unsigned>(date.day())),
            static_cast<int>(rest / 3600),
            static_cast<int>(rest / 60 % 60),
            static_cast<int>(rest % 60),
            static_cast<int>(std::chrono::weekday(day).c_encoding())};
}

int64_t CalendarDate::ToSeconds(int zoneOffset) const {
    using namespace std::chrono;
    sys_days date = std::chrono::year(year) / std::chrono::month(static_cast<unsigned>(month)) / std::chrono::day(static_cast<unsigned>(day));
    return sys_seconds(date).time_since_epoch().count() + hour * 3600 + minute * 60 + second - zoneOffset;
}

std::string CalendarDate::Text(std::string_view pattern) const {
    const std::pair<std::string_view, std::string> parts[] = {
        {"yyyy", fmt::format("{:04}", year)}, {"MM", fmt::format("{:02}", month)},  {"dd", fmt::format("{:02}", day)},
        {"HH", fmt::format("{:02}", hour)},   {"mm", fmt::format("{:02}", minute)}, {"ss", fmt::format("{:02}", second)},
    };
    std::string text;
    while (!pattern.empty()) {
        size_t length = 1;
        std::string_view written = pattern.substr(0, 1);
        for (const auto& [name, value] : parts)
            if (pattern.starts_with(name)) length = name.size(), written = value;
        text += written;
        pattern.remove_prefix(length);
    }
    return text;
}

}  // namespace engine
