#include "ui/game/meta/OfflineFastPanel.h"

#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"
#include "ui/game/Advert.h"
#include "ui/game/ColorPrice.h"
#include "ui/game/GUIConst.h"
#include "ui/game/SoundEvent.h"
#include "ui/game/meta/OfflinePanel.h"

namespace Vantorel {

REGISTER_COMPONENT(OfflineFastPanel)

static int TimesLeft() { return Tb::Inst().Global.AfkQuickAwardLimit - ArchiveUtil::afkData().limit; }
static ItemBuffGroup Award() { return Tb::Inst().AfkGainTb.CurrentAfkGain().QuickAward(ArchiveUtil::afkData().quick_seed); }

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

void OfflineFastPanel::OnRequest(PanelRequest request) {
    if (request == PanelRequest::DeliverAdvert) DoGetReward(false);
}

void OfflineFastPanel::UpdateRewards() {
    OfflinePanel::ShowPay(*layout, Tb::Inst().Global.AfkQuickHour * HOUR, Award());
    bool canPay = cfg::Item::AfkGainTb::QuickAfkCost().IsEnough();
    ColorPrice(*costLabel, canPay);
    for (const auto& button : {videoBtn, getBtn}) button->TryChangePage("grey", TimesLeft() > 0 ? 0 : 1, true);
}

bool OfflineFastPanel::CheckCanReward(bool stamina) {
    if (TimesLeft() <= 0 || Award().Items.empty()) return false;
    if (!stamina || cfg::Item::AfkGainTb::QuickAfkCost().IsEnough()) return true;
    static_cast<void>(PanelPort::Get().OpenUI(GUIConst::VITALITY_PANEL));
    return false;
}

void OfflineFastPanel::OnVideoBtnClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    if (CheckCanReward(false)) LoadRewardedAd(RewardType::AfkQuickReward, "1");
}

void OfflineFastPanel::OnGetBtnClick(Lumora::UContent*, Lumora::FPointerEventData&) { DoGetReward(true); }

void OfflineFastPanel::DoGetReward(bool stamina) {
    if (!CheckCanReward(stamina)) return;
    if (stamina) cfg::Item::AfkGainTb::QuickAfkCost().Use("Use");
    ++ArchiveUtil::afkData().limit;
    ItemBuffGroup award = Award();
    award.Get("Get");
    if (auto* coins = GetObject().Get<SoundEvent>()) coins->Play();
    EventRecord::OnAfkAward(true);
    auto got = std::make_shared<RewardInfo>();
    got->rewards.push_back(std::move(award));
    static_cast<void>(PanelPort::Get().OpenUI(GUIConst::REWARD_PANEL, std::move(got)));
    UpdateRewards();
}

}  // namespace Vantorel
