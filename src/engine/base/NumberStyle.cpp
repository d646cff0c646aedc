#include "engine/base/NumberStyle.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"

namespace engine {

namespace {

void GroupDigits(std::string& whole) {
    for (size_t i = whole.size(); i > 3; i -= 3) whole.insert(i - 3, ",");
}

void PadLeft(std::string& digits, size_t length) {
    if (digits.size() < length) digits.insert(0, length - digits.size(), '0');
}

size_t CountDigits(std::string_view pattern) {
    return static_cast<size_t>(std::count_if(pattern.begin(), pattern.end(), [](char c) { return c == '0' || c == '#'; }));
}

/// Appends the number in the form of a pattern such as "#,##0.0#".
bool AppendPattern(double number, std::string_view style, std::string& result) {
    if (style.find_first_not_of("0#.,%") != std::string_view::npos) return false;
    bool isPercent = style.find('%') != std::string_view::npos;
    size_t point = std::min(style.find('.'), style.size());
    std::string_view whole = style.substr(0, point), decimals = style.substr(std::min(point + 1, style.size()));
    if (decimals.find('.') != std::string_view::npos) return false;

    size_t most = CountDigits(decimals);
    size_t least = CountDigits(decimals.substr(0, decimals.rfind('0') + 1));
    std::string digits = ToFixed(std::abs(isPercent ? number * 100 : number), static_cast<int>(most));
    size_t end = digits.size();
    for (; most > least && digits[end - 1] == '0'; --most) --end;
    digits.resize(most == 0 ? std::min(digits.find('.'), end) : end);

    size_t pointPlace = std::min(digits.find('.'), digits.size());
    std::string front = digits.substr(0, pointPlace);
    if (front == "0") front.clear();
    size_t firstSure = whole.find('0');
    PadLeft(front, firstSure == std::string_view::npos ? 0 : CountDigits(whole.substr(firstSure)));
    if (whole.find(',') != std::string_view::npos) GroupDigits(front);

    digits = front + digits.substr(pointPlace);
    if (number < 0 && digits.find_first_of("123456789") != std::string::npos) result += '-';
    result += digits;
    if (isPercent) result += '%';
    return true;
}

}  // namespace

bool AppendNumber(double number, std::string_view style, std::string& result) {
    char kind = static_cast<char>(std::toupper(static_cast<unsigned char>(style[0])));
    if (kind != 'F' && kind != 'N' && kind != 'D' && kind != 'P') return AppendPattern(number, style, result);

    auto count = style.size() == 1 ? std::optional<int64_t>(kind == 'D' ? 0 : 2) : ParseInteger(style.substr(1));
    if (!count || *count < 0 || *count > 15) return false;
    int size = static_cast<int>(*count);
    if (kind == 'D') {
        if (number != std::trunc(number)) return false;
        std::string digits = ToFixed(std::abs(number), 0);
        PadLeft(digits, static_cast<size_t>(size));
        result += (number < 0 ? "-" : "") + digits;
    } else if (kind == 'P') {
        result += ToFixed(number * 100, size, true) + " %";
    } else {
        result += ToFixed(number, size, kind == 'N');
    }
    return true;
}

}  // namespace engine
