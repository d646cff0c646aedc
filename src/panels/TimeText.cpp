#include "panels/TimeText.h"

#include <algorithm>

#include "core/Durations.h"
#include "core/Language.h"

namespace Vantorel {

std::string TimeText(int seconds, std::initializer_list<TimeUnit> units) {
    struct Unit {
        const char* text;
        int length;
    };
    static constexpr Unit UNITS[] = {{"time_days", DAY}, {"time_hours", HOUR}, {"time_minutes", MINUTE}, {"time_seconds", 1}};
    std::string text;
    int left = std::max(seconds, 0);
    for (TimeUnit unit : units) {
        const auto& [key, length] = UNITS[static_cast<size_t>(unit)];
        text += (text.empty() ? "" : " ") + Language::Texts().Format(key, {left / length});
        left %= length;
    }
    return text;
}

}  // namespace Vantorel
