// A text of numbers, one for each level: "2/3/4", "30/50/80 %", or "3/6..75" for 3, 6 and on like that to 75. More of its form stands in Buffs.h.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace scribe {

/// One value for each level, and how a description tells it.
struct Growth {
    std::vector<double> values;
    double shownTimes = 1, shownMore = 0;
    bool isPercent = false;
};

/// Nothing for any other text.
std::optional<Growth> ReadGrowth(const std::string& text);

}  // namespace scribe
