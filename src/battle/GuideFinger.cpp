#include "battle/GuideFinger.h"

#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"

namespace Vantorel {

REGISTER_COMPONENT(GuideFinger)

void GuideFinger::OpenGuideFinger() {
    Forget();
    isOpen_ = true;
    startRound_ = GameManager::Instance()->CurrentRounds();
    StateMachine::Instance()->OnBeforeChangeState.Add(this, &GuideFinger::OnStateChange);
}

void GuideFinger::ShowGuideFinger() {
    GetObject().Parent()->GetTransform().SetPosition(Character::Instance()->GetTransform().Position());
    GetObject().SetActive(true);
}
void GuideFinger::HideGuideFinger() { GetObject().SetActive(false); }

void GuideFinger::CloseGuideFinger() {
    Forget();
    HideGuideFinger();
}

void GuideFinger::Forget() {
    isOpen_ = false;
    if (auto* turn = StateMachine::Instance()) turn->OnBeforeChangeState.Remove(this, &GuideFinger::OnStateChange);
}

void GuideFinger::OnStateChange(StateName, StateName to) {
    if (to == StateName::Idle) ShowGuideFinger();
    if (to == StateName::Aiming) HideGuideFinger();
    if (to == StateName::Shooting && GameManager::Instance()->CurrentRounds() > startRound_) CloseGuideFinger();
}

}  // namespace Vantorel
