// How a text is set.
#pragma once

#include "engine/text/Font.h"
#include "engine/text/TextLayout.h"

namespace Lumora {

enum class EFontStyle { Normal, Bold, Italic, BoldAndItalic };
ENUM_NAMES(EFontStyle, Normal, Bold, Italic, BoldAndItalic)
enum class EHorizontalOverflow { Wrap, Overflow };
ENUM_NAMES(EHorizontalOverflow, Wrap, Overflow)
enum class EVerticalOverflow { Truncate, Overflow };
ENUM_NAMES(EVerticalOverflow, Truncate, Overflow)

struct FontData {
    engine::AssetRef<engine::Font> font;
    int fontSize = 14;
    EFontStyle fontStyle = EFontStyle::Normal;
    float lineSpacing = 1;
    bool richText = true;
    engine::TextAnchor alignment = engine::TextAnchor::UpperLeft;
    bool alignByGeometry = false;
    EHorizontalOverflow horizontalOverflow = EHorizontalOverflow::Wrap;
    EVerticalOverflow verticalOverflow = EVerticalOverflow::Truncate;
    bool bestFit = false;
    int minSize = 10, maxSize = 40;  ///< for the best fit

    FIELDS(font, fontSize, fontStyle, lineSpacing, richText, alignment, alignByGeometry, horizontalOverflow, verticalOverflow, bestFit, minSize, maxSize)
};

}  // namespace Lumora
