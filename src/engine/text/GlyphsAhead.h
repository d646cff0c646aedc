// Glyphs before a text needs them. One that is new to the texture waits until the frames before it are drawn: up to 30 ms that a player
// feels, unless something covers the screen.
#pragma once

#include <string_view>

namespace engine {

/// Draws these characters in every look that texts have had so far: font, size and edge.
void DrawInAllLooks(std::u32string_view characters);

}  // namespace engine
