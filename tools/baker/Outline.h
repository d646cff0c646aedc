// Finds the convex outline of the visible pixels of a picture.
#pragma once

#include <vector>

#include "engine/system/Image.h"

namespace baker {

/// Returns a convex polygon of at most 12 corners that contains all visible pixels. The corners are clockwise, from 0, 0 (lower left corner of the
/// picture) to 1, 1.
std::vector<engine::Vector2> OutlineOf(const engine::Image& picture);

}  // namespace baker
