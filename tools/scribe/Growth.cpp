#include "Growth.h"

#include <algorithm>
#include <regex>

namespace scribe {

std::optional<Growth> ReadGrowth(const std::string& text) {
    static const std::string PART = R"(-?\d+(?:\.\d+)?(?:\.\.\d+(?:\.\d+)?)?)";
    static const std::regex FORM("(" + PART + "(?:/" + PART + R"()*)(?: x ([\d.]+))?( %)?(?: \+ (\d+))?)");
    std::smatch parts;
    if (!std::regex_match(text, parts, FORM)) return std::nullopt;
    Growth growth;
    std::vector<double>& values = growth.values;
    std::string numbers = parts[1];
    for (size_t start = 0; start <= numbers.size();) {
        size_t end = std::min(numbers.find('/', start), numbers.size());
        const std::string part = numbers.substr(start, end - start);
        start = end + 1;
        values.push_back(std::stod(part));
        const size_t dots = part.find("..");
        if (dots == std::string::npos) continue;
        const double last = std::stod(part.substr(dots + 2)), step = values.size() < 2 ? 0 : values.back() - values[values.size() - 2];
        if (step <= 0) return std::nullopt;
        while (values.back() + step <= last + 1e-6) values.push_back(values.back() + step);  // sums of decimals aren't exact
    }

    growth.isPercent = parts[3].matched;
    bool isScaled = parts[2].matched;  // then "%" belongs to the number in the description, not to the value
    if (isScaled) growth.shownTimes = std::stod(parts[2]) / (growth.isPercent ? 100 : 1);
    else if (growth.isPercent)
        for (double& value : values) value /= 100;
    if (parts[4].matched) growth.shownMore = std::stod(parts[4]);
    return growth;
}

}  // namespace scribe
