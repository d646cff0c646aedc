// A theme for rich texts: colours with names, and the colour of links.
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
        std::string colorString = {};  ///< `color` as a text such as "FF8800", without the opacity; set by `FRichTextTheme::Init`
        FIELDS(id, color)
    };

    FRichTextTheme() = default;
    explicit FRichTextTheme(std::string id) : id(std::move(id)) {}

    std::string id;
    engine::Color linkColor{0, 1, 0, 1};
    std::string linkColorString;  ///< `linkColor` as a text such as "FF8800", without the opacity; set by `Init`
    std::vector<FColor> colorInfo{{"R", {1, 0, 0, 1}}, {"G", {0, 1, 0, 1}}, {"B", {0, 0, 1, 1}}, {"Y", {1, 235 / 255.0f, 4 / 255.0f, 1}},
                                  {"W", {1, 1, 1, 1}}, {"K", {0, 0, 0, 1}}};

    /// The theme that provides the colours which another theme lacks. Null until a configuration is installed.
    static const FRichTextTheme* defaultTheme;

    /// Prepares the look-up of colours by name. Call it after changing the colours.
    void Init();
    /// Returns the colour whose name `text` begins with, because in markup other words may follow the name without a gap. The longest name wins.
    /// Looks in this theme first, then in `defaultTheme`. Null if neither has such a colour.
    const FColor* TryGetColor(std::string_view text) const;
    /// The colours with their names, for the text generator: it reads tags such as <color=gold> itself.
    const std::shared_ptr<const engine::ColorNames>& ColorNames() const { return colorNames_; }

    FIELDS(id, linkColor, colorInfo)

private:
    const FColor* Find(std::string_view text) const;

    std::vector<FColor> sortColorInfo_;  ///< the colours, those with the longest names first
    std::shared_ptr<const engine::ColorNames> colorNames_;
};

}  // namespace Lumora
