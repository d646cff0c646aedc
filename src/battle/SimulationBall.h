// The invisible ball that finds out where a shot would go. It flies in the aiming line's own copy of the field.
#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class SimulationBall : public engine::Component {
public:
    void Begin(engine::Vector2 position, engine::Vector2 velocity);
    engine::Vector2 Position() const { return GetTransform().Position().XY(); }
    engine::Vector2 Velocity() const { return GetObject().Get<engine::Body>()->Velocity(); }

    int reboundNum = 0;
    int simulationNum = 0;       ///< steps since the last rebound
    bool endSimulation = false;  ///< on the ground, or after the last rebound to be shown

    /// Suction has turned it: a bend, no rebound.
    void Bend() { simulationNum = 0; }
    /// No suction draws it back at once.
    bool HasJustPassed() const;

    void OnSolidContact(const engine::Contact& contact) override;
    void OnTriggerContact(const engine::Contact& contact) override;

private:
    void OnRebound();
    bool hitPortal_ = false;
};

}  // namespace Vantorel
