// Shows the result of a battle: victory or defeat, the rewards, and buttons to play on or to leave. When the player is defeated for the first time in
// a battle, the panel instead offers to revive him, for gems or for watching an advert.
//
// The rewards that the panel shows were added to the player record before it opened. Only the adverts that it offers pay something more.
#pragma once

#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "archive/tables/ItemBuffGroup.h"
#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

class AccountPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> closeButton;
    engine::Ref<Lumora::UComponent> victoryPanel, failPanel, revivePanel;

    void OnCreated() override;
    /// Expects a `GameAccountInfo`, which chooses what the panel shows: victory, defeat or the revive offer. For an endless run that has ended,
    /// pass `Victory`, although the player was defeated.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnRequest(PanelRequest request) override;
    /// Leaves the battle and returns to the home scene.
    void OnCloseClick(Lumora::UContent* content, Lumora::FPointerEventData& data) override;

private:
    void InitVictory();
    void InitFail();
    void InitRevive();

    void Show(Lumora::UComponent& view);
    void SetRewards(const Lumora::UComponent& view);
    void SetStar();
    void SetAchievement(const Lumora::UComponent& view, float factor);
    void SetVictoryButton();
    void CloseAdButton();

    void GoHome();
    void NextLevel();
    void Double();
    void Retry();
    void Strengthen();
    void Revive();
    void ReviveAd();
    void Decline();
    engine::Routine AnswerByItself(GameAccountMode mode);
    void Listen(const Lumora::UComponent& view, const char* button, void (AccountPanel::*operation)());

    ItemGroup revivePrice_;
};

}  // namespace Vantorel
