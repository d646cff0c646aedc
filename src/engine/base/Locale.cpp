#include "engine/base/Locale.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"

namespace engine {

void LocalTexts::AddLocale(std::string name, OrderedMap<std::string, std::string> texts) {
    auto known = std::find(names_.begin(), names_.end(), name);
    if (known != names_.end()) {
        texts_[static_cast<size_t>(known - names_.begin())] = std::move(texts);
        return;
    }
    names_.push_back(std::move(name));
    texts_.push_back(std::move(texts));
}

const std::string& LocalTexts::Selected() const {
    static const std::string none;
    return names_.empty() ? none : names_[selected_];
}

const OrderedMap<std::string, std::string>& LocalTexts::Of(std::string_view name) const {
    return texts_.at(static_cast<size_t>(std::find(names_.begin(), names_.end(), name) - names_.begin()));
}

bool LocalTexts::Select(std::string_view name) {
    auto found = std::find(names_.begin(), names_.end(), name);
    if (found == names_.end()) return false;
    size_t wanted = static_cast<size_t>(found - names_.begin());
    if (std::exchange(selected_, wanted) != wanted) onSelected();
    return true;
}

bool LocalTexts::Has(std::string_view key) const {
    std::string wanted(key);
    return !texts_.empty() && (texts_[selected_].Contains(wanted) || texts_[0].Contains(wanted));
}

std::string LocalTexts::Get(std::string_view key) {
    std::string wanted(key);
    if (!texts_.empty())
        if (const std::string* text = texts_[selected_].Find(wanted)) return *text;
    if (reported_.Add(wanted, true)) LogWarning("there is no text \"{}\" in the language \"{}\"", key, Selected());
    if (!texts_.empty())
        if (const std::string* text = texts_[0].Find(wanted)) return *text;
    return wanted;
}

std::string LocalTexts::Format(std::string_view key, const std::vector<TextArgument>& arguments) {
    std::string format = Get(key), result;
    if (TryFormat(format, arguments, result)) return result;
    LogError("text \"{}\" is malformed: {}", key, format);
    return format;
}

}  // namespace engine
