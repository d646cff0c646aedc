#include "support/game/TablePlayer.h"

#include <fmt/core.h>

#include <algorithm>
#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/SceneController.h"
#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"

namespace test {

using namespace Vantorel;
using enum ItemType;

namespace {

void Count(const LevelNumber& won) {
    constexpr float TOYS = 80;
    EventRecord::OnLevelVictory(won);
    ArchiveUtil::InsertRecord("KillBrick_All", TOYS, false);
}

bool Buy(DisplayAreaType area) {
    const auto* row = Tb::Inst().ShopItemTb.SelectFinalItem(area);
    ItemGroup price(row->GetFinalGroup().NewPrice);
    bool free = false;
    return row->ArchiveData().limit > 0 && ShopManager::CheckPrice(price, false) && ShopManager::CheckBuyItem(*row, free);
}

bool Train(UpgrageType track) {
    const auto* step = CharacterManager::NextAbility(track);
    if (!step || !ItemGroup(step->Cost).IsEnough()) return false;
    ItemGroup(step->Cost).Use("Use");
    CharacterManager::RaiseAbility(track);
    return true;
}

/// A node of the board.
bool Light() {
    const auto& nodes = Tb::Inst().CircuitBoardTb.DataList();
    auto node = std::ranges::find_if(nodes, [](const auto& each) {
        return ArchiveUtil::CircuitBoard().CheckUnlockable(each.Id) && ItemGroup(each.Cost).IsEnough();
    });
    if (node == nodes.end()) return false;
    ItemGroup(node->Cost).Use("Use");
    ArchiveUtil::CircuitBoard().UnlockNode(node->Id);
    return true;
}

bool IsListed(TaskType type) {
    switch (type) {
        case TaskType::SevenDay: return true;
        case TaskType::Achievement: return TablePlayer::IsOpen(ExternalSystem::Achievement);
        case TaskType::Daily:
        case TaskType::Weekly: return TablePlayer::IsOpen(ExternalSystem::DailyTask);
        default: return false;
    }
}

}  // namespace

TablePlayer::TablePlayer(bool watchesAdverts) : watchesAdverts_(watchesAdverts) { PanelPort::Install(&panels_); }
TablePlayer::~TablePlayer() { PanelPort::Install(nullptr); }

std::string TablePlayer::Owned() {
    return fmt::format("{} {} {}", ArchiveUtil::AbilityLevel(UpgrageType::Normal), ArchiveUtil::AbilityLevel(UpgrageType::Rare),
                       ArchiveUtil::PlayerData().character.ToString());
}
int TablePlayer::Counted(const std::string& key) {
    return static_cast<int>(ArchiveUtil::Record().Query(key).Query(RecTime::Global, RecVal::Sum));
}
bool TablePlayer::IsOpen(ExternalSystem feature) {
    UnlockUtil::GetEntry(feature)->CheckAndUnlock();
    return UnlockUtil::IsUnlock(feature);
}

bool TablePlayer::HasWayTo(std::string_view screen) {
    ArchiveUtil::Task().UpdateTasks();
    return std::ranges::any_of(Tb::Inst().TaskTb.DataList(), [screen](const auto& task) {
        const TaskData* state = ArchiveUtil::Task().allTasks.Find(task.Id);
        return task.Link == screen && IsListed(task.Type) && state && state->curState == TaskState::Open;
    });
}

void TablePlayer::Win() {
    const auto& tables = Tb::Inst().MainLineTb;
    const auto& challenges = SceneController::GetLevels(LevelType::Challenge);
    if (++battles_ % 3 == 0 && IsOpen(ExternalSystem::ChallengeMode) && challenges_ < challenges.size()) {
        const LevelNumber& level = challenges[challenges_++];
        if (onNewLevel) onNewLevel(level);
        Count(level);
        const auto& pay = tables.Get(level.majorLevel, level.subLevel, LevelType::Challenge);
        for (const auto* star : {&pay.FirstVictory, &pay.FirstVictoryTwo, &pay.FirstVictoryThree}) star->Get("Get");
        return;
    }
    const auto& levels = SceneController::GetLevels(LevelType::MainLine);
    const bool isNew = levels_ < levels.size();
    const LevelNumber& level = levels[isNew ? levels_++ : levels.size() - 2];  // the closing pays nothing
    if (isNew && onNewLevel) onNewLevel(level);
    Count(level);
    ArchiveUtil::SetMaxLevel(level.majorLevel, level.subLevel);
    const auto& pay = tables.Get(level.majorLevel, level.subLevel, LevelType::MainLine);
    if (isNew) pay.FirstVictory.Get("Get");
    pay.Victory.Get("Get");
}

int TablePlayer::Claim() {
    int claims = 0;
    ArchiveUtil::RefreshActivityUnlock("MainPanel");
    const auto& tables = Tb::Inst();
    if (IsOpen(ExternalSystem::SevenDaySignIn) && ArchiveUtil::PlayerData().signin.days < 7 && ArchiveUtil::CanSignin().canNormalSignin) {
        int day = ArchiveUtil::PlayerData().signin.days + 1;
        tables.DaliyRewardsTb.Get(day).Rewards.Get("Get");
        ArchiveUtil::Signin(day, false);
        ++claims;
    }
    if (IsOpen(ExternalSystem::DailySignIn) && ArchiveUtil::CanActivitySignin()) {
        tables.CumulativeRewardsTb.Get(ArchiveUtil::PlayerData().signin.activitySigninDays % 7 + 1).Rewards.Get("Get");
        ArchiveUtil::ActivitySignin();
        ++claims;
    }
    int night = GameUtil::GetUtcSecondTimestamp() / DAY;
    if (IsOpen(ExternalSystem::AfkGain) && std::exchange(paidNight_, night) != night) {
        tables.AfkGainTb.CurrentAfkGain().CurrentAward(12 * 3600, night).Get("Get");
        ++claims;
    }
    ArchiveUtil::Task().UpdateTasks();
    for (const auto& task : tables.TaskTb.DataList()) {
        TaskData* state = ArchiveUtil::Task().allTasks.Find(task.Id);
        if (IsListed(task.Type) && state && state->CheckSuccess()) claims += ArchiveUtil::Task().CompleteTask(task.Id);
    }
    for (const auto& box : tables.SevenDayBoxTb.DataList()) {
        std::string name = "Box" + std::to_string(box.Cost);
        if (ItemUtil::Count(SevenDayPoint) < box.Cost || ArchiveUtil::HasBActivityData(name)) continue;
        ArchiveUtil::SetBActivityData(name, true);
        box.Rewards.Get("Get");
        ++claims;
    }
    return claims;
}

int TablePlayer::Spend() {
    int bought = 0;
    if (!IsOpen(ExternalSystem::Shop)) return bought;
    while (ItemUtil::Count(NormalEgg) > 0 && Buy(DisplayAreaType::NormalEgg)) ++bought;
    const bool canTrain = HasWayTo("TalentPanel");
    while (canTrain && Train(UpgrageType::Rare)) ++bought;
    while (Buy(DisplayAreaType::RareEgg)) ++bought;
    while (Buy(DisplayAreaType::DaliyShop2)) ++bought;
    for (DisplayAreaType free : {DisplayAreaType::NormalEggByAd, DisplayAreaType::RareEggByAd})
        while (watchesAdverts_ && Buy(free)) ++bought;
    while ((IsOpen(ExternalSystem::Board) && Light()) || (canTrain && Train(UpgrageType::Normal))) ++bought;
    return bought;
}

void TablePlayer::WearChips() {
    auto& chips = ArchiveUtil::Chip();
    std::vector<std::pair<int, int>> best;  // by rarity and level
    for (const auto& [id, chip] : chips.allChips) best.emplace_back(static_cast<int>(chips.GetChipData(id)->rarity()) * 2 + chip.level, id);
    std::ranges::sort(best, std::greater());
    constexpr size_t PLACES = 4;
    for (size_t i = 0; i < std::min(best.size(), PLACES); ++i) chips.EquipOrReplace(static_cast<EquipPos>(i + 1), best[i].second);
}

}  // namespace test
