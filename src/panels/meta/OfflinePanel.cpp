#include "panels/meta/OfflinePanel.h"

#include <fmt/core.h>

#include <algorithm>
#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"
#include "core/Language.h"
#include "panels/GUIConst.h"
#include "panels/SoundEvent.h"
#include "panels/TimeText.h"
#include "panels/UIManager.h"
#include "panels/Words.h"

namespace Vantorel {

REGISTER_COMPONENT(OfflinePanel)

/// Seconds that must pass between two claims.
static int Pause() { return Tb::Inst().Global.AfkCdMinute * MINUTE; }

void OfflinePanel::BeginAfk() {
    AfkData& afk = ArchiveUtil::afkData();
    if (afk.timestamp != 0) return;
    afk.Init();
    ArchiveUtil::MakeModify();  // saved immediately, so that the time also counts while the game is closed
}

void OfflinePanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(closeButton, "CommonCloseBtn");
    Bind(offlineTime, "TimeTxt");
    Bind(item1_num, "EarningItem_1/_Num");
    Bind(limitTipLabel, "MaxDesTxt");
    Bind(quickGainBtn, "CommonBigBtn_1");
    Bind(getBtn, "CommonBigBtn_2");
    Bind(getBtnLabel, "CommonBigBtn_2/Face/Title");
    layout = root->GetObject().FindChild("layout")->Get<ItemLayout>();
    closeButton->onClick.AddListener(this, &BasePanel::OnCloseClick);
    quickGainBtn->onClick.AddListener(this, &OfflinePanel::OpenQuickGain);
    getBtn->onClick.AddListener(this, &OfflinePanel::OnGetBtnClick);
}

void OfflinePanel::OnFirstFrame() {
    BeginAfk();
    item1_num->SetTextIdWithParams("offline_per_hour", Tb::Inst().AfkGainTb.CurrentAfkGain().CoinPerHour);
    limitTipLabel->SetTextIdWithParams("100194", Tb::Inst().Global.AfkMaxTimeHour);
    UpdateOfflineTime();
    UpdateRewards();
}

void OfflinePanel::OnFrame() {
    UpdateOfflineTime();
    UpdateRewards();
}

void OfflinePanel::UpdateOfflineTime() {
    int away = GameUtil::GetUtcSecondTimestamp() - ArchiveUtil::afkData().timestamp, full = Tb::Inst().Global.AfkMaxTimeHour * HOUR;
    constexpr int HEAPS = 3;  // number of sizes of the heap of coins below the character
    root->TryChangePage("heap", std::min(away * HEAPS / full, HEAPS - 1));
    SetWords(*offlineTime,
             [away, full] { return away < full ? TimeText(away, {TimeUnit::Hours, TimeUnit::Minutes}) : Language::GetTextByKey("100195"); });
}

/// Called in each frame, but rebuilds the list of earnings only once a minute.
void OfflinePanel::UpdateRewards() {
    const AfkData& afk = ArchiveUtil::afkData();
    int now = GameUtil::GetUtcSecondTimestamp();
    if (lastRefreshTime_ < afk.timestamp || (now - afk.timestamp) / MINUTE > (lastRefreshTime_ - afk.timestamp) / MINUTE) {
        lastRefreshTime_ = now;
        layout->SetItems(Tb::Inst().AfkGainTb.CurrentAfkGain().CurrentAward(now - afk.timestamp, afk.seed));
    }
    ShowPause(Pause() - (now - afk.last_award_time));
}

void OfflinePanel::ShowPause(int seconds) {
    getBtn->TryChangePage("interactable", seconds < 0 ? 0 : 1);
    SetWords(*getBtnLabel,
             [seconds] { return seconds < 0 ? Language::GetTextByKey("120053") : fmt::format("{:02}:{:02}", seconds / MINUTE, seconds % MINUTE); });
}

void OfflinePanel::OpenQuickGain(Lumora::UContent*, Lumora::FPointerEventData&) {
    static_cast<void>(PanelPort::Get().OpenUI(GUIConst::OFFLINE_FAST_PANEL));
}

void OfflinePanel::OnGetBtnClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    AfkData& afk = ArchiveUtil::afkData();
    int now = GameUtil::GetUtcSecondTimestamp();
    if (now - afk.last_award_time <= Pause()) {
        auto notice = std::make_shared<CheckBoxInfo>();
        notice->mode = CheckMode::Ok;
        notice->content = "120088";
        notice->confirmText = Language::Yes;
        if (BasePanel* box = UIManager::Instance()->OpenUI(GUIConst::CHECK_BOX)) box->Init(std::move(notice));
        return;
    }
    ItemBuffGroup award = Tb::Inst().AfkGainTb.CurrentAfkGain().CurrentAward(now - afk.timestamp, afk.seed);
    afk.timestamp = afk.last_award_time = now;
    lastRefreshTime_ = 0;  // rebuilds the list, even within the second in which it was last built
    award.Get("Get");
    if (auto* coins = GetObject().Get<SoundEvent>()) coins->Play();
    EventRecord::OnAfkAward(false);
    ShowReward(std::move(award));
}

}  // namespace Vantorel
