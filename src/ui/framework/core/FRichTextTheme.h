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
        std::string colorString = {};  ///< `color` as a text such as "FF8800"; written by `FRichTextTheme::Init`
        FIELDS(id, color)
    };

    FRichTextTheme() = default;
    explicit FRichTextTheme(std::string id) : id(std::move(id)) {}

    std::string id;
    engine::Color linkColor{0, 1, 0, 1};
    std::string linkColorString;  ///< `linkColor` as a text such as "FF8800"; written by `Init`
    std::vector<FColor> colorInfo{{"R", {1, 0, 0, 1}}, {"G", {0, 1, 0, 1}}, {"B", {0, 0, 1, 1}}, {"Y", {1, 235 / 255.0f, 4 / 255.0f, 1}},
                                  {"W", {1, 1, 1, 1}}, {"K", {0, 0, 0, 1}}};

    /// The theme in which colours are looked up that another theme lacks. Null until a configuration is installed.
    static const FRichTextTheme* defaultTheme;

    /// Prepares the look-up of the colours. Call it after changing them.
    void Init();
    /// Returns the colour whose name the text begins with, the longest one if there are several: in markup, other words may follow the name at once.
    /// Looks in the default theme, too. Null if there is none.
    const FColor* TryGetColor(std::string_view text) const;
    /// The colours for the text generator, which reads tags like <color=gold> itself.
    const std::shared_ptr<const engine::ColorNames>& ColorNames() const { return colorNames_; }

    FIELDS(id, linkColor, colorInfo)

private:
    const FColor* Find(std::string_view text) const;

    std::vector<FColor> sortColorInfo_;  ///< the colours, those with the longest names first
    std::shared_ptr<const engine::ColorNames> colorNames_;
};

}  // namespace Lumora
