// Numbers as text and back, never depending on the machine's locale, and texts with numbered gaps.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// One argument of `Format`.
using TextArgument = std::variant<bool, int64_t, double, float, std::string>;

/// Fills "{0}", "{0:F1}", "{0,5}", "{0,-5:00}": argument, width (below 0: to the left) and, for numbers, a style; see NumberStyle.h.
/// A missing argument prints as nothing and warns; booleans print "True" and "False". False when the format is malformed.
[[nodiscard]] bool TryFormat(std::string_view format, const std::vector<TextArgument>& arguments, std::string& result);

/// Shortest form that reads back equal, without trailing zeros.
std::string ToText(float number);
std::string ToText(double number);
/// A fixed number of decimals, optionally with "," between groups of three; halves away from zero.
std::string ToFixed(double number, int decimals, bool groups = false);
/// The whole text must be a number; "inf" and "nan" are none.
[[nodiscard]] std::optional<int64_t> ParseInteger(std::string_view text);
[[nodiscard]] std::optional<double> ParseReal(std::string_view text);

std::vector<std::string> Split(std::string_view text, char separator);

/// UTF-8 to 16-bit units and back; malformed bytes become the replacement character.
std::u16string ToUtf16(std::string_view utf8);
std::string ToUtf8(std::u16string_view utf16);
/// Length in 16-bit units.
size_t Utf16Length(std::string_view utf8);

}  // namespace engine
