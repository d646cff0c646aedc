// The convex outline of what is visible in a picture.
#pragma once

#include <vector>

#include "engine/system/Image.h"

namespace baker {

/// As shares of the picture from its lower left corner, clockwise. Never more than twelve corners, and nothing visible lies outside.
std::vector<engine::Vector2> OutlineOf(const engine::Image& picture);

}  // namespace baker
