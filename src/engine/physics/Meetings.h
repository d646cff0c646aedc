// Collects the contacts of a physics step, and reports them to the components after it. Most are reported by the physics library during the step;
// those of triggers that it misses are found here. Only the physics folder includes this.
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
    /// To be called when a collider was moved, added or changed: `FindResting` then tests it after the next step.
    void NoteMoved(Collider& collider);
    /// To be called before a collider leaves the world.
    void Forget(Collider& collider);

    // --- During the step ---
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
    void BeginContact(b2Contact* contact) override;
    void PreSolve(b2Contact* contact, const b2Manifold*) override;

    // --- After the step ---
    /// Finds the triggers that a dynamic body has passed right through: the library tests triggers only where the step ends.
    void FindPassed(const Solid& solid);
    /// Finds triggers that touch a collider while neither of the two is dynamic: the library never tests such pairs.
    void FindResting(const b2World& world);
    /// Calls the contact callbacks of all components concerned.
    void Deliver();

private:
    struct Meeting {
        Collider* a;
        Collider* b;
        uint32_t activationA, activationB;
        bool isSolid;
        std::vector<Vector2> points;

        /// Returns whether one of the two was destroyed, disabled, or reused from a pool since they met: then nobody is told of it.
        bool IsOver() const;
    };

    Meeting& Add(Collider& a, Collider& b, bool isSolid);
    static void Tell(Collider& own, Collider& other, const Meeting& meeting);

    std::vector<Meeting> meetings_;
    std::vector<std::pair<Collider*, Collider*>> resting_;  ///< pairs that overlap, neither of them dynamic
    std::vector<Collider*> moved_;
};

}  // namespace engine
