// Draws glyphs before a text needs them. A new glyph can't be written into the texture until the frames before are drawn, which takes up to 30 ms.
// The player doesn't notice that pause if it comes while something covers the screen.
#pragma once

#include <string_view>

namespace engine {

/// Draws these characters into the glyph texture, in every combination of font, size and outline width that the texture already has glyphs for.
void DrawInAllLooks(std::u32string_view characters);

}  // namespace engine
