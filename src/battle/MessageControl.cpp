#include "battle/MessageControl.h"

#include <algorithm>

#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/bricks/BrickManager.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"

namespace Vantorel {

REGISTER_COMPONENT(MessageControl)

static constexpr const char* MENU = PanelIds::CHOOSE_SKILL_PANEL;

void MessageControl::Init() {
    HideGuideFinger();
    HideCharacterLabel();
    CloseChooseSkillMenu();
}

void MessageControl::ShowGuideFinger() {
    if (guideFinger && !guideFinger->GetObject().IsActive()) guideFinger->OpenGuideFinger();
}
void MessageControl::HideGuideFinger() {
    if (guideFinger && guideFinger->GetObject().IsActive()) guideFinger->HideGuideFinger();
}

void MessageControl::ShowCharacterLable(const std::string& content) {
    if (characterLabel) characterLabel->ActiveCharacterLabel(content);
}
void MessageControl::ShowCharacterImageLable(const std::string& content, BrickType type) {
    auto found = std::ranges::find(brickRenders.rbegin(), brickRenders.rend(), type, &BrickRender::brickType);
    if (characterLabel && found != brickRenders.rend()) characterLabel->ActiveCharacterImageLabel(content, found->brickSprite.Get());
}
void MessageControl::HideCharacterLabel() {
    if (characterLabel) characterLabel->HideCharacterLabel();
}

bool MessageControl::ShowChooseSkillMenu() {
    if (GameManager::Instance()->isDead()) return false;
    pick_ = BrickManager::Instance()->remainEvent.Take();
    if (!PanelPort::Get().OpenUI(MENU)) pick_ = nullptr;
    if (pick_) SoundManager::Play(DataManager::global().getSkill);
    return pick_ != nullptr;
}

void MessageControl::CloseChooseSkillMenu() {
    GameManager::Instance()->SetChooseSkillCount(0);
    if (PanelPort::Get().IsActive(MENU)) PanelPort::Get().Tell(MENU, PanelRequest::Hide);
    pick_ = nullptr;
}

}  // namespace Vantorel
