// Letters with an accent or another mark, such as "É", for fonts that have only the plain letters. The letter is taken from the font and only its
// mark from a fallback font, so that all letters of a text look alike.
#pragma once

#include <ft2build.h>
#include FT_OUTLINE_H

#include <optional>

namespace engine {

struct MarkedLetter {
    char32_t letter;
    char32_t mark;  ///< the accent as a combining character, such as U+0301
};

/// Splits an accented letter, such as "É", into the plain letter and its mark. Returns nothing for plain letters, and for those that can't be
/// split, such as "ø".
std::optional<MarkedLetter> TakeApart(char32_t character);

/// Adds a mark, such as an accent, to the outline of a letter. A mark above "i" or "j" replaces the dot. `size` is the font size in the outlines'
/// units.
void PutMark(FT_Library library, FT_Outline& letter, FT_Outline& mark, FT_Pos size);

}  // namespace engine
