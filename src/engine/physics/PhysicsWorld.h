// A 2D world of bodies and colliders. Each scene that has any owns one.
//
// The current scene's world steps with the frame; that of a scene made at run time only by hand. Both are built and stepped by
// the same code, so the same field moves alike in both, bit by bit.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/physics/Contact.h"

class b2World;

namespace engine {

class Body;
class Collider;
class Meetings;
class Object;
struct Solid;

struct WayHit {
    Collider* collider = nullptr;  ///< null: the way is free
    Vector2 normal;                ///< of the side that was met
};

class PhysicsWorld {
public:
    PhysicsWorld();
    ~PhysicsWorld();

    /// Exactly one fixed step; its contacts are delivered before this returns.
    void Step();
    /// A further one, for many in a row: what game code has written to static colliders since waits for the next `Step`.
    void StepOn();

    /// The solid collider that a straight way meets first, on any layer. One that it begins in does not count.
    WayHit FirstOnWay(Vector2 from, Vector2 to);

    /// Between the last two steps stands what is drawn; game code always reads the true place. `share` is how far time has
    /// gone into the next step.
    void ShowBetweenSteps(float share);
    void ShowTruePlaces();

private:
    friend class Body;
    friend class Collider;

    // --- Who takes part ---
    Solid& Add(Body& body);
    /// An object's own static solid, shared by its colliders; it goes with the last of them.
    Solid& StaticSolidOf(Object& object);
    Solid& AddSolid(Object& object, Body* body);
    void Remove(Solid& solid);
    /// Brings a collider to where it belongs now: to the nearest body, to its object's static solid, or out.
    static void Settle(Collider& collider);
    void Attach(Collider& collider, Solid& solid);
    void Detach(Collider& collider);

    // --- What game code wrote reaches the library before each step and query ---
    void TakeWrites(Solid& solid);
    void TakeWrites(Collider& collider);
    template <class S>
    void Shape(Collider& collider, const S& shape);
    static void TakeKind(Solid& solid);
    void TakePlace(Solid& solid);

    void Move();
    void WriteBack(Solid& solid);

    std::unique_ptr<Meetings> meetings_;
    std::unique_ptr<b2World> world_;
    std::vector<std::unique_ptr<Solid>> solids_;
};

}  // namespace engine
