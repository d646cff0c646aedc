#include "battle/BallCount.h"

#include <cmath>
#include <string>

#include "battle/BallManager.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "engine/scene/Object.h"

namespace Vantorel {

REGISTER_COMPONENT(BallCount)

void BallCount::OnFrame() {
    constexpr float LEFT_EDGE = -1;
    StateName turn = StateMachine::Instance()->CurrentState();
    bool isWaiting = turn == StateName::Idle || turn == StateName::Aiming || turn == StateName::Cancel;
    // Hidden while animations are still pending, unless they change the number.
    look->SetActive(pendingChanges.n() > 0 || (isWaiting && GameManager::Instance()->allSettlementComplete()));
    if (!look->IsActiveSelf()) return;
    engine::Transform& place = look->GetTransform();
    float beside = std::abs(place.LocalPosition().x);
    place.SetLocalPosition({GetTransform().Position().x < LEFT_EDGE ? beside : -beside, 0, 0});  // on the side away from the wall
    text->SetText(std::to_string(BallManager::Instance()->Queue().size()));
}

}  // namespace Vantorel
