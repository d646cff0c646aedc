// Functions for texts: they convert numbers to text and back, whatever the machine's locale is, fill placeholders ("{0}"), split texts, and convert
// between UTF-8 and UTF-16.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// A value that `TryFormat` puts in place of a placeholder.
using TextArgument = std::variant<bool, int64_t, double, float, std::string>;

/// Replaces the placeholders in `format` by arguments: "{0}" by the first one. "{0,5}" adds blanks on the left up to 5 characters, "{0,-5}" on
/// the right. "{0:F1}" gives a number a style; see NumberStyle.h. "{{" and "}}" stand for braces.
///
/// A placeholder without an argument is left out, with a warning. Booleans become "True" and "False". Returns false, and leaves `result` as it is, if
/// the format is malformed or a style doesn't suit its number.
[[nodiscard]] bool TryFormat(std::string_view format, const std::vector<TextArgument>& arguments, std::string& result);

/// Returns the number as text that reads back as the same value: "0.1", not "0.100000001". Numbers from 1e-6 to 1e15 have no exponent.
std::string ToText(float number);
std::string ToText(double number);
/// Returns the number as text with this many decimals. `groups` puts "," between groups of three digits. Rounds halves away from zero.
std::string ToFixed(double number, int decimals, bool groups = false);
/// Returns the whole number that the text consists of; std::nullopt if the text contains anything else, or if the number doesn't fit.
[[nodiscard]] std::optional<int64_t> ParseInteger(std::string_view text);
/// Returns the number that the text consists of; std::nullopt if the text contains anything else, and for "inf" and "nan".
[[nodiscard]] std::optional<double> ParseReal(std::string_view text);

std::vector<std::string> Split(std::string_view text, char separator);

/// Converts UTF-8 to UTF-16. Malformed bytes become the replacement character U+FFFD.
std::u16string ToUtf16(std::string_view utf8);
/// Converts UTF-16 to UTF-8. Unpaired surrogates become the replacement character U+FFFD.
std::string ToUtf8(std::u16string_view utf16);
/// Returns how many 16-bit units the text has in UTF-16.
size_t Utf16Length(std::string_view utf8);

}  // namespace engine
