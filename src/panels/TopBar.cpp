#include "panels/TopBar.h"

#include <fmt/core.h>

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/ItemGroup.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"
#include "core/ProjectSetting.h"
#include "engine/animation/ClipPlayer.h"
#include "panels/CommonBubble.h"
#include "panels/GUIConst.h"
#include "panels/GuideManager.h"
#include "panels/UIManager.h"
#include "panels/Words.h"
#include "panels/meta/ShopPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(TopBar)

using Lumora::EVisibility;

/// Fills the texts immediately: a panel that opens late in a frame is drawn before its `OnFirstFrame`.
void TopBar::OnCreated() {
    if (UIManager::Instance()) Refresh();  // null: this is an invisible copy of `PanelsAhead`
}

void TopBar::OnFirstFrame() {
    UIManager::Instance()->PushTopBar(*this);
    CommonBubble::ShowAt(*sourceCoin, ItemType::Coin);
    CommonBubble::ShowAt(*sourceDiamond, ItemType::Diamond);
    CommonBubble::ShowAt(*sourceVitality, ItemType::Vitality);
    coinButton->onClick.SetListener(this, &TopBar::GotoShop, ItemType::Coin);
    diamondButton->onClick.SetListener(this, &TopBar::GotoShop, ItemType::Diamond);
    vitalityButton->onClick.SetListener(this, &TopBar::OnVitalityClick);
    if (setupButton) setupButton->onClick.SetListener(this, &TopBar::OpenPanel, GUIConst::SETUP_PANEL);
    Refresh();
    ArchiveUtil::onCoinChanged.Add(this, &TopBar::RefreshCoin);
    ArchiveUtil::onItemsChanged.Add(this, &TopBar::RefreshDiamond);
    ArchiveUtil::onVitalityChanged.Add(this, &TopBar::RefreshVitality);
}

void TopBar::OnFrame() { RefreshTimer(); }

void TopBar::Refresh() {
    ShowPlusButtons();
    RefreshCoin();
    RefreshDiamond();
    RefreshVitality();
    RefreshTimer();
}

/// In a battle no button leads away from it. In the home none leads to a locked panel.
void TopBar::ShowPlusButtons() {
    bool isHome = UIManager::Instance()->HasUIIns(GUIConst::TAB_PANEL), sells = UnlockUtil::IsUnlock(ExternalSystem::Shop);
    auto show = [](const engine::Ref<Lumora::UButton>& button, bool isShown) {
        if (button) button->SetVisibility(isShown ? EVisibility::Visible : EVisibility::Collapsed);
    };
    show(coinButton, isHome && sells);
    show(diamondButton, isHome && sells);
    show(vitalityButton, isHome);
    show(setupButton, isHome);
}

void TopBar::OpenPanel(Lumora::UContent*, Lumora::FPointerEventData&, const char* panel) { UIManager::Instance()->OpenUI(panel); }

void TopBar::OnVitalityClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    constexpr int GIFT = 10;
    if (ProjectSetting::Get().defaultUnlockAll) ArchiveUtil::AddVitality(GIFT);
    else UIManager::Instance()->OpenUI(GUIConst::VITALITY_PANEL);
}

void TopBar::GotoShop(Lumora::UContent*, Lumora::FPointerEventData&, ItemType type) {
    UIManager& manager = *UIManager::Instance();
    if (!UnlockUtil::IsUnlock(ExternalSystem::Shop) || !manager.HasUIIns(GUIConst::TAB_PANEL)) return;
    GuideManager::GoToPanel(GUIConst::SHOP_PANEL);  // closes what lies over the tabs
    if (auto* shop = manager.Get<ShopPanel>(GUIConst::SHOP_PANEL)) type == ItemType::Diamond ? shop->GotoDiamondPack() : shop->GotoGoldPack();
}

static void ShowCount(Lumora::UText& text, ItemType type) {
    SetWords(text, [type] { return SceneController::FixNumberToInt(static_cast<float>(ItemUtil::Count(type))); });
}
void TopBar::RefreshCoin() { ShowCount(*coinText, ItemType::Coin); }
void TopBar::RefreshDiamond() { ShowCount(*diamondText, ItemType::Diamond); }
void TopBar::RefreshVitality() { vitalityText->SetText(fmt::format("{}/{}", ArchiveUtil::PlayerData().vitality.vit, Tb::Inst().Global.MaxVitality)); }

void TopBar::RefreshTimer() {
    const VitalityData& vitality = ArchiveUtil::PlayerData().vitality;
    if (vitality.vit >= Tb::Inst().Global.MaxVitality) return timeText->SetVisibility(EVisibility::Hidden);
    int seconds = std::max(0, Tb::Inst().Global.VitalityCD + vitality.timestamp - GameUtil::GetUtcSecondTimestamp());
    timeText->SetText(fmt::format("{:02}:{:02}", seconds / MINUTE, seconds % MINUTE));
    timeText->SetVisibility(EVisibility::SelfHitTestInvisible);
}

Lumora::UImage* TopBar::IconOf(ItemType type) const {
    switch (type) {
        case ItemType::Coin: return coinIcon.Get();
        case ItemType::Diamond: return diamondIcon.Get();
        case ItemType::Vitality: return vitalityIcon.Get();
        default: return nullptr;
    }
}

void TopBar::PlayGetItemAnim(ItemType type) {
    const Lumora::UImage* icon = IconOf(type);
    if (!icon) return;
    const auto& source = type == ItemType::Coin ? sourceCoin : type == ItemType::Diamond ? sourceDiamond : sourceVitality;
    if (auto* clips = source->GetObject().Parent()->Get<engine::ClipPlayer>()) clips->Play();
}

}  // namespace Vantorel
