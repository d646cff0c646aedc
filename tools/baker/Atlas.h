// Turns the drawings below content/art into sprites on atlas pages.
//
// Each SVG file becomes a sprite with the name of its path, such as "ui/bubble". The root element of the SVG file can have these attributes:
//
//     viewBox                                needed; the point 0, 0 becomes the sprite's pivot
//     width, height                          size of the sprite in pixels; without them, the size of the view box
//     data-border="left bottom right top"    makes the sprite a nine-slice with these borders, in units of the view box
//     data-outline="true"                    also stores a polygon around the visible part
//
// A `UImage` with `useSpriteMesh` draws only what is inside this polygon. That is worth it for sprites with large transparent corners that are drawn
// in great numbers.
//
// content/art/groups.json says how many pixels of each folder's sprites are one unit of the world. It also names the folders whose sprites share an
// atlas page with the glyphs of texts, unless they are large.
#pragma once

#include <filesystem>

namespace baker {

class Cache;

/// Turns all drawings below the folder `art` into atlas pages in the folder `out`. Drawings that haven't changed aren't rendered again, but taken
/// from the cache. If a drawing is broken, empty or too large, throws an error that names its file.
void BakeAtlas(const std::filesystem::path& art, const std::filesystem::path& out, Cache& cache);

}  // namespace baker
