// Turns the drawings below content/art into sprites on atlas pages.
//
// Each SVG file becomes a sprite with the name of its path. The drawing's root element tells the rest:
//
//     viewBox                                its point 0, 0 becomes the pivot
//     width, height                          size of the picture in pixels; without them, that of the view box
//     data-border="left bottom right top"    makes it a nine-slice; in units of the view box
//     data-outline="true"                    also stores the outline of what is visible
//
// Outlines are for pictures with large empty corners that are drawn in great numbers.
//
// content/art/groups.json gives the pixels per unit of each folder, and names the folders whose sprites share a page with the glyphs of texts.
#pragma once

#include <filesystem>

namespace baker {

class Cache;

/// Throws a std::runtime_error that names the drawing. Drawings that haven't changed come from the cache.
void BakeAtlas(const std::filesystem::path& art, const std::filesystem::path& out, Cache& cache);

}  // namespace baker
