// A 2D world of bodies and colliders. Each scene that has any owns one.
//
// The current scene's world steps with the frame; that of a scene made at run time only by hand. Both are built and stepped by
// the same code, so the same field moves alike in both, bit by bit.
//
// Contacts are recorded during the step and delivered after it, so that a callback may destroy, pool, copy or launch anything.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Math.h"

class b2World;

namespace engine {

class Body;
class Collider;
class Object;
struct Solid;

/// What `Component::OnSolidContact` and `OnTriggerContact` are told: once when two colliders meet, until they part.
struct Contact {
    Collider& own;
    Collider& other;
    Object& otherObject;  ///< the other collider's own object: its layer and tag
    const std::vector<Vector2>& points;  ///< in the world; empty for triggers
};

class PhysicsWorld {
public:
    PhysicsWorld();
    ~PhysicsWorld();

    /// Exactly one fixed step; its contacts are delivered before this returns.
    void Step();

    /// Between the last two steps stands what is drawn; game code always reads the true place. `share` is how far time has
    /// gone into the next step.
    void ShowBetweenSteps(float share);
    void ShowTruePlaces();

private:
    friend class Body;
    friend class Collider;
    class Listener;

    struct Meeting {
        Collider* a;
        Collider* b;
        int32_t idA, idB;
        bool isSolid;
        std::vector<Vector2> points;
    };

    Solid& SolidOf(Collider& collider);
    Solid& SolidOf(Body& body);
    void Attach(Collider& collider);
    void Detach(Collider& collider);
    void Remove(Solid& solid);
    /// Brings what game code wrote into the library's bodies.
    void TakeWrites(Solid& solid);
    void TakeWrites(Collider& collider);
    void WriteBack(Solid& solid);
    void MeetResting();
    bool Overlap(const Collider& a, const Collider& b) const;
    void Deliver();
    void Tell(Collider& own, Collider& other, const Meeting& meeting);

    std::unique_ptr<Listener> listener_;
    std::unique_ptr<b2World> world_;
    std::vector<std::unique_ptr<Solid>> solids_;
    std::vector<Meeting> meetings_;
    std::vector<std::pair<Collider*, Collider*>> resting_;  ///< overlapping pairs of which neither is dynamic
    std::vector<Collider*> moved_;                          ///< to be tested against those
};

/// Whether two layers touch, by content/physics/collisions.json.
bool LayersMeet(int a, int b);
void ForgetCollisionMatrix();

}  // namespace engine
