#include "panels/RewardPanel.h"

#include "archive/PanelInfos.h"
#include "archive/SoundManager.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/animation/ClipPlayer.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"

namespace Vantorel {

REGISTER_COMPONENT(RewardPanel)

void RewardPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(confirmButton, "FullScreenButton");
    Bind(layout, "layout");
    Bind(cell_, "layout/RewardItem");
    Bind(ribbon_, "Ribbon");
}

void RewardPanel::OnFirstFrame() {
    confirmButton->SetActive(false);
    OnClick(*confirmButton, this, &RewardPanel::Leave);
    if (auto* button = confirmButton->GetChildWithPath<Lumora::UButton>("Take")) button->onClick.SetListener(this, &BasePanel::OnCloseClick);
}

void RewardPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    if (info) return waiting_.push_back(std::move(baseInfo));
    BasePanel::Init(std::move(baseInfo));
    float waitTime = PlayOpening();
    ribbon_->SetActive(Chips().size() != 1);  // a single chip brings its own ribbon as soon as its chest is open
    AddCells();
    Start(ShowConfirm(waitTime));
    Start(Reveal(waitTime));
}

/// Plays the opening sound and animation; a chest has its own. Returns the seconds until the rewards have to appear.
float RewardPanel::PlayOpening() {
    const GlobalConfig& global = DataManager::global();
    struct Opening {
        std::string_view sound;
        const char* clip;
        float seconds;
    };
    const Opening OPENINGS[] = {
        {global.uiRewards, "UIRewardPanel_open", 0.1f},
        {global.uiNormalEgg, "UIRewardPanel_baoxiang_01", 1.0f},
        {global.uiRareEgg, "UIRewardPanel_baoxiang_02", 1.8f},
        {global.uiRareEgg, "UIRewardPanel_baoxiang_03", 2.4f},
    };
    const auto* shown = Info<RewardInfo>();
    size_t kind = !shown || !shown->isChest ? 0 : shown->chestType == 0 ? 1 : shown->chestType == 1 ? 2 : 3;
    const Opening& opening = OPENINGS[kind];
    SoundManager::Play(opening.sound);
    if (auto* clips = GetObject().Get<engine::ClipPlayer>()) clips->Play(opening.clip);
    // A single chip is shown by another panel, which follows at once: after a moment this one would only flash up. A chest is opened first.
    return kind == 0 && Chips().size() == 1 ? 0 : opening.seconds;
}

void RewardPanel::AddCells() {
    auto add = [this](const auto& content, const RewardItem::Pair& pair) {
        RewardItem& made = RewardItem::Copy(*cell_, *layout);
        made.Init(content);
        made.Button().SetVisibility(Lumora::EVisibility::Hidden);
        rewardItems_.emplace_back(&made, pair);
    };
    if (const auto* shown = Info<RewardInfo>())
        for (const ItemBuffGroup& bundle : shown->rewards) {
            for (const RewardItem::Pair& item : bundle.Items) add(item, item);
            for (int chip : bundle.Buffs) add(ChipData::AsOwned(chip), {});
        }
    constexpr size_t ROW = 4;
    layout->SetHorizontalAlignment(rewardItems_.size() < ROW ? Lumora::EHorizontalAlignment::Center : Lumora::EHorizontalAlignment::Left);
}

std::vector<int> RewardPanel::Chips() const {
    std::vector<int> chips;
    if (const auto* shown = Info<RewardInfo>())
        for (const ItemBuffGroup& bundle : shown->rewards) chips.insert(chips.end(), bundle.Buffs.begin(), bundle.Buffs.end());
    return chips;
}

// The waits are in real time: rewards may come over a paused battle.
engine::Routine RewardPanel::ShowConfirm(float waitTime) {
    co_await engine::RealSeconds(waitTime);
    confirmButton->SetActive(true);
}

engine::Routine RewardPanel::Reveal(float waitTime) {
    co_await engine::RealSeconds(waitTime);
    if (std::vector<int> chips = Chips(); !chips.empty()) {
        auto first = std::make_shared<ChipUnboxInfo>();
        first->chipData = ChipData::AsOwned(chips.front());
        if (const auto* shown = Info<RewardInfo>(); shown->isChest) first->chestType = shown->chestType;
        bool saysItAll = chips.size() == 1 && waiting_.empty();  // then the reveal of the chip replaces this panel; else it opens above
        if (saysItAll) Close();
        static_cast<void>(PanelPort::Get().OpenUI(GUIConst::CHIP_UNBOX_PANEL, std::move(first)));
        if (saysItAll) co_return;
        ribbon_->SetActive(true);
    }
    for (size_t i = 0; i < rewardItems_.size(); ++i) {
        Lumora::UButton& cell = rewardItems_[i].first->Button();
        if (auto* clips = cell.GetObject().Get<engine::ClipPlayer>()) clips->Play("UIRewardPanel_RewardItem");
        cell.SetVisibility(Lumora::EVisibility::SelfHitTestInvisible);
        co_await engine::RealSeconds(0.15f);
    }
}

// --- Closing ---

void RewardPanel::OpenAll(const Rewards& rewards) {
    for (const auto& reward : rewards) static_cast<void>(PanelPort::Get().OpenUI(GUIConst::REWARD_PANEL, reward));
}

void RewardPanel::Leave() {
    auto next = std::move(waiting_);
    Close();
    OpenAll(next);
    UIManager::Instance()->CheckUnlocks();
}

void RewardPanel::OnCloseClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    FlyCurrencies();
    Leave();
}

void RewardPanel::FlyCurrencies() {
    UIManager& panels = *UIManager::Instance();
    for (const auto& [cell, pair] : rewardItems_) {
        const auto& [type, count] = pair;
        if (type == ItemType::Coin || type == ItemType::Diamond || type == ItemType::Vitality)
            panels.SpawnIcons(type, count, panels.UI2ScreenPosition(cell->Button().Position()));
    }
}

}  // namespace Vantorel
