// Removes the tags from a text. What remains is a list of characters and placeholders (<quad>), each with the look that the tags give it.
#pragma once

#include <vector>

#include "engine/base/Characters.h"
#include "engine/text/TextGenerator.h"

namespace engine {

struct TextItem {
    static constexpr char32_t PLACEHOLDER = 0xFFFFFFFF;

    int unit;  ///< index in the text
    char32_t character;  ///< or `PLACEHOLDER`
    float size;       ///< as a multiple of the text's size
    float width = 0;  ///< of a placeholder, as a multiple of its height
    bool isBold, isItalic;
    bool hasOwnColor;
    Color::Bytes color;

    // Set by the layout, in pixels: the font size, and the place in the line.
    int pixels = 0;
    float x = 0, advance = 0;

    bool IsSpace() const { return IsWhiteSpace(character); }
};

struct TaggedText {
    /// An opening tag, as <b>: its units are placed where the next item stands.
    struct Opening {
        int first, end;
        size_t nextItem;
    };
    std::vector<TextItem> items;
    std::vector<Opening> openings;
    float endSize = 1;  ///< the size that a further character would have
};

/// `fontSize` is the size of the text: sizes in tags are divided by it.
TaggedText ReadTags(std::u16string_view text, const TextSettings& settings, float fontSize);

}  // namespace engine
