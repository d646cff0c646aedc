#include "engine/text/TextStyle.h"

namespace engine {

TextSettings TextStyle::SettingsFor(Vector2 area) const {
    TextSettings settings;
    settings.font = font;
    settings.fontSize = size;
    settings.bestFit = smallest > 0;
    settings.minSize = smallest;
    settings.maxSize = size;
    settings.fontStyle = isBold ? (isItalic ? FontStyle::BoldAndItalic : FontStyle::Bold) : isItalic ? FontStyle::Italic : FontStyle::Normal;
    settings.color = color;
    settings.isRich = isRich;
    settings.edge = edge;
    settings.edgeColor = edgeColor;
    settings.letterSpacing = letterSpacing;
    settings.lineSpacing = lineSpacing;
    settings.extents = area;
    settings.anchor = anchor;
    settings.horizontalOverflow = wraps ? HorizontalOverflow::Wrap : HorizontalOverflow::Overflow;
    settings.verticalOverflow = VerticalOverflow::Overflow;
    return settings;
}

}  // namespace engine
