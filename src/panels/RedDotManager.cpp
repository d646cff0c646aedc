#include "panels/RedDotManager.h"

#include <fmt/core.h>

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/ItemGroup.h"
#include "archive/SaveUtil.h"
#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"
#include "core/data/BuffTable.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Routine.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "panels/RedDotConst.h"
#include "ui/widgets/RedDotMgr.h"

namespace Vantorel {

REGISTER_COMPONENT(RedDotManager)

using Lumora::RedDotMgr;

namespace {

void Show(const std::string& path, bool isShown) { RedDotMgr::LuaSetRedDot(isShown, path); }

std::vector<TaskData*> Tasks(TaskType type, int group = 0) { return ArchiveUtil::Task().AllTasksOfType(type, group); }

/// Whether a chest waits to be opened: `points` reach its threshold, and the player record has no flag `flag` + its number, counted from 1.
bool WaitsBox(const cfg::Item::BoxRewardsTb& boxes, const std::string& flag, int points) {
    int number = 0;
    return std::ranges::any_of(boxes.DataList(), [&](const auto& box) {
        return !ArchiveUtil::HasBActivityData(flag + std::to_string(++number)) && points >= box.Cost;
    });
}

/// Updates badges and open panels when a new day begins, in UTC or in local time. The date also changes when the server corrects the clock.
/// Also checks once a second whether the offline earnings are full, which can happen at any time.
engine::Routine FollowDays() {
    auto today = [] { return std::pair(GameUtil::GetUtcSecondTimestamp() / DAY, GameUtil::Now().day); };
    auto seen = today();
    for (;;) {
        RedDotManager::CheckOfflinePay();
        co_await engine::RealSeconds(1);
        if (seen == today()) continue;
        seen = today();
        RedDotManager::CheckRedDot();
        for (const char* open : {GUIConst::DAILY_TASK_PANEL, GUIConst::ROOKIE_TASK_PANEL, GUIConst::ACHIEVEMENT_PANEL, GUIConst::SIGNIN_PANEL})
            PanelPort::Get().Tell(open, PanelRequest::Refresh);
    }
}

}  // namespace

void RedDotManager::OnFirstFrame() {
    RedDotMgr::ClearPool();
    auto listen = [this](engine::Signal<>& event, void (*check)()) { event.Add({this, check}); };
    listen(ArchiveUtil::onItemsChanged, CheckCircuit);
    listen(ArchiveUtil::onItemsChanged, CheckChest);
    listen(ArchiveUtil::onCoinChanged, CheckCircuit);
    listen(ArchiveUtil::onSigninChanged, CheckSignin);
    listen(ArchiveUtil::onSaveLocallyChanged, CheckTask);
    listen(ArchiveUtil::onLoginChanged, CheckTask);  // the day's first login is a task itself, and may come late
    listen(ArchiveUtil::onCharacterChanged, CheckSkinTab);
    listen(ArchiveUtil::onUnlockBuffsChanged, CheckRogueBuff);
    listen(ArchiveUtil::onViewedBuffsChanged, CheckRogueBuff);
    CheckRedDot();
    Start(FollowDays());
}

void RedDotManager::CheckRedDot() {
    CheckRogueBuff();
    CheckSignin();
    CheckTask();
    CheckChest();
    CheckSkinTab();
}

void RedDotManager::CheckRogueBuff() {
    for (const auto& [id, buff] : Tb::buffTb().Buffs())
        if (buff.owner != OwnerGroup::Equipment)
            Show(fmt::format(RedDotConst::RogueBuffPath, id), ArchiveUtil::HasBuffUnlocked(id) && !ArchiveUtil::HasBuffViewed(id));
}

// --- Calendars. A badge that has just appeared also sets a flag, with which the home opens the calendar by itself ---

void RedDotManager::CheckSignin() {
    bool can = ArchiveUtil::CanSignin().canNormalSignin, isNew = can && !RedDotMgr::GetRedDotIsShown(RedDotConst::Signin);
    Show(RedDotConst::Signin, can);
    if (isNew && SaveUtil::HasKey(SaveConst::keyEverEnterGame) && SaveUtil::GetBool(SaveConst::keyEverEnterGame))
        ArchiveUtil::SetBActivityData("OpenSevenDaySignin", true);
    CheckActivitySignin();
}

void RedDotManager::CheckActivitySignin() {
    bool can = ArchiveUtil::CanActivitySignin(), isNew = can && !RedDotMgr::GetRedDotIsShown(RedDotConst::ActivitySignin);
    if (isNew && ArchiveUtil::CheckActivityUnlock("ActivitySignin")) ArchiveUtil::SetBActivityData("OpenActivitySignin", true);
    int days = ArchiveUtil::PlayerData().signin.activitySigninDays;
    Show(RedDotConst::ActivitySignin, can || WaitsBox(Tb::Inst().BoxRewardsTb, "ActivitySigninBox", days));
}

void RedDotManager::CheckOfflinePay() {
    int away = GameUtil::GetUtcSecondTimestamp() - ArchiveUtil::afkData().timestamp;
    Show(RedDotConst::OfflinePay, away >= Tb::Inst().Global.AfkMaxTimeHour * HOUR);
}

// --- Tasks ---

void RedDotManager::CheckTask() {
    ArchiveUtil::Task().UpdateTasks();
    CheckFirstGiftPack();
    CheckRookieTask();
    CheckAchievement();
    CheckDailyTask();
}

void RedDotManager::CheckFirstGiftPack() {
    if (!ArchiveUtil::CheckActivityUnlock("FirstGiftPack")) return;
    Show(RedDotConst::FirstGiftPack, std::ranges::any_of(Tasks(TaskType::FirstPackage), &TaskData::CheckSuccess));
}

void RedDotManager::CheckRookieTask() {
    if (!ArchiveUtil::CheckActivityUnlock("RookieTask")) return;
    constexpr int DAYS = 7;
    int today = ArchiveUtil::RookieTaskUnlockDay();
    for (int day = 1; day <= DAYS; ++day)
        for (TaskData* task : Tasks(TaskType::SevenDay, day))
            Show(fmt::format(RedDotConst::RookieTaskItemPath, day, task->id), task->CheckSuccess() && today >= day);

    const auto& boxes = Tb::Inst().SevenDayBoxTb;
    int points = SevenDayUtils::TotalPoints();
    bool isLastOpened = ArchiveUtil::HasBActivityData("RookieTaskBox" + std::to_string(boxes.DataList().size()));
    Show(RedDotConst::RookieTaskStageRewardPath, !boxes.DataList().empty() && points >= boxes.DataList().back().Cost && !isLastOpened);
    Show(RedDotConst::RookieTaskBox, WaitsBox(boxes, "RookieTaskBox", points));
}

void RedDotManager::CheckAchievement() {
    for (TaskData* task : Tasks(TaskType::Achievement)) Show(fmt::format(RedDotConst::AchievementPath, task->id), task->CheckSuccess());
}

void RedDotManager::CheckDailyTask() {
    int tab = 0;
    for (TaskType type : {TaskType::Daily, TaskType::Weekly}) {
        ++tab;
        for (TaskData* task : Tasks(type)) Show(fmt::format(RedDotConst::DailyTaskItemPath, tab, task->id), task->CheckSuccess());
    }
}

// --- Shop ---

void RedDotManager::CheckChest() {
    for (DisplayAreaType area : {DisplayAreaType::NormalEggByAd, DisplayAreaType::RareEggByAd}) {
        const cfg::Item::ShopItem* chest = Tb::Inst().ShopItemTb.SelectFinalItem(area);
        Show(fmt::format(RedDotConst::ChestAdPath, engine::NameOf(area)), chest && ShopManager::CheckLimit(*chest, false));
    }
    for (auto [area, won] : {std::pair{DisplayAreaType::NormalEgg, ItemType::NormalEgg}, {DisplayAreaType::RareEgg, ItemType::RareEgg}}) {
        const cfg::Item::ShopItem* chest = Tb::Inst().ShopItemTb.SelectFinalItem(area);
        // A chest that the player has won is opened here too; nothing else tells him so.
        Show(fmt::format(RedDotConst::ChestPath, engine::NameOf(area)), (chest && chest->IsFree()) || ItemUtil::Count(won) > 0);
    }
}

// --- The character. Each check visits all things, not only those that the player owns: after a change of the record, old badges must go ---

void RedDotManager::CheckSkinTab() {
    CheckSkin();
    CheckChip();
    CheckCircuit();
}

void RedDotManager::CheckSkin() {
    for (const auto& [skin, shown] : DataManager::resource().skinInfo)
        Show(fmt::format(RedDotConst::SkinPath, engine::NameOf(skin)), ArchiveUtil::HasSkinUnlocked(skin) && !ArchiveUtil::HasSkinViewed(skin));
}

void RedDotManager::CheckChip() {
    const ChipArchive& chips = ArchiveUtil::Chip();
    for (const cfg::Buff::Chip& chip : Tb::Inst().ChipTb.DataList())
        Show(fmt::format(RedDotConst::ChipPath, chip.Id), chips.CheckContainChip(chip.Id) && !chips.CheckViewed(chip.Id));
}

void RedDotManager::CheckCircuit() {
    bool isKnown = GuideManager::GuideKeyDone(GuideConst::CIRCUIT);
    for (const cfg::Buff::CircuitNode& node : Tb::Inst().CircuitBoardTb.DataList())
        Show(fmt::format(RedDotConst::CircuitNodePath, node.Id),
             isKnown && ArchiveUtil::CircuitBoard().CheckUnlockable(node.Id) && ItemGroup(node.Cost).IsEnough());
}

}  // namespace Vantorel
