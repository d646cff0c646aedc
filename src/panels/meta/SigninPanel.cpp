#include "panels/meta/SigninPanel.h"

#include <algorithm>
#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/PanelInfos.h"
#include "archive/tables/Tables.h"
#include "panels/GUIConst.h"
#include "panels/RedDotConst.h"
#include "panels/RedDotManager.h"
#include "panels/UIManager.h"
#include "panels/meta/MainPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(DailyAward)
REGISTER_COMPONENT(SigninPanel)

namespace {

constexpr int DAYS = 7;
constexpr const char* CLAIM_BUTTON = "button1/CommonSmallBtn";

/// Pages of a day's controllers "color" and "lock". Only a day whose reward can be claimed shows its button.
enum SigninLook { GIFT, CALENDAR, TODAY };
enum Lock { AHEAD, CLAIMED, CLAIMABLE };

}  // namespace

void SigninPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(closeButton, "CommonCloseBtn");
    Bind(title, "title/title");
    boxes = root->GetObject().FindChild("baoxiang")->Get<BoxBar>();
    for (int day = 1; day <= DAYS; ++day) Bind(rewardCells.emplace_back(), "qitianlayout/day" + std::to_string(day) + "/normal");
    closeButton->onClick.AddListener(this, &BasePanel::OnCloseClick);
}

void SigninPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    const auto* shown = Info<SigninInfo>();
    if (!shown) return;
    root->TryChangePage("baoxiang", shown->mode == SigninMode::SevenDaysSignin ? 0 : 1, true);
    if (shown->mode == SigninMode::SevenDaysSignin) InitCycleSignin();
    else InitActivitySignin();
}

void SigninPanel::OnRequest(PanelRequest request) {
    const auto* shown = Info<SigninInfo>();
    if (request != PanelRequest::Refresh || !shown) return;
    if (shown->mode == SigninMode::SevenDaysSignin) RefreshCycleSignin();
    else RefreshActivitySignin();
}

/// Clears the flag that makes the home scene open this calendar without a tap, because the player has now seen it.
void SigninPanel::BeforeClose() {
    if (const auto* shown = Info<SigninInfo>())
        ArchiveUtil::SetBActivityData(shown->mode == SigninMode::SevenDaysSignin ? "OpenSevenDaySignin" : "OpenActivitySignin", false);
}

void SigninPanel::ShowRewards(const cfg::Item::DaliyRewardsTb& days, int look) {
    for (int day = 1; day <= DAYS; ++day) {
        Lumora::UComponent& cell = *rewardCells[static_cast<size_t>(day - 1)];
        cell.TryChangePage("color", look, true);
        auto* award = cell.GetObject().Get<DailyAward>();
        award->SetItems(days.Get(day).Rewards);
        award->SetTitle(std::to_string(day));
    }
}

void SigninPanel::ShowDay(int current, int look, bool canClaim, void (SigninPanel::*claim)(Lumora::UContent*, Lumora::FPointerEventData&)) {
    curDay_ = current;
    for (int day = 1; day <= DAYS; ++day) {
        Lumora::UComponent& cell = *rewardCells[static_cast<size_t>(day - 1)];
        bool isToday = day == current;
        cell.TryChangePage("color", isToday ? TODAY : look, true);
        cell.TryChangePage("lock", day > current ? AHEAD : isToday && canClaim ? CLAIMABLE : CLAIMED, true);
        if (isToday && canClaim) cell.GetChildWithPath<Lumora::UButton>(CLAIM_BUTTON)->onClick.SetListener(this, claim);
    }
}

void SigninPanel::Pay(const ItemBuffGroup& reward) {
    ShowReward(reward);
    reward.Get("Get");
}

// --- Seven gifts ---

void SigninPanel::InitCycleSignin() {
    title->SetTextId("100029");
    ShowRewards(Tb::Inst().DaliyRewardsTb, GIFT);
    RefreshCycleSignin();
}

void SigninPanel::RefreshCycleSignin() {
    bool canClaim = ArchiveUtil::CanSignin().canNormalSignin;
    ShowDay(std::min(DAYS, ArchiveUtil::PlayerData().signin.days + (canClaim ? 1 : 0)), GIFT, canClaim, &SigninPanel::OnCheckinCycleSignin);
}

void SigninPanel::OnCheckinCycleSignin(Lumora::UContent*, Lumora::FPointerEventData&) {
    if (!ArchiveUtil::CanSignin().canNormalSignin) return;
    Pay(Tb::Inst().DaliyRewardsTb.Get(curDay_).Rewards);
    ArchiveUtil::Signin(curDay_, false);
    RedDotManager::CheckSignin();
    RefreshCycleSignin();
    if (auto* home = UIManager::Instance()->Get<MainPanel>(GUIConst::MAIN_PANEL)) home->RefreshBtnActive();
}

// --- The calendar ---

void SigninPanel::InitActivitySignin() {
    title->SetTextId("100001");
    boxes->SetBoxes(Tb::Inst().BoxRewardsTb, BoxAwardMode::ActivitySignin);
    ShowRewards(Tb::Inst().CumulativeRewardsTb, CALENDAR);
    for (const auto& cell : rewardCells) cell->GetChildWithPath<Lumora::UButton>(CLAIM_BUTTON)->SetRedKey(RedDotConst::ActivitySignin);
    RefreshActivitySignin();
}

void SigninPanel::RefreshActivitySignin() {
    int claims = ArchiveUtil::PlayerData().signin.activitySigninDays;
    bool canClaim = ArchiveUtil::CanActivitySignin();
    ShowDay((claims + (canClaim ? 1 : 0) - 1) % DAYS + 1, CALENDAR, canClaim, &SigninPanel::OnCheckActivitySignin);
    boxes->SetPoints(claims);
}

void SigninPanel::OnCheckActivitySignin(Lumora::UContent*, Lumora::FPointerEventData&) {
    if (!ArchiveUtil::CanActivitySignin()) return;
    Pay(Tb::Inst().CumulativeRewardsTb.Get(curDay_).Rewards);
    ArchiveUtil::ActivitySignin();
    RefreshActivitySignin();
}

}  // namespace Vantorel
