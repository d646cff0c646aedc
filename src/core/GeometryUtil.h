// Rotated and random directions for balls and effects. Angles are in degrees; positive angles turn clockwise.
#pragma once

#include "engine/base/Math.h"

namespace Vantorel {

struct GeometryUtil {
    static engine::Vector2 RotateDirection(engine::Vector2 dir, float angle) { return engine::Rotated(dir, -angle); }
    /// Returns a random unit vector that points at most `offsetDegree` degrees away from straight up.
    static engine::Vector2 RandomDirection(float offsetDegree) { return RandomVelocity(1, {0, 1}, offsetDegree); }
    /// Returns `dir` multiplied by `velocity` and turned by a random angle of at most `offsetDegree` degrees. If `dir` is zero, up is used.
    static engine::Vector2 RandomVelocity(float velocity, engine::Vector2 dir, float offsetDegree);
    /// Returns `dir` multiplied by `velocity` and turned by 75 degrees. If `dir` is zero, up is used. `side`: 0 for left, -1 for random, any other
    /// value for right.
    static engine::Vector2 RandomStarVelocity(float velocity, engine::Vector2 dir, int side);
    static float AngleBetweenVectors(engine::Vector2 from, engine::Vector2 to) { return -engine::SignedAngle(from, to); }
};

}  // namespace Vantorel
