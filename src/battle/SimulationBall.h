// The invisible ball that finds out where a shot would go and how much it would be worth. It flies in the copy of the field that `SightingLine`
// makes.
#pragma once

#include <set>

#include "engine/physics/Body.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class BaseBrick;

/// Links the copy of a brick to the brick itself.
struct BrickGhost : engine::Component {
    engine::Ref<BaseBrick> brick;
    engine::Vector2 seenAt;  ///< the brick's centre when the copy was last moved
};

class SimulationBall : public engine::Component {
public:
    void Begin(engine::Vector2 position, engine::Vector2 velocity);
    engine::Vector2 Position() const { return GetTransform().Position().XY(); }
    engine::Vector2 Velocity() const { return GetObject().Get<engine::Body>()->Velocity(); }
    /// The velocity before the contact that is being handled.
    engine::Vector2 PreVelocity() const { return preVelocity_; }
    /// Called before each physics step.
    void BeginStep() {
        ++simulationNum;
        preVelocity_ = Velocity();
    }

    int reboundNum = 0;
    int simulationNum = 0;       ///< steps since the last rebound
    bool endSimulation = false;  ///< it has reached the ground, or made the last rebound to be shown

    int score = 0;            ///< sum over the bricks that it has hit; no more is added once it hits one of them again
    int hitBrickNum = 0;      ///< contacts with bricks
    int hitNotProp = 0;       ///< different bricks that are no props; above 10 nothing adds to the score any more
    bool hitAbility = false;  ///< it has passed a gate: only the first gate scores
    bool fall = false;        ///< it has reached the ground

    /// Called when suction has turned the ball: the line gets a bend, which is no rebound.
    void Bend() { simulationNum = 0; }
    /// Whether it has just left a portal, whose suction must not draw it back at once.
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
