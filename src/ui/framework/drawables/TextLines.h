// Helpers for effects that move the letters of a text along its lines.
#pragma once

#include <span>
#include <vector>

#include "ui/framework/drawables/UText.h"

namespace Lumora {

/// Returns the letters of a text, grouped by line or column. Lines without letters are left out.
inline std::vector<std::span<UText::FLetter>> LinesOf(UText& text) {
    std::vector<std::span<UText::FLetter>> lines;
    auto& letters = text.Letters();
    for (size_t first = 0, end = 0; first < letters.size(); first = end) {
        while (end < letters.size() && letters[end].line == letters[first].line) ++end;
        lines.emplace_back(&letters[first], end - first);
    }
    return lines;
}

/// Which letter of a line keeps its place when the line grows: 0 for the first, 0.5 for the middle, 1 for the last.
inline float AnchorShare(const UText& text) { return UText::GetTextAnchorPivot(text.Alignment()).x; }

}  // namespace Lumora
