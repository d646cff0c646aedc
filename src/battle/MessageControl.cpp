#include "battle/MessageControl.h"

#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "bricks/BrickManager.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"

namespace Vantorel {

REGISTER_COMPONENT(MessageControl)

static constexpr const char* MENU = "ChooseSkillPanel";

void MessageControl::Init() {
    HideGuideFinger();
    CloseChooseSkillMenu();
}

void MessageControl::ShowGuideFinger() {
    if (guideFinger) guideFinger->SetActive(true);
}
void MessageControl::HideGuideFinger() {
    if (guideFinger) guideFinger->SetActive(false);
}

void MessageControl::ShowChooseSkillMenu() {
    if (PanelPort::Get().IsActive(MENU) || GameManager::Instance()->HasVictorySettlement() || GameManager::Instance()->isDead) return;
    SoundManager::Play(DataManager::global().getSkill);
    pick_ = BrickManager::Instance()->remainEvent.Take();
    if (!PanelPort::Get().OpenUI(MENU)) pick_ = nullptr;
}

void MessageControl::CloseChooseSkillMenu() {
    if (PanelPort::Get().IsActive(MENU)) {
        GameManager::Instance()->SetChooseSkillCount(0);
        PanelPort::Get().CloseUI(MENU);
    }
    pick_ = nullptr;
}

}  // namespace Vantorel
