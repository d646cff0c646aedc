#include "panels/meta/RankPanel.h"

#include <fmt/core.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/SaveUtil.h"
#include "battle/levels/EndlessEntries.h"
#include "core/Durations.h"
#include "core/Language.h"
#include "panels/ColorPrice.h"
#include "panels/Copies.h"
#include "panels/Words.h"
#include "panels/meta/LevelStart.h"

namespace Vantorel {

REGISTER_COMPONENT(RankPanel)

using Lumora::UText;

namespace {

/// Pages of a row's controller "bgColor": the first two alternate from row to row, the third marks the player's own row.
enum Ground { FIRST_GROUND, SECOND_GROUND, OWN_GROUND };
constexpr int NO_MEDAL = 3;  // page of the controller "numColor" from rank 4 on; the first three ranks have a page each

/// Returns a text about the player's account. `key`: "aid" (its number) or "username".
std::string OwnText(const char* key) { return ArchiveUtil::GetBaseMessage().at(key).get<std::string>(); }

}  // namespace

void RankPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(countDownText, "Banner/TimeInfo_2/Time");
    Bind(layout, "RankList/View/Content");
    Bind(cellPrefab, "RankList/View/Content/ListCell");
    Bind(myCell, "BottomCell");
    Bind(goButton, "BtnBG/CommonBigBtn");
    Bind(closeButton, "CommonBackBtn");
    Bind(entriesLayout, "Banner/EntriesLayout");
    Bind(iconNum, "BtnBG/CommonBigBtn/Face/CommonIconNum");
}

LevelType RankPanel::Type() const {
    const auto* shown = Info<RankPanelInfo>();
    return shown ? shown->levelType : LevelType::Endless;
}

int RankPanel::ModePage() const { return Type() == LevelType::Challenge ? 1 : 0; }

void RankPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    closeButton->onClick.AddListener(this, &BasePanel::OnCloseClick);
    Ask();
}

void RankPanel::Ask() {
    day_ = GameUtil::UtcNextDay();
    RankUtils::QueryRankData(Type(), [panel = engine::Ref<RankPanel>(this)](const std::vector<RankUtils::Row>* list) {
        if (panel) panel->InitRankList(list);
    });
}

void RankPanel::OnFirstFrame() {
    if (!info) Init(nullptr);  // links open the panel without `Init`
}

void RankPanel::InitRankList(const std::vector<RankUtils::Row>* rankList) {
    root->TryChangePage("mode", ModePage(), true);
    root->TryChangePage("list", rankList ? 1 : 0, true);
    DestroyAll(rows_);
    myNum = NO_RANK;
    myScore = "0";
    for (int num = 1; rankList && num <= static_cast<int>(rankList->size()); ++num) {
        Lumora::UComponent& cell = CopyOf(*cellPrefab);
        SetCellPage(cell, num, rankList->at(static_cast<size_t>(num - 1)));
        rows_.emplace_back(&cell);
    }
    InitEndless();
    SetCellPage(*myCell, myNum, {OwnText("aid"), OwnText("username"), myScore});
}

void RankPanel::SetCellPage(Lumora::UComponent& cell, int num, const RankUtils::Row& row) {
    bool isOwn = row.aid == OwnText("aid");
    if (isOwn) {
        if (num != myNum) RecordRank(num);
        myNum = num;
        myScore = row.score;
    }
    cell.TryChangePage("mode", ModePage(), true);
    cell.TryChangePage("bgColor", isOwn ? OWN_GROUND : num % 2 == 1 ? FIRST_GROUND : SECOND_GROUND, true);
    cell.TryChangePage("numColor", std::min(num - 1, NO_MEDAL), true);
    SetWords(*cell.GetChildWithPath<UText>("_RankNum"), [num] { return num == NO_RANK ? Language::GetTextByKey("rank_none") : std::to_string(num); });
    cell.GetChildWithPath<UText>("_PlayerName")->SetText(row.username);
    cell.GetChildWithPath<UText>("_ScoreNum")->SetText(row.score);
}

/// Counts the player's rank as an event, but only if it differs from the last counted rank.
void RankPanel::RecordRank(int num) const {
    const char* key = Type() == LevelType::Challenge ? SaveConst::keyChallengeRank : SaveConst::keyEndlessRank;
    if (SaveUtil::HasKey(key) && SaveUtil::GetInt(key) == num) return;
    EventRecord::RankEnter(Type(), num);
    SaveUtil::SetInt(key, num);
}

// --- The way into an endless run ---

void RankPanel::InitEndless() {
    // A disabled button reports an invalid click: the listener then offers stamina.
    for (auto* press : {&goButton->onClick, &goButton->onInvalidClick}) press->SetListener(this, &RankPanel::OnGoClick);
    iconNum->Init(ItemType::Vitality, LevelStart::Price(LevelType::Endless));
    entriesLayout->Init(EndlessEntries(GameUtil::DailySeed()));
    ShowPrice();
}

void RankPanel::ShowPrice() {
    bool canPay = LevelStart::CanPay(LevelType::Endless);
    goButton->SetInteractable(canPay);
    ColorPrice(*iconNum->num, canPay);
}

void RankPanel::OnGoClick(Lumora::UContent*, Lumora::FPointerEventData&) { static_cast<void>(LevelStart::Enter(LevelType::Endless, 0)); }

// --- The day ---

void RankPanel::OnFrame() {
    countDownText->SetText(TimeLeft(RankUtils::CountDown()));
    ShowPrice();  // stamina regenerates with time, and can be bought in a panel above
    if (day_ != GameUtil::UtcNextDay()) Ask();  // a new day: another list, and other rules in the run
}

std::string RankPanel::TimeLeft(int seconds) {
    std::string days = seconds >= DAY ? std::to_string(seconds / DAY) + "." : "";
    return fmt::format("{}{:02}:{:02}:{:02}", days, seconds / HOUR % 24, seconds / MINUTE % 60, seconds % 60);
}

}  // namespace Vantorel
