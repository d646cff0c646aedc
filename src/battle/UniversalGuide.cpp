#include "battle/UniversalGuide.h"

#include "battle/InputManager.h"
#include "battle/StateMachine.h"
#include "core/EventConst.h"

namespace Vantorel {

REGISTER_COMPONENT(UniversalGuide)

void UniversalGuide::OnFirstFrame() {
    StateMachine::Instance()->OnBeforeChangeState.Add(this, &UniversalGuide::OnStateChange);
    EventCenter::AddEventListener(ON_GAME_INIT, this, &UniversalGuide::OnBattleStart);
}

bool UniversalGuide::ShowUniversalGuide(engine::Vector2 place, engine::Vector2 scale, bool lockRay) {
    if (guide->IsActiveSelf()) return false;
    guide->GetTransform().SetPosition(place);
    black->GetTransform().SetLocalScale({scale.x, scale.y, 1});
    guide->SetActive(true);
    if (lockRay) InputManager::Instance()->LockRay(place);
    return true;
}

bool UniversalGuide::HideUniversalGuide() {
    if (!guide->IsActiveSelf()) return false;
    guide->SetActive(false);
    InputManager::Instance()->UnlockRay();
    return true;
}

void UniversalGuide::OnStateChange(StateName, StateName to) {
    if (to == StateName::Shooting) HideUniversalGuide();
}

}  // namespace Vantorel
