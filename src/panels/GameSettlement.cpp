#include "panels/GameSettlement.h"

#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "core/Language.h"
#include "core/data/DataManager.h"
#include "engine/animation/ClipPlayer.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "panels/meta/LevelStart.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

REGISTER_COMPONENT(GameSettlement)

void GameSettlement::OnCreated() {
    PortWidget::OnCreated();
    OnClick(*ContinueButtonObject->Get<Lumora::UButton>(), this, &GameSettlement::OnContinueButtonClick);
    OnClick(*RetryButtonObject->Get<Lumora::UButton>(), this, &GameSettlement::OnRetryButtonClick);
    OnClick(*BackButtonObject->Get<Lumora::UButton>(), this, &GameSettlement::OnBackButtonClick);
}

void GameSettlement::OnFrame() {
    GameManager& game = *GameManager::Instance();
    bool isCovered = UIManager::Instance()->ShowsBetween(GUIConst::PAUSE_MENU, GUIConst::QUESTIONS);
    if (isCovered == isHolding_ || (isCovered && game.isPaused())) return;
    isHolding_ = isCovered;
    game.SetPaused(isCovered);
}

bool GameSettlement::Open(std::shared_ptr<BaseInfo>) {
    PanelPort::Get().CloseUI(GUIConst::CHECK_BOX);  // a question that is still open is withdrawn
    menu->SetActive(true);
    return true;
}

void GameSettlement::GoOn() {
    Close();
    GameManager::Instance()->SetPaused(false);
}

void GameSettlement::OnContinueButtonClick() {
    SoundManager::Play(DataManager::global().uiContinueGame);
    GoOn();
}

void GameSettlement::OnRetryButtonClick() {
    SoundManager::Play(DataManager::global().uiRetry);
    GoOn();
    Ask([] {
        if (LevelStart::Pay(SceneController::CurrentLevelType())) GameUtil::Restart();
    });
}

void GameSettlement::OnBackButtonClick() {
    SoundManager::Play(DataManager::global().uiBack);
    GoOn();
    Ask(&GameUtil::BackToMenu);
}

void GameSettlement::Ask(std::function<void()> onConfirm) {
    if (GameManager::Instance()->isVictory()) return;  // the last boss is dying: the result panel is about to open, and leads home, too
    auto question = std::make_shared<CheckBoxInfo>();
    question->content = SceneController::CurrentLevelType() == LevelType::Endless ? Language::LeaveRun : Language::LeaveBattle;
    question->confirmText = Language::Yes;
    question->cancelText = Language::No;
    question->onConfirm = std::move(onConfirm);
    BasePanel* box = UIManager::Instance()->OpenUI(GUIConst::CHECK_BOX);
    if (!box) return;
    box->Init(std::move(question));
    // The question replaces the menu at once. If it faded in, the bright field would flash up between the two.
    auto& opening = *box->GetObject().Get<engine::ClipPlayer>();
    opening.Stop();
    opening.Pose(opening.startClip, opening.Find(opening.startClip)->Length());
}

}  // namespace Vantorel
