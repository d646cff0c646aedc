#include "panels/PausePanel.h"

#include "archive/GameUtil.h"
#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "core/data/DataManager.h"
#include "panels/Clicks.h"
#include "panels/meta/LevelStart.h"

namespace Vantorel {

REGISTER_COMPONENT(PausePanel)

void PausePanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(continueButton, "Continue");
    Bind(retryButton, "Retry");
    Bind(backButton, "Back");
}

void PausePanel::OnFirstFrame() {
    OnClick(*continueButton, this, &PausePanel::OnContinueButtonClick);
    OnClick(*retryButton, this, &PausePanel::OnRetryButtonClick);
    backButton->onClick.AddListener(this, &BasePanel::OnCloseClick);
}

void PausePanel::OnContinueButtonClick() {
    SoundManager::Play(DataManager::global().uiContinueGame);
    GameManager::Instance()->SetPaused(false);
    Close();
}

void PausePanel::OnRetryButtonClick() {
    if (LevelStart::Pay(LevelType::Endless)) GameUtil::Restart();
}

void PausePanel::OnCloseClick(Lumora::UContent* content, Lumora::FPointerEventData& data) {
    BasePanel::OnCloseClick(content, data);
    GameUtil::BackToMenu();
}

}  // namespace Vantorel
