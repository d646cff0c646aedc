// A named look of texts, for each language on its own.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/text/Font.h"

namespace Lumora {

class FTextStyle {
public:
    /// Which parts of the style a text takes over.
    struct FController {
        bool enableFont = false, enableFontSize = true, enableColor = true, enableLineSpacing = false;
        bool operator==(const FController&) const = default;
        FIELDS(enableFont, enableFontSize, enableColor, enableLineSpacing)
    };
    struct FData {
        std::string language;  ///< "english"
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
    /// Of the current language, else the first; null when there is none at all.
    const FData* TryGetData() const;

    FIELDS(id, desc, controller, dataList)
};

}  // namespace Lumora
