// How a text looks. Templates write this for texts in the world (`TextRenderer`) and for the engine's own widget (`CanvasText`).
#pragma once

#include "engine/text/TextGenerator.h"

namespace engine {

struct TextStyle {
    AssetRef<Font> font;
    int size = 36;     ///< pixels
    int smallest = 0;  ///< above 0: a text that doesn't fit into its area gets smaller, down to this size
    Color color;
    float edge = 0;  ///< width of the outline as a share of the size
    Color edgeColor{0.09f, 0.09f, 0.29f, 1};
    bool isBold = false, isItalic = false;
    float lineSpacing = 1;    ///< factor of the lines' height
    float letterSpacing = 0;  ///< pixels between letters
    TextAnchor anchor = TextAnchor::MiddleCenter;
    bool wraps = false;
    bool isRich = true;  ///< tags as <b> have an effect, see TextGenerator.h

    /// Returns the settings for an area of this size around 0, 0. A text that doesn't fit goes beyond it.
    TextSettings SettingsFor(Vector2 area) const;

    FIELDS(font, size, smallest, color, edge, edgeColor, isBold, isItalic, lineSpacing, letterSpacing, anchor, wraps, isRich)
};

}  // namespace engine
