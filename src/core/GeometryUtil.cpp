#include "core/GeometryUtil.h"

#include "engine/base/Random.h"

namespace Vantorel {

using engine::Vector2;

static Vector2 OrUp(Vector2 dir) { return engine::IsNoDirection(dir) ? Vector2{0, 1} : dir; }

Vector2 GeometryUtil::RandomVelocity(float velocity, Vector2 dir, float offsetDegree) {
    return RotateDirection(OrUp(dir), engine::GameRandom().Range(-offsetDegree, offsetDegree)) * velocity;
}

Vector2 GeometryUtil::RandomStarVelocity(float velocity, Vector2 dir, int side) {
    constexpr float STAR_ANGLE = 75;
    int drawn = engine::GameRandom().Range(0, 2);  // also if `side` is given, so that later draws do not depend on it
    return RotateDirection(OrUp(dir), (side == -1 ? drawn : side) == 0 ? -STAR_ANGLE : STAR_ANGLE) * velocity;
}

}  // namespace Vantorel
