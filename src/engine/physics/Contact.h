// What a component gets in `OnSolidContact` and `OnTriggerContact`. These are called once when two colliders begin to touch, and not again until
// the two have parted.
//
// The calls come after the physics step. So a callback may destroy, create or move anything, and bodies already have their velocity after the
// rebound. First the components on the collider's own object are called, then those on its body's object. If one of the two colliders is dynamic
// and the other isn't, the side of the dynamic one comes first.
#pragma once

#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Collider;
class Object;

struct Contact {
    Collider& own;
    Collider& other;
    Object& otherObject;  ///< the object that has the collider `other`, for example to check its layer or tag
    const std::vector<Vector2>& points;  ///< where the two colliders touch, in world space; empty if one of them is a trigger
};

}  // namespace engine
