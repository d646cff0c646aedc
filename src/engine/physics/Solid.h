// One body of the physics library, and what the game last saw of it. Only the physics folder includes this.
#pragma once

#include <vector>

#include "engine/base/Math.h"

class b2Body;

namespace engine {

class Body;
class Collider;
class Object;
class PhysicsWorld;

struct Solid {
    PhysicsWorld* world;
    Object* object;         ///< whose place it has
    Body* body = nullptr;   ///< null: colliders alone, static
    b2Body* handle = nullptr;
    std::vector<Collider*> colliders;

    uint32_t seenVersion = 0;
    Vector3 position;  ///< of the object, as written or read last
    float angle = 0;
    Vector2 before;  ///< where it stood one step ago, for drawing
    bool isShownBetween = false;
};

}  // namespace engine
