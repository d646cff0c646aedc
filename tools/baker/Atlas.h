// Turns the drawings below content/art into sprites on atlas pages.
//
// Each SVG becomes the sprite of its path. Its picture has the size of the `width` and `height` attributes, else of the view box;
// the view box's origin is the pivot; `data-border="left bottom right top"` (view box units) makes it a nine-slice.
// `data-outline="true"` adds the outline of what is visible, for pictures with large empty corners that are drawn in great numbers.
// content/art/groups.json gives the pixels per unit of a folder, and the folders that share a page with the glyphs of texts.
#pragma once

#include <filesystem>

namespace baker {

class Cache;

/// Throws std::runtime_error that names the drawing. Only changed drawings cost time.
void BakeAtlas(const std::filesystem::path& art, const std::filesystem::path& out, Cache& cache);

}  // namespace baker
