#include "panels/meta/OfflineFastPanel.h"

#include "archive/ItemGroup.h"
#include "archive/tables/Tables.h"
#include "panels/Advert.h"
#include "panels/ColorPrice.h"
#include "panels/GUIConst.h"
#include "panels/SoundEvent.h"
#include "panels/meta/OfflinePanel.h"

namespace Vantorel {

REGISTER_COMPONENT(OfflineFastPanel)

void OfflineFastPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(closeButton, "CommonCloseBtn");
    Bind(videoBtn, "buttonvideo");
    Bind(getBtn, "BuyBtn");
    Bind(costLabel, "BuyBtn/layout/Title");
    Bind(desLabel, "DesTxt");
    layout = root->GetObject().FindChild("scrollrect/layout")->Get<ItemLayout>();
    closeButton->onClick.AddListener(this, &BasePanel::OnCloseClick);
    videoBtn->onClick.AddListener(this, &OfflineFastPanel::OnVideoBtnClick);
    getBtn->onClick.AddListener(this, &OfflineFastPanel::OnGetBtnClick);
}

void OfflineFastPanel::OnFirstFrame() {
    OfflinePanel::BeginAfk();
    desLabel->SetTextIdWithParams("120039", Tb::Inst().Global.AfkQuickHour * 60);
    costLabel->SetText(std::to_string(Tb::Inst().Global.AfkQuickVitality));
    UpdateRewards();
}

/// Updates the colour of the price in each frame: stamina regenerates with time, and can be bought in a panel above this one.
void OfflineFastPanel::OnFrame() { ColorPrice(*costLabel, cfg::Item::AfkGainTb::QuickAfkCost().IsEnough()); }

void OfflineFastPanel::OnRequest(PanelRequest request) {
    if (request != PanelRequest::Refresh) return;
    if (auto* coins = GetObject().Get<SoundEvent>()) coins->Play();
    UpdateRewards();
}

void OfflineFastPanel::UpdateRewards() {
    layout->SetItems(ShopManager::QuickPay());
    for (const auto& button : {videoBtn, getBtn}) button->TryChangePage("grey", ShopManager::QuickPaysLeft() > 0 ? 0 : 1, true);
}

bool OfflineFastPanel::CheckCanReward(bool stamina) {
    if (ShopManager::QuickPaysLeft() <= 0 || ShopManager::QuickPay().Items.empty()) return false;
    if (!stamina || cfg::Item::AfkGainTb::QuickAfkCost().IsEnough()) return true;
    static_cast<void>(PanelPort::Get().OpenUI(GUIConst::VITALITY_PANEL));
    return false;
}

void OfflineFastPanel::OnVideoBtnClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    if (CheckCanReward(false)) LoadRewardedAd(RewardType::AfkQuickReward, "1");
}

void OfflineFastPanel::OnGetBtnClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    if (!CheckCanReward(true)) return;
    cfg::Item::AfkGainTb::QuickAfkCost().Use("Use");
    ShopManager::GetQuickPay();
}

}  // namespace Vantorel
