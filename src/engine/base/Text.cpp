#include "engine/base/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/Characters.h"
#include "engine/base/Log.h"
#include "engine/base/NumberStyle.h"

namespace engine {

namespace {

template <class T>
std::string Shortest(T number) {
    char buffer[64];
    auto [end, error] = std::to_chars(buffer, buffer + sizeof(buffer), number);
    std::string text(buffer, end);
    // "1e+05" is shorter than the plain form, but players and formulas read plain numbers.
    if (text.find('e') != std::string::npos && std::abs(number) < 1e15 && std::abs(number) >= 1e-6) {
        char plain[400];
        auto [plainEnd, plainError] = std::to_chars(plain, plain + sizeof(plain), number, std::chars_format::fixed);
        text.assign(plain, plainEnd);
    }
    return text;
}

std::string WithGroups(std::string digits) {
    size_t start = !digits.empty() && digits[0] == '-';
    size_t point = std::min(digits.find('.'), digits.size());
    for (size_t i = point; i > start + 3; i -= 3) digits.insert(i - 3, ",");
    return digits;
}

struct ArgumentText {
    std::string operator()(bool value) const { return value ? "True" : "False"; }
    std::string operator()(int64_t value) const { return std::to_string(value); }
    std::string operator()(double value) const { return ToText(value); }
    std::string operator()(float value) const { return ToText(value); }
    std::string operator()(const std::string& value) const { return value; }
};

std::optional<double> NumberOf(const TextArgument& argument) {
    if (auto* whole = std::get_if<int64_t>(&argument)) return static_cast<double>(*whole);
    if (auto* real = std::get_if<double>(&argument)) return *real;
    if (auto* single = std::get_if<float>(&argument)) return *single;
    return std::nullopt;
}

}  // namespace

namespace {

/// The content of a placeholder: "0", "0,5" or "0,-5:F1"; see `TryFormat`.
struct Gap {
    size_t index = 0;
    int64_t width = 0;
    std::string_view style;
};

std::optional<Gap> ParseGap(std::string_view text) {
    Gap gap;
    size_t colon = std::min(text.find(':'), text.size());
    if (colon < text.size()) gap.style = text.substr(colon + 1);
    std::string_view place = text.substr(0, colon);
    size_t comma = std::min(place.find(','), place.size());
    auto index = ParseInteger(place.substr(0, comma));
    auto width = comma < place.size() ? ParseInteger(place.substr(comma + 1)) : std::optional<int64_t>(0);
    constexpr int64_t WIDEST = 1000;
    if (!index || *index < 0 || !width || std::abs(*width) > WIDEST) return std::nullopt;
    gap.index = static_cast<size_t>(*index);
    gap.width = *width;
    return gap;
}

bool FillGap(const Gap& gap, const TextArgument& argument, std::string& result) {
    std::string filled;
    auto number = NumberOf(argument);
    if (gap.style.empty() || !number) filled = std::visit(ArgumentText(), argument);
    else if (!AppendNumber(*number, gap.style, filled)) return false;
    size_t width = static_cast<size_t>(std::abs(gap.width)), length = Utf16Length(filled);
    std::string blanks(width > length ? width - length : 0, ' ');
    result += gap.width < 0 ? filled + blanks : blanks + filled;
    return true;
}

}  // namespace

bool TryFormat(std::string_view format, const std::vector<TextArgument>& arguments, std::string& result) {
    std::string built;
    for (size_t i = 0; i < format.size(); ++i) {
        char c = format[i];
        bool doubled = i + 1 < format.size() && format[i + 1] == c;
        if (c != '{' && c != '}') {
            built += c;
        } else if (doubled) {
            built += c;
            ++i;
        } else if (c == '}') {
            return false;
        } else {
            size_t end = format.find('}', i);
            if (end == std::string_view::npos) return false;
            auto gap = ParseGap(format.substr(i + 1, end - i - 1));
            if (!gap) return false;
            i = end;
            if (gap->index >= arguments.size()) LogWarning("no value was given for the gap {1} of the text \"{0}\"", format, gap->index);
            else if (!FillGap(*gap, arguments[gap->index], built)) return false;
        }
    }
    result = std::move(built);
    return true;
}

std::string ToText(float number) { return Shortest(number); }
std::string ToText(double number) { return Shortest(number); }

std::string ToFixed(double number, int decimals, bool groups) {
    // to_chars rounds the exact binary value, halves to even; players expect 0.25 to show as 0.3.
    double scale = std::pow(10.0, decimals);
    double scaled = number * scale;
    if (std::abs(scaled) < 1e15) number = std::round(scaled) / scale;
    char buffer[400];
    auto [end, error] = std::to_chars(buffer, buffer + sizeof(buffer), number, std::chars_format::fixed, decimals);
    std::string text(buffer, end);
    if (text.find_first_not_of("-0.") == std::string::npos && text[0] == '-') text.erase(0, 1);
    return groups ? WithGroups(std::move(text)) : text;
}

std::optional<int64_t> ParseInteger(std::string_view text) {
    int64_t value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

std::optional<double> ParseReal(std::string_view text) {
    double value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || error != std::errc() || end != text.data() + text.size() || !std::isfinite(value)) return std::nullopt;
    return value;
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (;;) {
        size_t end = text.find(separator);
        parts.emplace_back(text.substr(0, end));
        if (end == std::string_view::npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::u16string ToUtf16(std::string_view utf8) {
    std::u16string result;
    for (size_t i = 0; i < utf8.size();) {
        auto byte = static_cast<unsigned char>(utf8[i]);
        int more = byte < 0x80 ? 0 : byte >= 0xC2 && byte < 0xE0 ? 1 : byte >= 0xE0 && byte < 0xF0 ? 2 : byte >= 0xF0 && byte < 0xF5 ? 3 : -1;
        char32_t code = more <= 0 ? byte : byte & (0x3F >> more);
        bool good = more >= 0 && i + static_cast<size_t>(more) < utf8.size();
        for (int k = 1; good && k <= more; ++k) {
            auto next = static_cast<unsigned char>(utf8[i + static_cast<size_t>(k)]);
            good = (next & 0xC0) == 0x80;
            code = code << 6 | (next & 0x3F);
        }
        // Encodings that are longer than needed, and surrogates, are malformed, too.
        good = good && !(more == 2 && code < 0x800) && !(more == 3 && (code < 0x10000 || code > 0x10FFFF)) && !(code >= 0xD800 && code < 0xE000);
        if (!good) {
            result += u'\uFFFD';
            ++i;
            continue;
        }
        if (code < 0x10000) {
            result += static_cast<char16_t>(code);
        } else {
            result += static_cast<char16_t>(0xD800 + ((code - 0x10000) >> 10));
            result += static_cast<char16_t>(0xDC00 + ((code - 0x10000) & 0x3FF));
        }
        i += static_cast<size_t>(more) + 1;
    }
    return result;
}

std::string ToUtf8(std::u16string_view utf16) {
    std::string result;
    for (size_t i = 0, length = 0; i < utf16.size(); i += length) {
        char32_t code = CharacterAt(utf16, i, length);
        if (code >= 0xD800 && code < 0xE000) code = 0xFFFD;
        auto put = [&result](char32_t byte) { result += static_cast<char>(static_cast<unsigned char>(byte)); };
        if (code < 0x80) {
            put(code);
        } else if (code < 0x800) {
            put(0xC0 | code >> 6);
            put(0x80 | (code & 0x3F));
        } else if (code < 0x10000) {
            put(0xE0 | code >> 12);
            put(0x80 | (code >> 6 & 0x3F));
            put(0x80 | (code & 0x3F));
        } else {
            put(0xF0 | code >> 18);
            put(0x80 | (code >> 12 & 0x3F));
            put(0x80 | (code >> 6 & 0x3F));
            put(0x80 | (code & 0x3F));
        }
    }
    return result;
}

size_t Utf16Length(std::string_view utf8) { return ToUtf16(utf8).size(); }

}  // namespace engine
