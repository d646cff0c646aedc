// Where the characters of a text stand. Knows nothing of meshes: it answers with places, whoever draws makes quads of them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/text/Font.h"

namespace engine {

enum class TextAnchor { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight };
ENUM_NAMES(TextAnchor, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight)

struct TextStyle {
    AssetRef<Font> font;
    int size = 36;  ///< pixels
    Color color;
    float edge = 0;  ///< width of the outline as a share of the size
    Color edgeColor{0.09f, 0.09f, 0.29f, 1};
    bool isBold = false, isItalic = false;
    float lineSpacing = 1;
    float letterSpacing = 0;
    TextAnchor anchor = TextAnchor::MiddleCenter;
    bool wraps = false;
    bool isRich = true;  ///< <color=#RRGGBB>, <color=name>
    FIELDS(font, size, color, edge, edgeColor, isBold, isItalic, lineSpacing, letterSpacing, anchor, wraps, isRich)
};

struct PlacedCharacter {
    char32_t character;
    Vector2 pen;  ///< on the baseline; pixels from the lower left corner of the area
    float advance;
    Color color;
};

struct PlacedLine {
    size_t first;  ///< index into the characters
    float top, height, width;
};

struct TextLayout {
    std::vector<PlacedCharacter> characters;
    std::vector<PlacedLine> lines;
    Vector2 size;  ///< what the text takes

    /// In an area of this size; the size counts for anchoring, and its width for wrapping.
    static TextLayout Make(std::string_view text, const TextStyle& style, Vector2 area);
};

}  // namespace engine
