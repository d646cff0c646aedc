// Font, size, alignment and line breaks of a text.
#pragma once

#include "engine/text/TextGenerator.h"

namespace Lumora {

struct FontData {
    engine::AssetRef<engine::Font> font;
    int fontSize = 14;
    engine::FontStyle fontStyle = engine::FontStyle::Normal;
    float lineSpacing = 1;
    bool richText = true;
    engine::TextAnchor alignment = engine::TextAnchor::UpperLeft;
    bool alignByGeometry = false;
    engine::HorizontalOverflow horizontalOverflow = engine::HorizontalOverflow::Wrap;
    engine::VerticalOverflow verticalOverflow = engine::VerticalOverflow::Truncate;
    bool bestFit = false;
    int minSize = 10, maxSize = 40;  ///< range of font sizes from which `bestFit` chooses

    bool operator==(const FontData&) const = default;
    FIELDS(font, fontSize, fontStyle, lineSpacing, richText, alignment, alignByGeometry, horizontalOverflow, verticalOverflow, bestFit, minSize,
           maxSize)
};

}  // namespace Lumora
