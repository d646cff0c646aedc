// One body of the physics library, and what the game last saw of it. Only the physics folder includes this.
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
    Object* object;         ///< whose place it has
    Body* body = nullptr;   ///< null: colliders alone, static
    b2Body* handle = nullptr;
    std::vector<Collider*> colliders;

    uint32_t seenVersion = 0;  ///< of the object's transform
    Vector3 position;          ///< of the object, as written or read last
    float angle = 0;
    Vector2 before;  ///< where it stood one step ago

    bool isShownBetween = false;
    Vector3 truePlace;  ///< the object's local position, while it is shown between two steps
};

inline Collider& ColliderOf(const b2Fixture& fixture) { return *reinterpret_cast<Collider*>(const_cast<b2Fixture&>(fixture).GetUserData().pointer); }
/// Kept in the fixture itself: the library asks for every two that come near each other.
inline int LayerOf(const b2Fixture& fixture) { return fixture.GetFilterData().categoryBits; }
inline bool IsDynamic(const b2Fixture& fixture) { return fixture.GetBody()->GetType() == b2_dynamicBody; }

}  // namespace engine
