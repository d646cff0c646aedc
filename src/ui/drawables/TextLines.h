// Helpers for effects that move the letters of a text along its lines.
#pragma once

#include <span>
#include <vector>

#include "ui/drawables/UText.h"

namespace Lumora {

/// Returns the letters of a text, one span for each line or column. Empty lines are left out. The spans are valid until the text is rebuilt.
inline std::vector<std::span<UText::FLetter>> LinesOf(UText& text) {
    std::vector<std::span<UText::FLetter>> lines;
    auto& letters = text.Letters();
    for (size_t first = 0, end = 0; first < letters.size(); first = end) {
        while (end < letters.size() && letters[end].line == letters[first].line) ++end;
        lines.emplace_back(&letters[first], end - first);
    }
    return lines;
}

/// Returns the place of each letter among the characters of its line. The first letter has place 0. Spaces count, though they aren't letters.
inline std::vector<float> PlacesOf(UText& text, std::span<const UText::FLetter> line) {
    const auto& characters = text.CachedTextGenerator().Characters();
    std::vector<float> places;
    float place = 0;
    auto unit = static_cast<size_t>(line.front().unit);
    for (const UText::FLetter& letter : line) {
        for (; unit < static_cast<size_t>(letter.unit); ++unit)
            if (characters[unit].advance > 0) ++place;
        places.push_back(place);
    }
    return places;
}

/// Returns which point of a line stays where it is when an effect makes the line longer: 0 is its beginning, 0.5 its middle, 1 its end.
inline float AnchorShare(const UText& text) { return UText::GetTextAnchorPivot(text.Alignment()).x; }

}  // namespace Lumora
