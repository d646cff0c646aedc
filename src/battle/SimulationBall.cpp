#include "battle/SimulationBall.h"

#include "core/Constants.h"
#include "core/data/DataManager.h"
#include "engine/scene/Time.h"
#include "levels/Portals.h"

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

bool SimulationBall::HasJustPassed() const {
    return hitPortal_ && static_cast<float>(simulationNum) * engine::Time::FIXED_STEP < Level1Const::PORTAL_CD_TIME;
}

/// In the moment in which it enters a portal it may also touch the wall behind.
void SimulationBall::OnSolidContact(const engine::Contact&) {
    if (simulationNum > 0) OnRebound();
}

void SimulationBall::OnTriggerContact(const engine::Contact& contact) {
    if (contact.otherObject.Get<PortalMouth>()) {
        OnRebound();
        hitPortal_ = true;
    } else if (contact.otherObject.LayerNumber() == static_cast<int>(engine::Layer::Ground)) {
        endSimulation = true;
    }
}

}  // namespace Vantorel
