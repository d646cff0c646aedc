// How a gap of a text shows its number, such as "F1" in "{0:F1}".
//
//     F1  N1   so many decimals, 2 without a number; N with "," between groups of three
//     D3       whole numbers, with zeros up to so many digits
//     P0       as percent
//     0 # . , %   a pattern: digits that are always there, digits that may be, decimals, groups, percent
#pragma once

#include <string>
#include <string_view>

namespace engine {

/// False when there is no such style, or none for this number; nothing is added then.
[[nodiscard]] bool AppendNumber(double number, std::string_view style, std::string& result);

}  // namespace engine
