// Localised texts: a list of locales, each with texts by key. `Get` returns the texts of the selected locale.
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
    /// Adds a locale such as "en", or replaces its texts. The first locale that is added is the fallback for texts that the selected locale lacks.
    void AddLocale(std::string name, OrderedMap<std::string, std::string> texts);
    const std::vector<std::string>& Locales() const { return names_; }
    const std::string& Selected() const;
    /// Returns all texts of a locale. Throws `std::out_of_range` if it was never added.
    const OrderedMap<std::string, std::string>& Of(std::string_view name) const;
    /// Selects the locale whose texts `Get` returns. False if it was never added.
    [[nodiscard]] bool Select(std::string_view name);
    Signal<> onSelected;  ///< called after another locale was selected, so that visible texts can be replaced

    /// Returns the selected locale's text for this key. If that is missing, logs a warning and returns the text of the first locale that was added.
    /// If both lack the text, returns the key itself.
    std::string Get(std::string_view key);
    bool Has(std::string_view key) const;
    /// Returns the same text as `Get`, with its placeholders ("{0}") replaced by the arguments; see `TryFormat` in Text.h.
    std::string Format(std::string_view key, const std::vector<TextArgument>& arguments);

private:
    std::vector<std::string> names_;
    std::vector<OrderedMap<std::string, std::string>> texts_;
    size_t selected_ = 0;
    OrderedMap<std::string, bool> reported_;
};

}  // namespace engine
