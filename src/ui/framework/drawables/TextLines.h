// Helpers for effects that move the letters of a text along its lines.
#pragma once

#include <span>
#include <vector>

#include "ui/framework/drawables/UText.h"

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

/// Returns which point of a line stays where it is when an effect makes the line longer: 0 is its beginning, 0.5 its middle, 1 its end.
inline float AnchorShare(const UText& text) { return UText::GetTextAnchorPivot(text.Alignment()).x; }

}  // namespace Lumora
