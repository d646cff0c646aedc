#include "Growth.h"

#include <algorithm>
#include <regex>

namespace scribe {

std::optional<Growth> ReadGrowth(const std::string& text) {
    static const std::regex FORM(R"((-?[\d.]+(?:/-?[\d.]+)*)(?: x ([\d.]+))?( %)?(?: \+ (\d+))?)");
    std::smatch parts;
    if (!std::regex_match(text, parts, FORM)) return std::nullopt;
    Growth growth;
    growth.isPercent = parts[3].matched;
    bool isScaled = parts[2].matched;  // then the percentage is only told
    if (isScaled) growth.shownTimes = std::stod(parts[2]) / (growth.isPercent ? 100 : 1);
    if (parts[4].matched) growth.shownMore = std::stod(parts[4]);
    std::string numbers = parts[1];
    for (size_t start = 0; start <= numbers.size();) {
        size_t end = std::min(numbers.find('/', start), numbers.size());
        growth.values.push_back(std::stod(numbers.substr(start, end - start)) / (growth.isPercent && !isScaled ? 100 : 1));
        start = end + 1;
    }
    return growth;
}

}  // namespace scribe
