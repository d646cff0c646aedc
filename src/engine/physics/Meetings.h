// Who met whom in a step: heard from the library while it runs, completed with what the library leaves out, and told to the
// components after it. Only the physics folder includes this.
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
    /// To be tested after the next step: it moved, appeared or was switched.
    void NoteMoved(Collider& collider);
    void Forget(Collider& collider);

    // --- During the step ---
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
    void BeginContact(b2Contact* contact) override;
    void PreSolve(b2Contact* contact, const b2Manifold*) override;

    // --- After it ---
    /// The library tests triggers only where a step ends; here are those that a dynamic body flew right through.
    void FindPassed(const Solid& solid);
    /// The library never tests two bodies of which none is dynamic; here are the triggers among them.
    void FindResting(const b2World& world);
    void Deliver();

private:
    struct Meeting {
        Collider* a;
        Collider* b;
        uint32_t activationA, activationB;
        bool isSolid;
        std::vector<Vector2> points;

        /// What died, was switched off or came anew from a pool since then gets no contact and causes none.
        bool IsOver() const;
    };

    Meeting& Add(Collider& a, Collider& b, bool isSolid);
    static void Tell(Collider& own, Collider& other, const Meeting& meeting);

    std::vector<Meeting> meetings_;
    std::vector<std::pair<Collider*, Collider*>> resting_;  ///< overlapping now, none of the two dynamic
    std::vector<Collider*> moved_;
};

}  // namespace engine
