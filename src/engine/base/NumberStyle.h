// Number styles: how a placeholder such as "{0:F1}" writes its number. `TryFormat` (Text.h) fills the placeholders.
//
//     F1  N1   1 decimal; 2 if the letter stands alone. N puts "," between groups of three digits
//     D3       whole numbers only, with zeros in front up to 3 digits
//     P0       in percent, with 0 decimals; 2 if the letter stands alone
//     #,##0.0#   a pattern: "0" is a digit that is always written, "#" one that may be missing, "," asks for groups of three, "%" for percent
#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Appends the number to `result`, written in a style such as "F1" (one decimal). Returns false and appends nothing if there is no such style, or if
/// it doesn't suit the number: "D3" is for whole numbers only. `style` must not be empty.
[[nodiscard]] bool AppendNumber(double number, std::string_view style, std::string& result);

}  // namespace engine
