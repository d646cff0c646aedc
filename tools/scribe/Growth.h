// Reads a text of numbers, one for each level: "2/3/4", "30/50/80 %", or "3/6..75" for 3, 6 and further steps of 3 up to 75. Buffs.h explains
// the other forms.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace scribe {

/// One value for each level. A description shows it multiplied by `shownTimes`, plus `shownMore`.
struct Growth {
    std::vector<double> values;
    double shownTimes = 1, shownMore = 0;
    bool isPercent = false;
};

/// Returns nothing if the text has another form.
std::optional<Growth> ReadGrowth(const std::string& text);

}  // namespace scribe
