#include "battle/SimulationBall.h"

#include <map>

#include "battle/bricks/BaseBrick.h"
#include "battle/levels/Portals.h"
#include "core/Constants.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalGroup.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(SimulationBall)

/// How much a hit on a brick adds to the score; 1 for all other kinds.
static const std::map<BrickType, int> WORTH = {
    {BrickType::AddBallBrick, 2}, {BrickType::SurpriseBrick, 2},  {BrickType::StarBrick, 3},  {BrickType::AddAbilityBrick, 3},
    {BrickType::ClockBrick, 4},   {BrickType::ClockBossBrick, 4}, {BrickType::PowerBrick, 4}, {BrickType::CircuitBoardBossBrick, 4},
    {BrickType::ValveBrick, 4},   {BrickType::VictoryBrick, 4},
};

void SimulationBall::Begin(engine::Vector2 position, engine::Vector2 velocity) {
    GetTransform().SetPosition(position);
    GetObject().Get<engine::Body>()->SetVelocity(velocity);
    reboundNum = simulationNum = score = hitBrickNum = hitNotProp = 0;
    endSimulation = hitPortal_ = hitAbility = fall = false;
    hitBricks_.clear();
}

void SimulationBall::OnRebound() {
    // Two contacts at the same moment, in a corner or between two bricks, are one rebound.
    if (simulationNum == 0 && !hitPortal_) return;
    simulationNum = 0;
    hitPortal_ = false;
    if (++reboundNum >= DataManager::buffRT->reflactCnt) endSimulation = true;
}

bool SimulationBall::HasJustPassed() const {
    return hitPortal_ && static_cast<float>(simulationNum) * engine::Time::FIXED_STEP < Level1Const::PORTAL_CD_TIME;
}

/// A ball that enters a portal may touch the wall behind it in the same step: that is no second rebound.
void SimulationBall::OnSolidContact(const engine::Contact& contact) {
    if (simulationNum > 0) OnRebound();
    if (contact.otherObject.LayerNumber() == static_cast<int>(engine::Layer::Brick)) ++hitBrickNum;
    AddScore(contact);
}

void SimulationBall::OnTriggerContact(const engine::Contact& contact) {
    if (contact.otherObject.Get<PortalMouth>()) {
        OnRebound();
        hitPortal_ = true;
    } else if (contact.otherObject.LayerNumber() == static_cast<int>(engine::Layer::Ground)) {
        endSimulation = fall = true;
    }
    AddScore(contact);
}

void SimulationBall::AddScore(const engine::Contact& contact) {
    constexpr int MOST = 10, MET_AGAIN = 100;
    auto* ghost = contact.otherObject.GetInParents<BrickGhost>();
    const BaseBrick* brick = ghost ? ghost->brick.Get() : nullptr;
    if (!brick || hitNotProp > MOST) return;
    if (!hitBricks_.insert(brick).second) {
        hitNotProp += MET_AGAIN;
        return;
    }
    auto worth = WORTH.find(brick->brickType());
    bool isGate = brick->brickType() == BrickType::AddAbilityBrick;
    if (!isGate || !std::exchange(hitAbility, true)) score += worth == WORTH.end() ? 1 : worth->second;
    if (!brick->isProp()) ++hitNotProp;
}

}  // namespace Vantorel
