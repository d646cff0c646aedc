#include "panels/meta/RookieTaskPanel.h"

#include <fmt/core.h>

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/RedDotConst.h"
#include "panels/TimeText.h"
#include "panels/UIManager.h"
#include "panels/Words.h"
#include "panels/meta/MainPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(RookieTaskPanel)

void RookieTaskPanel::OnCreated() {
    TaskPanel::OnCreated();
    Bind(closeBtn, "CommonCloseBtn");
    Bind(boxes, "baoxiang");
    Bind(boxReward, "baoxiang/reward");
    Bind(pointTxt, "baoxiang/PointTxt");
    Bind(boxRewardPoint, "baoxiang/MaxPoint");
    Bind(closeTimeTxt, "CloseTimeTxt/Time");
    for (int day = 1; day <= DAYS; ++day) {
        auto& button = selectButton[static_cast<size_t>(day - 1)];
        Bind(button, fmt::format("buttonselected/Button{}", day));
        button->SetRedKey(fmt::format(RedDotConst::RookieTaskTabKey, day));
    }
    closeBtn->onClick.AddListener(this, &BasePanel::OnCloseClick);
}

void RookieTaskPanel::OnFirstFrame() {
    InitBoxes();
    TaskPanel::OnFirstFrame();
    Start(FollowTime());
}

// --- Chests ---

void RookieTaskPanel::InitBoxes() {
    boxes->SetBoxes(Tb::Inst().SevenDayBoxTb, BoxAwardMode::RookieTask);
    BoxAward& last = LastBox();
    last.component->SetVisibility(Lumora::EVisibility::Collapsed);
    boxRewardPoint->SetText(std::to_string(last.day));
    boxReward->Init(last.items);
    boxReward->Button().SetRedKey(RedDotConst::RookieTaskStageRewardKey);
    boxReward->Button().onClick.AddListener(&last, &BoxAward::OnRewardClick);
}

bool RookieTaskPanel::CanGetStageReward() const { return LastBox().isOpen && LastBox().canReward; }

// --- Tasks ---

std::vector<TaskData*> RookieTaskPanel::DataList(int tab) const { return ByState(TaskType::SevenDay, tab + 1); }

void RookieTaskPanel::Refresh() {
    int points = SevenDayUtils::TotalPoints();
    pointTxt->SetText(std::to_string(points));
    boxes->SetPoints(points);
    boxReward->Button().Tooltip().SetEnabled(!CanGetStageReward());
    boxReward->SetDone(!LastBox().canReward);
    TaskPanel::Refresh();
}

// --- Time ---

engine::Routine RookieTaskPanel::FollowTime() {
    while (true) {
        UnlockDays();
        int left = ArchiveUtil::RookieTaskLastTime();
        SetWords(*closeTimeTxt, [left] { return DeltaTimeDHMS(left); });
        UIManager& panels = *UIManager::Instance();
        if (left < 0 && panels.GetCurrentPanel() == panelID) {  // not while another panel lies above
            Close();
            if (auto* home = panels.Get<MainPanel>(GUIConst::MAIN_PANEL)) home->RefreshBtnActive();
            co_return;
        }
        co_await engine::Seconds(1);
    }
}

void RookieTaskPanel::UnlockDays() {
    int today = ArchiveUtil::RookieTaskUnlockDay();
    for (int day = 1; day <= DAYS; ++day) {
        Lumora::UButton& button = *selectButton[static_cast<size_t>(day - 1)];
        SetUsable(button, day <= today, "NOT_UNLOCKED");
        button.TryChangePage("locked", day <= today ? 0 : 1, true);
    }
}

std::string RookieTaskPanel::DeltaTimeDHMS(int seconds) {
    using enum TimeUnit;
    return seconds >= DAY    ? TimeText(seconds, {Days, Hours})
           : seconds >= HOUR ? TimeText(seconds, {Hours, Minutes})
                             : TimeText(seconds, {Minutes, Seconds});
}

}  // namespace Vantorel
