#include "battle/GuideFinger.h"

#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"

namespace Vantorel {

REGISTER_COMPONENT(GuideFinger)

void GuideFinger::OpenGuideFinger() {
    Forget();
    startRound_ = GameManager::Instance()->CurrentRounds();
    StateMachine::Instance()->OnBeforeChangeState.Add(this, &GuideFinger::OnStateChange);
}

void GuideFinger::ShowGuideFinger() {
    constexpr float REACH = 1.8f;  // the finger swings to both sides, and must stay on the field
    engine::Vector3 place = Character::Instance()->GetTransform().Position();
    place.x = engine::Clamp(place.x, -REACH, REACH);
    GetObject().Parent()->GetTransform().SetPosition(place);
    GetObject().SetActive(true);
}
void GuideFinger::HideGuideFinger() { GetObject().SetActive(false); }

void GuideFinger::CloseGuideFinger() {
    Forget();
    HideGuideFinger();
}

void GuideFinger::Forget() { StateMachine::Instance()->OnBeforeChangeState.Remove(this, &GuideFinger::OnStateChange); }

void GuideFinger::OnStateChange(StateName, StateName to) {
    if (to == StateName::Idle) ShowGuideFinger();
    if (to == StateName::Aiming) HideGuideFinger();
    if (to == StateName::Shooting && GameManager::Instance()->CurrentRounds() > startRound_) CloseGuideFinger();
}

}  // namespace Vantorel
