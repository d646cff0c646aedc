// A named style of texts: font, size, colour and line spacing, with values for each language.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/text/Font.h"

namespace Lumora {

class FTextStyle {
public:
    /// Which values of the style a text takes over. For the others, the text keeps its own.
    struct FController {
        bool enableFont = false, enableFontSize = true, enableColor = true, enableLineSpacing = false;
        bool operator==(const FController&) const = default;
        FIELDS(enableFont, enableFontSize, enableColor, enableLineSpacing)
    };
    struct FData {
        std::string language;  ///< name of the language for which these values are, such as "english"
        engine::AssetRef<engine::Font> font;
        int fontSize = 28;
        engine::Color color;
        float lineSpacing = 1;
        FIELDS(language, font, fontSize, color, lineSpacing)
    };

    std::string id, desc;
    FController controller;
    std::vector<FData> dataList;

    std::string ShowName() const { return desc.empty() ? id : id + "(" + desc + ")"; }
    /// Returns the style's values for the current language. If there are none, returns the first entry of `dataList`. Null if that list is empty.
    const FData* TryGetData() const;

    FIELDS(id, desc, controller, dataList)
};

}  // namespace Lumora
