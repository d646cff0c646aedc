// Collects the contacts between colliders during a physics step, and reports them to the components after it. The physics library finds most
// contacts; those of triggers that it misses are found here. Only the physics folder includes this.
#pragma once

#include <box2d/b2_distance.h>
#include <box2d/box2d.h>

#include <utility>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Collider;
struct Solid;

class Meetings final : public b2ContactListener, public b2ContactFilter {
public:
    /// Remembers that a collider was moved, added or changed, so that `FindResting` looks after the next step for triggers that it touches.
    void NoteMoved(Collider& collider);
    /// Drops what `NoteMoved` and `FindResting` have stored about a collider. Call it before the collider leaves the physics world.
    void Forget(Collider& collider);

    // --- During the step ---
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
    void BeginContact(b2Contact* contact) override;
    void PreSolve(b2Contact* contact, const b2Manifold*) override;

    // --- After the step ---
    /// Finds the triggers that a dynamic body has passed right through during the step. The physics library misses them, since it tests triggers only
    /// at the position where a step ends.
    void FindPassed(const Solid& solid);
    /// Finds triggers that touch a collider while neither of the two belongs to a dynamic body. The physics library never tests such pairs.
    void FindResting(const b2World& world);
    /// Reports all collected contacts: calls `OnSolidContact` or `OnTriggerContact` on the components of both sides (order: see Contact.h).
    void Deliver();

private:
    struct Meeting {
        Collider* a;
        Collider* b;
        uint32_t activationA, activationB;
        bool isSolid;
        std::vector<Vector2> points;

        /// Returns whether one of the two colliders was destroyed, disabled, or reused from a pool since they touched. The contact is then not
        /// reported.
        bool IsOver() const;
    };

    Meeting& Add(Collider& a, Collider& b, bool isSolid);
    static void Tell(Collider& own, Collider& other, const Meeting& meeting);

    std::vector<Meeting> meetings_;
    std::vector<std::pair<Collider*, Collider*>> resting_;  ///< overlapping pairs of a trigger and another collider, neither on a dynamic body
    std::vector<Collider*> moved_;
};

}  // namespace engine
