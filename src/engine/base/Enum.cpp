#include "engine/base/Enum.h"

#include <charconv>

namespace engine {

EnumInfo::EnumInfo(std::string_view type, std::string_view names, std::vector<int64_t> values) : typeName_(type.substr(type.rfind(':') + 1)) {
    for (int64_t value : values) {
        size_t comma = std::min(names.find(','), names.size());
        std::string_view name = names.substr(0, comma);
        name.remove_prefix(std::min(name.find_first_not_of(" \n\t"), name.size()));
        name = name.substr(0, name.find_last_not_of(" \n\t") + 1);
        entries_.push_back({std::string(name), value});
        names.remove_prefix(std::min(comma + 1, names.size()));
    }
}

const std::string* EnumInfo::NameOf(int64_t value) const {
    for (const EnumEntry& entry : entries_)
        if (entry.value == value) return &entry.name;
    return nullptr;
}

std::optional<int64_t> EnumInfo::Parse(std::string_view text) const {
    for (const EnumEntry& entry : entries_)
        if (entry.name == text) return entry.value;
    int64_t number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc() && end == text.data() + text.size() && !text.empty()) return number;
    return std::nullopt;
}

}  // namespace engine
