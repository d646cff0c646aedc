// A 2D physics world of bodies and colliders. The current scene shares one with the objects that survive scene changes. Each scene from `MakeScene`
// has a world of its own.
//
// The engine steps the world of the current scene. The world of a scene from `MakeScene` moves only when code calls `Step` or `StepOn`. The same
// bodies move exactly alike in both.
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
    Collider* collider = nullptr;  ///< the first collider on the line that isn't a trigger; null if there is none
    Vector2 normal;  ///< outward normal (a unit vector) of the collider's edge where the line hits it
};

class PhysicsWorld {
public:
    PhysicsWorld();
    ~PhysicsWorld();

    /// Advances the physics by one fixed step (`Time::FIXED_STEP`). Components get the contacts of this step before the function returns.
    void Step();
    /// Advances the physics by one fixed step, like `Step`, but faster, for many steps in a row. It ignores changes that game code has made to static
    /// colliders since the last `Step`.
    void StepOn();

    /// Returns the first collider on the straight line between two points, whatever its layer. Ignores triggers, and a collider in which the line
    /// begins.
    WayHit FirstOnWay(Vector2 from, Vector2 to);

    /// Called by the engine before it draws: moves smooth bodies (`Body::isSmooth`) to a position between their last two steps. `share`, from 0 to 1,
    /// is how much of the time until the next step has passed. `ShowTruePlaces` moves them back, so that game code reads the true positions.
    void ShowBetweenSteps(float share);
    void ShowTruePlaces();

private:
    friend class Body;
    friend class Collider;

    // --- Bodies and colliders in this world ---
    Solid& Add(Body& body);
    /// Returns the static physics body that all colliders of an object share if no `Body` component moves them. It's created when first needed,
    /// and removed with the last of these colliders.
    Solid& StaticSolidOf(Object& object);
    Solid& AddSolid(Object& object, Body* body);
    void Remove(Solid& solid);
    /// Attaches a collider to the nearest active `Body` on its object or an ancestor. If there is none, the collider becomes static. An inactive
    /// collider is removed from the physics world.
    static void UpdateSolidOf(Collider& collider);
    void Attach(Collider& collider, Solid& solid);
    void Detach(Collider& collider);

    // --- Before each step and query: passing to the physics library what game code has changed ---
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
