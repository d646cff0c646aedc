// Letters with a mark, as "É", for fonts that have the plain ones only: the letter comes from the font, its mark from another one. So all
// letters of a text look like one hand.
#pragma once

#include <ft2build.h>
#include FT_OUTLINE_H

#include <optional>

namespace engine {

struct MarkedLetter {
    char32_t letter;
    char32_t mark;  ///< one that combines: U+0301
};

/// No value for plain letters, and for those whose mark is more than a mark, as in "ø".
std::optional<MarkedLetter> TakeApart(char32_t character);

/// Sets the mark over the letter, whose dot makes room, or below it. `size` is that of the font, in the outlines' units.
void PutMark(FT_Library library, FT_Outline& letter, FT_Outline& mark, FT_Pos size);

}  // namespace engine
