// Converts numbers to text and back, whatever the machine's locale is, and fills the placeholders of texts ("{0}").
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// One argument of `TryFormat`.
using TextArgument = std::variant<bool, int64_t, double, float, std::string>;

/// Replaces placeholders by arguments: "{0}" by the first one. "{0,5}" fills it with blanks on the left up to 5 characters, "{0,-5}" on the right.
/// "{0:F1}" gives a number a style; see NumberStyle.h. "{{" and "}}" stand for braces.
///
/// A placeholder without an argument is left out, with a warning. Booleans give "True" and "False". Returns false if the format is malformed.
[[nodiscard]] bool TryFormat(std::string_view format, const std::vector<TextArgument>& arguments, std::string& result);

/// Returns the shortest text that reads back as the same number, without trailing zeros.
std::string ToText(float number);
std::string ToText(double number);
/// Returns the number with this many decimals, and with `groups` also "," between groups of three digits. Rounds halves away from zero.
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
