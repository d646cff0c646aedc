// Directions in the field's plane, as balls and effects scatter them. Angles are degrees; positive turns clockwise.
#pragma once

#include "engine/base/Math.h"

namespace Vantorel {

struct GeometryUtil {
    static engine::Vector2 RotateDirection(engine::Vector2 dir, float angle) { return engine::Rotated(dir, -angle); }
    /// Up, turned by at most so much to either side.
    static engine::Vector2 RandomDirection(float offsetDegree) { return RandomVelocity(1, {0, 1}, offsetDegree); }
    /// No direction means up.
    static engine::Vector2 RandomVelocity(float velocity, engine::Vector2 dir, float offsetDegree);
    /// Turned by 75 degrees: to the left for side 0, to the right for others, at random for -1.
    static engine::Vector2 RandomStarVelocity(float velocity, engine::Vector2 dir, int side);
    static float AngleBetweenVectors(engine::Vector2 from, engine::Vector2 to) { return -engine::SignedAngle(from, to); }
};

}  // namespace Vantorel
