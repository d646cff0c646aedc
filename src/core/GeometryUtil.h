// Turned and random directions on the field, for balls and effects. Angles are in degrees; positive angles turn clockwise.
#pragma once

#include "engine/base/Math.h"

namespace Vantorel {

struct GeometryUtil {
    static engine::Vector2 RotateDirection(engine::Vector2 dir, float angle) { return engine::Rotated(dir, -angle); }
    /// Returns a random direction that differs from straight up by at most `offsetDegree`.
    static engine::Vector2 RandomDirection(float offsetDegree) { return RandomVelocity(1, {0, 1}, offsetDegree); }
    /// Returns a vector of the length `velocity` whose direction differs from `dir` by at most `offsetDegree`. If `dir` is zero, up is used.
    static engine::Vector2 RandomVelocity(float velocity, engine::Vector2 dir, float offsetDegree);
    /// Returns a vector of the length `velocity`, turned from `dir` by 75 degrees. `side`: 0 left, -1 random, any other right.
    static engine::Vector2 RandomStarVelocity(float velocity, engine::Vector2 dir, int side);
    static float AngleBetweenVectors(engine::Vector2 from, engine::Vector2 to) { return -engine::SignedAngle(from, to); }
};

}  // namespace Vantorel
