// How a text looks. Templates contain this record for texts in the world (`TextRenderer`) and for the engine's own widget (`CanvasText`).
#pragma once

#include "engine/text/TextGenerator.h"

namespace engine {

struct TextStyle {
    AssetRef<Font> font;
    int size = 36;  ///< font size in pixels
    int smallest = 0;  ///< if above 0, a text that doesn't fit into its area gets a smaller font size, down to this one
    Color color;
    float edge = 0;  ///< twice the visible width of the outline around each letter, as a fraction of the font size
    Color edgeColor{0.09f, 0.09f, 0.29f, 1};
    bool isBold = false, isItalic = false;
    float lineSpacing = 1;  ///< factor that the height of lines is multiplied by
    float letterSpacing = 0;  ///< additional space between letters in pixels
    TextAnchor anchor = TextAnchor::MiddleCenter;
    bool wraps = false;
    bool isRich = true;  ///< whether tags such as <b> have an effect; if not, they are shown as text

    /// Returns the settings with which `TextGenerator` lays out a text of this style, in an area of this size around 0, 0. A text that doesn't fit
    /// runs over the edges of the area.
    TextSettings SettingsFor(Vector2 area) const;

    FIELDS(font, size, smallest, color, edge, edgeColor, isBold, isItalic, lineSpacing, letterSpacing, anchor, wraps, isRich)
};

}  // namespace engine
