// How a battle ended, what it paid, and the ways on. Before a first defeat counts it offers to revive the player, for gems or an advert.
//
// The rewards are the player's already: it only shows them.
#pragma once

#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "archive/tables/ItemBuffGroup.h"
#include "ui/framework/controls/UButton.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class AccountPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> closeButton;
    engine::Ref<Lumora::UComponent> victoryPanel, failPanel, revivePanel;

    void OnCreated() override;
    /// A `GameAccountInfo`.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnRequest(PanelRequest request) override;
    /// Back to the home.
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
