// A body of the physics library, and the position and rotation that it last exchanged with its object. Only the physics folder includes this.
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
    Object* object;         ///< the object whose position and rotation it has
    Body* body = nullptr;   ///< null: static, for colliders that have no body
    b2Body* handle = nullptr;
    std::vector<Collider*> colliders;

    uint32_t seenVersion = 0;  ///< of the object's transform
    Vector3 position;          ///< of the object, when it was last read or written here
    float angle = 0;
    Vector2 before;  ///< the position one step ago

    bool isShownBetween = false;
    Vector3 truePlace;  ///< the object's local position, while it is shown between two steps
};

inline Collider& ColliderOf(const b2Fixture& fixture) { return *reinterpret_cast<Collider*>(const_cast<b2Fixture&>(fixture).GetUserData().pointer); }
/// The layer is stored in the fixture, since it's needed for every two fixtures that come near each other.
inline int LayerOf(const b2Fixture& fixture) { return fixture.GetFilterData().categoryBits; }
inline bool IsDynamic(const b2Fixture& fixture) { return fixture.GetBody()->GetType() == b2_dynamicBody; }

}  // namespace engine
