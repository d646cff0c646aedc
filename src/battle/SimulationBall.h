// An invisible ball that simulates a shot, to find its path and its score. It flies in the copy of the field that `SightingLine` makes.
#pragma once

#include <set>

#include "engine/physics/Body.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class BaseBrick;

/// Sits on a brick's copy in the simulated field, and links it to the real brick.
struct BrickGhost : engine::Component {
    engine::Ref<BaseBrick> brick;
    engine::Vector2 seenAt;  ///< last known centre of the real brick; if the brick has moved, its copy is moved, too
};

class SimulationBall : public engine::Component {
public:
    void Begin(engine::Vector2 position, engine::Vector2 velocity);
    engine::Vector2 Position() const { return GetTransform().Position().XY(); }
    engine::Vector2 Velocity() const { return GetObject().Get<engine::Body>()->Velocity(); }
    /// Returns the ball's velocity at the start of the physics step, before the contact that is being handled.
    engine::Vector2 PreVelocity() const { return preVelocity_; }
    void BeginStep() {
        ++simulationNum;
        preVelocity_ = Velocity();
    }

    int reboundNum = 0;
    int simulationNum = 0;  ///< number of physics steps since the ball last rebounded, entered a portal, or was turned by the suction of a portal
    bool endSimulation = false;  ///< true when the ball has reached the ground or made the last rebound that the aiming line shows

    int score = 0;            ///< points for the bricks hit so far: up to 4 for each, depending on its type
    int hitBrickNum = 0;      ///< not used: number of rebounds from bricks
    /// Number of bricks hit, without props. Above 10, the ball gets no more points. A second hit on the same brick adds 100, to end the scoring
    /// immediately.
    int hitNotProp = 0;
    bool hitAbility = false;  ///< the ball has passed a gate (`AddAbilityBrick`); further gates don't add to `score`
    bool fall = false;        ///< the ball has reached the ground

    /// Called when the suction of a portal has turned the ball: lets a new straight part of the aiming line begin there. Doesn't count as a rebound.
    void Bend() { simulationNum = 0; }
    /// Returns whether the ball has just left a portal, whose suction must then not draw it back.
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
