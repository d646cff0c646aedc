#include "panels/AccountPanel.h"

#include <fmt/core.h>

#include <cmath>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/SystemUnlock.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/levels/AutoPlay.h"
#include "core/Language.h"
#include "core/LogAf.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/base/Random.h"
#include "panels/Advert.h"
#include "panels/Clicks.h"
#include "panels/ColorPrice.h"
#include "panels/GUIConst.h"
#include "panels/RedDotConst.h"
#include "panels/RewardItem.h"
#include "panels/UIManager.h"
#include "panels/Words.h"
#include "panels/meta/LevelStart.h"
#include "panels/meta/ModeEntrance.h"
#include "panels/meta/PlayPanel.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/ULayoutBox.h"

namespace Vantorel {

REGISTER_COMPONENT(AccountPanel)

using Lumora::EVisibility;
using Lumora::UButton;
using Lumora::UComponent;
using Lumora::UText;

void AccountPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(closeButton, "CommonCloseBtn");
    Bind(victoryPanel, "Victory");
    Bind(failPanel, "Failure");
    Bind(revivePanel, "Revive");
}

void AccountPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    closeButton->SetVisibility(EVisibility::SelfHitTestInvisible);
    for (const auto& view : {victoryPanel, failPanel, revivePanel}) view->SetVisibility(EVisibility::Collapsed);
    const auto* end = Info<GameAccountInfo>();
    if (!end) return;
    if (AutoTestGame::isAuto) Start(AnswerByItself(end->mode));
    switch (end->mode) {
        case GameAccountMode::Victory: return InitVictory();
        case GameAccountMode::Fail: return InitFail();
        case GameAccountMode::Revive: return InitRevive();
    }
}

void AccountPanel::Listen(const UComponent& view, const char* button, void (AccountPanel::*operation)()) {
    OnClick(*view.GetChildWithPath<UButton>(button), this, operation);
}

void AccountPanel::Show(UComponent& view) {
    view.SetVisibility(EVisibility::SelfHitTestInvisible);
    auto* played = view.GetChildWithPath<UText>("Level");
    if (!played) return;
    // The text is the level's name or, in an endless run, the round that the player reached.
    SetWords(*played, [level = SceneController::CurrentLevel(), rounds = GameManager::Instance()->CurrentRounds()] {
        return level.type() == LevelType::Endless ? fmt::format("{} {}", Language::GetTextByKey(Language::Round), rounds) : level.Title();
    });
}

// --- The three views ---

/// Whether the feature is unlocked, or will be as soon as the player comes home.
static bool IsAtHome(ExternalSystem feature) {
    const auto* entry = UnlockUtil::GetEntry(feature);
    return entry && (entry->IsUnlock() || entry->NeedUnlock());
}

void AccountPanel::InitVictory() {
    root->TryChangePage("CloseBtn", 1, true);
    Show(*victoryPanel);
    if (SceneController::CurrentLevelType() == LevelType::Endless)
        victoryPanel->GetChildWithPath<UText>("Stage/Ribbon/Title")->SetTextId("result_run");
    Listen(*victoryPanel, "ButtonLayout/NextBtn", &AccountPanel::NextLevel);
    Listen(*victoryPanel, "ButtonLayout/CommonSmallPinkButton", &AccountPanel::Double);
    auto& home = *victoryPanel->GetChildWithPath<UButton>("ButtonLayout/BackBtn");
    home.onClick.SetListener(this, &BasePanel::OnCloseClick);
    // The badge tells players who always go on to the next level that a chest waits for them.
    home.SetRedKey(IsAtHome(ExternalSystem::Shop) ? RedDotConst::Chests : "");
    closeButton->onClick.SetListener(this, &BasePanel::OnCloseClick);
    SetRewards(*victoryPanel);
    SetStar();
    SetAchievement(*victoryPanel, 1);
    SetVictoryButton();
    ArchiveUtil::RefreshActivityUnlock(GUIConst::ACCOUNT_PANEL);
}

void AccountPanel::InitFail() {
    root->TryChangePage("CloseBtn", 1, true);
    Show(*failPanel);
    Listen(*failPanel, "ButtonLayout/RetryBtn", &AccountPanel::Retry);
    Listen(*failPanel, "ButtonLayout/StrengthenBtn", &AccountPanel::Strengthen);
    closeButton->onClick.SetListener(this, &BasePanel::OnCloseClick);
    if (!IsAtHome(ExternalSystem::Board)) failPanel->GetChildWithPath("ButtonLayout/StrengthenBtn")->SetVisibility(EVisibility::Collapsed);
    SetRewards(*failPanel);
    ArchiveUtil::RefreshActivityUnlock(GUIConst::ACCOUNT_PANEL);
}

void AccountPanel::InitRevive() {
    constexpr int GEMS = 150;
    root->TryChangePage("CloseBtn", 0, true);
    Show(*revivePanel);
    revivePrice_ = {};
    revivePrice_.Add(ItemType::Diamond, GEMS);
    auto& button = *revivePanel->GetChildWithPath<UButton>("ButtonLayout/ReviveBtn");
    auto& count = *button.GetChildWithPath<UText>("Coin/__Num");
    if (const ItemConfig* gem = DataManager::resource().GetConfig(ItemType::Diamond))
        button.GetChildWithPath<Lumora::UImage>("Coin/__icon")->SetSprite(gem->Icon.Get());
    count.SetText(fmt::format("x{}", GEMS));
    if (!revivePrice_.IsEnough()) {
        ColorPrice(count, false);  // the button only looks disabled: a press tells that there are too few gems
        button.TryChangePage("grey", 1, true);
    }
    Listen(*revivePanel, "ButtonLayout/ReviveBtn", &AccountPanel::Revive);
    Listen(*revivePanel, "ButtonLayout/ReviveBtn1", &AccountPanel::ReviveAd);
    OnClick(*closeButton, this, &AccountPanel::Decline);
}

// --- Contents of the views ---

void AccountPanel::SetRewards(const UComponent& view) {
    ItemBuffGroup shown = GameManager::Instance()->rewards;
    if (SceneController::CurrentLevelType() == LevelType::Bonus)
        shown.Add(ItemType::Coin, CoinManager::Instance()->totalCoin);  // only shown here: the player got them when they were collected
    auto& layout = *view.GetChildWithPath<Lumora::ULayoutBox>("Rewards");
    RewardItem& cell = *layout.GetChildWithPath<RewardItem>("Reward");
    for (const RewardItem::Pair& item : shown.Items) {
        RewardItem& made = RewardItem::Copy(cell, layout);
        made.Init(item);
        SetWords(*made.Button().Title(), [count = item.second] { return std::to_string(count); });
    }
    for (int id : shown.Buffs) {
        ChipData chip = ChipData::AsOwned(id);
        RewardItem& made = RewardItem::Copy(cell, layout);
        made.Init(chip);
        SetWords(*made.Button().Title(), [chip] { return chip.name(); });
    }
    cell.Button().SetVisibility(EVisibility::Collapsed);
}

void AccountPanel::SetStar() {
    for (const auto& view : {victoryPanel, failPanel}) view->TryChangePage("star", GameManager::Instance()->stars, true);
}

/// Shows a percentage that praises the player. It is random: nothing is measured.
void AccountPanel::SetAchievement(const UComponent& view, float factor) {
    float drawn = std::ceil(static_cast<float>(engine::LooksRandom().Range(60, 90)) * factor);
    view.GetChildWithPath<UText>("CommonIconNum/__Label")->SetTextIdWithParams(Language::Praise, fmt::format("{:.0f}%", drawn));
}

void AccountPanel::SetVictoryButton() {
    const auto& bonus = GameManager::Instance()->adReward.Dict;
    victoryPanel->TryChangePage("ad", bonus.empty() ? 0 : 1, true);
    if (!bonus.empty())
        victoryPanel->GetChildWithPath<UButton>("ButtonLayout/CommonSmallPinkButton")->GetObject().GetInChildren<RewardItem>()->Init(*bonus.begin());
}

void AccountPanel::CloseAdButton() { victoryPanel->TryChangePage("ad", 0); }

void AccountPanel::OnRequest(PanelRequest request) {
    if (request == PanelRequest::CloseAdButton) CloseAdButton();
}

// --- Buttons after the battle ---

void AccountPanel::OnCloseClick(Lumora::UContent*, Lumora::FPointerEventData&) { GoHome(); }

/// Doesn't close the panel: the result stays visible until the scene change has covered the screen.
void AccountPanel::GoHome() {
    if (!SceneController::IsChangingScene()) GameUtil::BackToMenu();
}

/// Whether "next" leads to another level: only in the main line, and not if the next level is the closing one and the player has won that before,
/// because it pays nothing.
static bool LeadsOn() {
    const std::vector<LevelNumber>& levels = SceneController::GetLevels(SceneController::CurrentLevelType());
    auto next = static_cast<size_t>(SceneController::CurrentLevelIndex()) + 1;
    bool isOver = next < levels.size() && PlayPanel::IsClosing(levels[next]) && ArchiveUtil::LevelVictoryCount(levels[next].name) > 0;
    return SceneController::CurrentLevelType() == LevelType::MainLine && !isOver;
}

void AccountPanel::NextLevel() {
    if (!LeadsOn()) return GoHome();
    Close();
    GameManager::Instance()->AfterVictory();
}

void AccountPanel::Double() {
    LogAfClickAd("double");
    LoadRewardedAd(RewardType::Account, GameManager::Instance()->adReward.ToString());
}

/// Doesn't close the panel: the start of the new battle does, and if the player can't pay for it, the result stays.
void AccountPanel::Retry() {
    if (LevelStart::Pay(SceneController::CurrentLevelType())) GameUtil::Restart();
}

/// Leads to the circuit board. New features are unlocked by the home's first tab, which the player skips this way. So if the board is due, it is
/// unlocked here, and its tutorial begins when it opens.
void AccountPanel::Strengthen() {
    if (const auto* board = UnlockUtil::GetEntry(ExternalSystem::Board); board && board->NeedUnlock()) {
        UnlockUtil::GetEntry(ExternalSystem::Role)->CheckAndUnlock();
        board->CheckAndUnlock();
        board->StartGuide();
    }
    SceneController::Instance()->launchTab = TabType::Skin;
    SceneController::Instance()->skinTab = SkinTabType::Circuit;
    GoHome();
}

// --- Revive offer ---

void AccountPanel::Revive() {
    if (!revivePrice_.IsEnough()) return UIManager::Instance()->OpenFlyHint(Language::DiamondNotEnoughHint, true, 2);
    Close();
    revivePrice_.Use("Use");
    GameUtil::Revive();
}

void AccountPanel::ReviveAd() {
    LogAfClickAd("re");
    LoadRewardedAd(RewardType::Revive, "1");
}

void AccountPanel::Decline() {
    Close();
    GameManager::Instance()->DeclineRevive();
}

// --- The automatic player ---

/// Answers the panel in place of the player: accepts a revive offer without paying, and loads the next battle after a result.
engine::Routine AccountPanel::AnswerByItself(GameAccountMode mode) {
    constexpr float SEEN = 2;
    bool isOffer = mode == GameAccountMode::Revive;
    isOffer ? AutoTestGame::OnRevive() : AutoTestGame::OnBattleEnd(mode == GameAccountMode::Victory);
    co_await engine::Seconds(SEEN);
    if (!isOffer) {
        AutoTestGame::LoadLevel();
        co_return;
    }
    Close();
    GameUtil::Revive();
}

}  // namespace Vantorel
