// Takes the tags out of a text: what is left are characters and placeholders, each with the looks that it has from them.
#pragma once

#include <vector>

#include "engine/base/Characters.h"
#include "engine/text/TextGenerator.h"

namespace engine {

struct TextItem {
    static constexpr char32_t PLACEHOLDER = 0xFFFFFFFF;

    int unit;
    char32_t character;
    float size;       ///< as a multiple of the text's
    float width = 0;  ///< of a placeholder, as a multiple of its height
    bool isBold, isItalic;
    bool hasOwnColor;
    Color::Bytes color;

    // Given by the layout, in pixels.
    int pixels = 0;
    float x = 0, advance = 0;

    bool IsSpace() const { return IsWhiteSpace(character); }
};

struct TaggedText {
    /// The units of a tag that opens something; they stand where the next item stands.
    struct Opening {
        int first, end;
        size_t nextItem;
    };
    std::vector<TextItem> items;
    std::vector<Opening> openings;
    float endSize = 1;  ///< what a further character would have
};

/// Sizes in tags are numbers of which `fontSize` go into one.
TaggedText ReadTags(std::u16string_view text, const TextSettings& settings, float fontSize);

}  // namespace engine
