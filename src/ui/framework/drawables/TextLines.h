// For effects that move letters along their lines.
#pragma once

#include <span>
#include <vector>

#include "ui/framework/drawables/UText.h"

namespace Lumora {

/// The letters of each line or column; those without any are left out.
inline std::vector<std::span<UText::FLetter>> LinesOf(UText& text) {
    std::vector<std::span<UText::FLetter>> lines;
    auto& letters = text.Letters();
    for (size_t first = 0, end = 0; first < letters.size(); first = end) {
        while (end < letters.size() && letters[end].line == letters[first].line) ++end;
        lines.emplace_back(&letters[first], end - first);
    }
    return lines;
}

/// 0, 0.5 or 1: which end of a line its anchor holds.
inline float AnchorShare(const UText& text) { return UText::GetTextAnchorPivot(text.Alignment()).x; }

}  // namespace Lumora
