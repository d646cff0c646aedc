// Converts points to coordinates within a rectangle: (0, 0) is its lower left corner, (1, 1) the upper right one. Can also rotate the result around
// the rectangle's middle.
#pragma once

#include "engine/base/Math.h"

namespace Lumora {

struct Matrix2x3 {
    float m00 = 1, m01 = 0, m02 = 0, m10 = 0, m11 = 1, m12 = 0;

    /// Creates a matrix that maps a point of `rect` to its place in the unit square (0 to 1), and rotates that place counterclockwise around the
    /// middle. `cosine`, `sine`: of the rotation's angle. Width and height of `rect` must not be 0.
    Matrix2x3(const engine::Rect& rect, float cosine, float sine)
        : m00(cosine / rect.width), m01(-sine / rect.height), m10(sine / rect.width), m11(cosine / rect.height) {
        float x = -0.5f - rect.x / rect.width, y = -0.5f - rect.y / rect.height;
        m02 = x * cosine - y * sine + 0.5f;
        m12 = x * sine + y * cosine + 0.5f;
    }

    engine::Vector2 operator*(engine::Vector2 p) const { return {m00 * p.x + m01 * p.y + m02, m10 * p.x + m11 * p.y + m12}; }
};

}  // namespace Lumora
