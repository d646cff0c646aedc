// Decides which colliders can touch each other, collects their contacts during a physics step, and reports them to the components after it. The
// physics library finds most contacts. It misses some contacts with triggers, which are found here. Only the physics folder includes this.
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
    /// Marks a collider that was moved, added or changed. After the next step, the marked colliders are tested for contacts that the physics library
    /// misses (`FindResting`).
    void NoteMoved(Collider& collider);
    /// Forgets that a collider was moved, and which colliders it overlaps. Call this before the collider leaves the physics world.
    void Forget(Collider& collider);

    // --- During the step ---
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
    void BeginContact(b2Contact* contact) override;
    void PreSolve(b2Contact* contact, const b2Manifold*) override;

    // --- After the step ---
    /// Adds contacts for the triggers that a dynamic body has passed right through during the step. The physics library misses these triggers, since
    /// it tests only the position where a step ends.
    void FindPassed(const Solid& solid);
    /// Adds contacts for triggers that have begun to touch another collider, if neither of the two belongs to a dynamic body. The physics library
    /// never tests such pairs.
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
    /// Pairs whose overlap was already reported and still lasts: a trigger and another collider, neither on a dynamic body.
    std::vector<std::pair<Collider*, Collider*>> resting_;
    std::vector<Collider*> moved_;
};

}  // namespace engine
