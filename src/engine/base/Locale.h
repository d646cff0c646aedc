// Localised texts: locales in order, the selected one, a text by key.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Collections.h"
#include "engine/base/Signal.h"
#include "engine/base/Text.h"

namespace engine {

class LocalTexts {
public:
    /// The first locale added is the one that missing keys fall back to. One of the same name is replaced.
    void AddLocale(std::string name, OrderedMap<std::string, std::string> texts);
    const std::vector<std::string>& Locales() const { return names_; }
    const std::string& Selected() const;
    /// Every text of one that was added.
    const OrderedMap<std::string, std::string>& Of(std::string_view name) const;
    /// False for a locale that was never added.
    [[nodiscard]] bool Select(std::string_view name);
    Signal<> onSelected;  ///< another one than before: what is shown is out of date

    /// The selected locale's text, else the first locale's, else the key itself with one warning a key.
    std::string Get(std::string_view key);
    bool Has(std::string_view key) const;
    std::string Format(std::string_view key, const std::vector<TextArgument>& arguments);

private:
    std::vector<std::string> names_;
    std::vector<OrderedMap<std::string, std::string>> texts_;
    size_t selected_ = 0;
    OrderedMap<std::string, bool> reported_;
};

}  // namespace engine
