// A 2D physics world of bodies and colliders. Each scene that has any of them owns one.
//
// The engine steps the world of the current scene. The world of a scene that was made at run time moves only when code calls `Step`. Both run the
// same code, so that the same field moves exactly alike in both, bit by bit.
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
    Collider* collider = nullptr;  ///< null: nothing is in the way
    Vector2 normal;                ///< of the side that the line meets
};

class PhysicsWorld {
public:
    PhysicsWorld();
    ~PhysicsWorld();

    /// Moves everything by one fixed step (`Time::FIXED_STEP`). Components get the contacts of this step before it returns.
    void Step();
    /// A cheaper step, for many in a row after a first `Step`: it ignores what game code has written to static colliders since then.
    void StepOn();

    /// Returns the first solid collider on a straight line, on any layer. Triggers don't count, nor does a collider in which the line begins.
    WayHit FirstOnWay(Vector2 from, Vector2 to);

    /// Called by the engine before it draws: moves smooth bodies (`Body::isSmooth`) to a place between their last two steps. `share`, from 0 to
    /// 1, is how much of the time until the next step has passed. `ShowTruePlaces` moves them back, so that game code reads true places.
    void ShowBetweenSteps(float share);
    void ShowTruePlaces();

private:
    friend class Body;
    friend class Collider;

    // --- Bodies and colliders in this world ---
    Solid& Add(Body& body);
    /// Returns the static solid of an object, which all its colliders without a body share. It's removed with the last of them.
    Solid& StaticSolidOf(Object& object);
    Solid& AddSolid(Object& object, Body* body);
    void Remove(Solid& solid);
    /// Moves a collider to the solid that it belongs to: that of the nearest body, or its object's static one. If inactive, it leaves the
    /// world.
    static void UpdateSolidOf(Collider& collider);
    void Attach(Collider& collider, Solid& solid);
    void Detach(Collider& collider);

    // --- Passing on to the library what game code has written, before each step and query ---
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
