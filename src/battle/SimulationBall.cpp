#include "battle/SimulationBall.h"

#include "core/data/DataManager.h"

namespace Vantorel {

REGISTER_COMPONENT(SimulationBall)

void SimulationBall::Begin(engine::Vector2 position, engine::Vector2 velocity) {
    GetTransform().SetPosition(position);
    GetObject().Get<engine::Body>()->SetVelocity(velocity);
    reboundNum = simulationNum = 0;
    endSimulation = hitPortal_ = false;
}

void SimulationBall::OnRebound() {
    // Two contacts of one moment, in a corner or between two bricks, are one rebound.
    if (simulationNum == 0 && !hitPortal_) return;
    simulationNum = 0;
    hitPortal_ = false;
    if (++reboundNum >= DataManager::buffRT->reflactCnt) endSimulation = true;
}

void SimulationBall::OnSolidContact(const engine::Contact&) { OnRebound(); }

void SimulationBall::OnTriggerContact(const engine::Contact& contact) {
    int layer = contact.otherObject.LayerNumber();
    if (layer == static_cast<int>(engine::Layer::Interactable)) {
        OnRebound();
        hitPortal_ = true;
    } else if (layer == static_cast<int>(engine::Layer::Ground)) {
        endSimulation = true;
    }
}

}  // namespace Vantorel
