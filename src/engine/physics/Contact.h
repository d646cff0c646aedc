// What `Component::OnSolidContact` and `OnTriggerContact` are told: once when two colliders meet, until they part.
//
// Contacts come after the physics step, so a callback may destroy, pool, copy, launch or move anything, and finds bodies with
// their velocity after the rebound. Told are the components on the collider's own object, then those on its body's object; of two
// sides the dynamic one first.
#pragma once

#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Collider;
class Object;

struct Contact {
    Collider& own;
    Collider& other;
    Object& otherObject;                 ///< the other collider's own object: its layer and tag
    const std::vector<Vector2>& points;  ///< in the world; empty for triggers
};

}  // namespace engine
