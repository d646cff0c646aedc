// A body of the physics library (`b2Body`), and the position and rotation that it last exchanged with its object. Only the physics folder includes
// this.
#pragma once

#include <box2d/box2d.h>

#include <vector>

#include "engine/physics/Collider.h"
#include "engine/scene/Object.h"

namespace engine {

class Body;
class PhysicsWorld;

struct Solid {
    PhysicsWorld* world;
    Object* object;  ///< the object that has the `Body` component or, if `body` is null, the static colliders
    Body* body = nullptr;  ///< the object's `Body` component; null for static colliders, which have none
    b2Body* handle = nullptr;
    std::vector<Collider*> colliders;

    uint32_t seenVersion = 0;  ///< version of the object's transform when the physics last read or wrote it
    Vector3 position;  ///< the object's world position when the physics last read or wrote it
    float angle = 0;
    Vector2 before;  ///< world position before the last physics step, or to which code has moved the object since

    bool isShownBetween = false;
    Vector3 truePlace;  ///< the object's real local position, to be restored after it was drawn between two physics steps
};

inline Collider& ColliderOf(const b2Fixture& fixture) { return *reinterpret_cast<Collider*>(const_cast<b2Fixture&>(fixture).GetUserData().pointer); }
/// Returns the layer of the fixture's object. The fixture holds a copy, because the layer is needed for every two fixtures that come near each
/// other.
inline int LayerOf(const b2Fixture& fixture) { return fixture.GetFilterData().categoryBits; }
inline bool IsDynamic(const b2Fixture& fixture) { return fixture.GetBody()->GetType() == b2_dynamicBody; }

}  // namespace engine
