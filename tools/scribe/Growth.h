// Reads texts such as "2/3/4" or "30/50/80 %", which have a number for each level of a buff or chip. Buffs.h lists their forms.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace scribe {

/// The values of one field of a buff or chip, one for each level. The buff's description shows each value times `shownTimes`, plus `shownMore`.
struct Growth {
    std::vector<double> values;
    double shownTimes = 1, shownMore = 0;
    bool isPercent = false;
};

/// Reads a text such as "2/3/4" or "30/50/80 %". Returns `std::nullopt` if the text has another form.
std::optional<Growth> ReadGrowth(const std::string& text);

}  // namespace scribe
