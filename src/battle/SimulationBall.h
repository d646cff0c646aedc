// The invisible ball that finds out where a shot would go, and how much it would be worth. It flies in the aiming line's own copy of
// the field.
#pragma once

#include <set>

#include "engine/physics/Body.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class BaseBrick;

/// On the copy of a brick: what it stands for.
struct BrickGhost : engine::Component {
    engine::Ref<BaseBrick> brick;
    engine::Vector2 seenAt;  ///< the brick's centre, to which the copy belongs
};

class SimulationBall : public engine::Component {
public:
    void Begin(engine::Vector2 position, engine::Vector2 velocity);
    engine::Vector2 Position() const { return GetTransform().Position().XY(); }
    engine::Vector2 Velocity() const { return GetObject().Get<engine::Body>()->Velocity(); }
    /// Before the contact that is being handled.
    engine::Vector2 PreVelocity() const { return preVelocity_; }
    /// Before each step.
    void CountStep() {
        ++simulationNum;
        preVelocity_ = Velocity();
    }

    int reboundNum = 0;
    int simulationNum = 0;       ///< steps since the last rebound
    bool endSimulation = false;  ///< on the ground, or after the last rebound to be shown

    int score = 0;            ///< of the bricks on the way, until one is met again
    int hitBrickNum = 0;      ///< contacts with bricks
    int hitNotProp = 0;       ///< different bricks that are no props; above 10 nothing scores any more
    bool hitAbility = false;  ///< a gate was among them: only the first one scores
    bool fall = false;        ///< it has reached the ground

    /// Suction has turned it: a bend, no rebound.
    void Bend() { simulationNum = 0; }
    /// No suction draws it back at once.
    bool HasJustPassed() const;

    void OnSolidContact(const engine::Contact& contact) override;
    void OnTriggerContact(const engine::Contact& contact) override;

private:
    void OnRebound();
    void AddScore(const engine::Contact& contact);

    engine::Vector2 preVelocity_;
    std::set<const BaseBrick*> hitBricks_;
    bool hitPortal_ = false;
};

}  // namespace Vantorel
