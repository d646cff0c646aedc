// How a text looks, as templates write it for texts in the world and on plain canvases.
#pragma once

#include "engine/text/TextGenerator.h"

namespace engine {

struct TextStyle {
    AssetRef<Font> font;
    int size = 36;     ///< pixels
    int smallest = 0;  ///< above 0: down to this size, so that all of it fits
    Color color;
    float edge = 0;  ///< width of the outline as a share of the size
    Color edgeColor{0.09f, 0.09f, 0.29f, 1};
    bool isBold = false, isItalic = false;
    float lineSpacing = 1;
    float letterSpacing = 0;
    TextAnchor anchor = TextAnchor::MiddleCenter;
    bool wraps = false;
    bool isRich = true;  ///< tags have an effect

    /// For an area around 0, 0. What does not fit stands out of it.
    TextSettings SettingsFor(Vector2 area) const;

    FIELDS(font, size, smallest, color, edge, edgeColor, isBold, isItalic, lineSpacing, letterSpacing, anchor, wraps, isRich)
};

}  // namespace engine
