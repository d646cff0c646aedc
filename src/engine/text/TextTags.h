// Removes the tags from a text. What remains is a list of characters and placeholders (<quad>), each with the look that the tags give it.
#pragma once

#include <vector>

#include "engine/base/Characters.h"
#include "engine/text/TextGenerator.h"

namespace engine {

struct TextItem {
    static constexpr char32_t PLACEHOLDER = 0xFFFFFFFF;

    int unit;  ///< index of the character's first UTF-16 unit in the text
    char32_t character;  ///< the Unicode character; `PLACEHOLDER` for a <quad> tag
    float size;  ///< font size, as a multiple of the text's own
    float width = 0;  ///< for a placeholder: its width, as a multiple of its height
    bool isBold, isItalic;
    bool hasOwnColor;
    Color::Bytes color;

    int pixels = 0;  ///< font size in pixels; set when the text is laid out
    float x = 0, advance = 0;  ///< the character's position in its line and its width, in pixels; set when the text is laid out

    bool IsSpace() const { return IsWhiteSpace(character); }
};

struct TaggedText {
    /// The place of an opening tag, such as <b>: it begins at the index `first` of the text and ends before the index `end`. A caret inside the tag
    /// is shown at the next character, `items[nextItem]`.
    struct Opening {
        int first, end;
        size_t nextItem;
    };
    std::vector<TextItem> items;
    std::vector<Opening> openings;
    float endSize = 1;  ///< font size at the text's end, as a multiple of the text's own; gives an empty last line its height
};

/// Removes the tags from a text, and returns the remaining characters, each with the look that the tags give it. `fontSize` is the text's own font
/// size: sizes in tags become multiples of it. If `settings.isRich` is false, tags are kept as text.
TaggedText ReadTags(std::u16string_view text, const TextSettings& settings, float fontSize);

}  // namespace engine
