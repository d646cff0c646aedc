// The convex outline of what is visible in a picture.
#pragma once

#include <vector>

#include "engine/system/Image.h"

namespace baker {

/// Returns the corners clockwise, as shares of the picture's size from its lower left corner. There are twelve at most, and nothing visible
/// lies outside.
std::vector<engine::Vector2> OutlineOf(const engine::Image& picture);

}  // namespace baker
