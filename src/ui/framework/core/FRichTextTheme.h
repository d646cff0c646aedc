// Named colours for rich texts.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/TextGenerator.h"

namespace Lumora {

class FRichTextTheme {
public:
    struct FColor {
        std::string id;
        engine::Color color;
        std::string colorString = {};  ///< "FF8800"; written by `Init`
        FIELDS(id, color)
    };

    FRichTextTheme() = default;
    explicit FRichTextTheme(std::string id) : id(std::move(id)) {}

    std::string id;
    engine::Color linkColor{0, 1, 0, 1};
    std::string linkColorString;  ///< written by `Init`
    std::vector<FColor> colorInfo{{"R", {1, 0, 0, 1}}, {"G", {0, 1, 0, 1}}, {"B", {0, 0, 1, 1}}, {"Y", {1, 235 / 255.0f, 4 / 255.0f, 1}},
                                  {"W", {1, 1, 1, 1}}, {"K", {0, 0, 0, 1}}};

    /// The configuration's; asked when a theme lacks a colour.
    static const FRichTextTheme* defaultTheme;

    /// To be called after the colours were written.
    void Init();
    /// The colour whose name is the longest that the text begins with: markup runs on behind it. Null when there is none here nor in the
    /// default theme.
    const FColor* TryGetColor(std::string_view text) const;
    /// For the generator's own tags: <color=gold>.
    const std::shared_ptr<const engine::ColorNames>& ColorNames() const { return colorNames_; }

    FIELDS(id, linkColor, colorInfo)

private:
    const FColor* Find(std::string_view text) const;

    std::vector<FColor> sortColorInfo_;  ///< longest names first
    std::shared_ptr<const engine::ColorNames> colorNames_;
};

}  // namespace Lumora
