#include "support/archive/TablePlayer.h"

#include <fmt/core.h>

#include <algorithm>
#include <cctype>
#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/ItemGroup.h"
#include "archive/LevelCatalogue.h"
#include "archive/SceneController.h"
#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"
#include "engine/scene/Time.h"

namespace test {

using namespace Vantorel;
using enum ItemType;

namespace {

/// Raises the event counters as an average battle does. These numbers, and those of `CoinsOfToys`, were measured with `playtest`.
void CountBattle(const LevelNumber& won) {
    constexpr std::pair<const char*, float> HAPPENS[] = {
        {"KillBrick_All", 110}, {"Combo", 3000}, {"TriggerElement_Fire", 50}, {"TriggerElement_Ice", 50}, {"TriggerElement_Thunder", 40}};
    EventRecord::OnLevelEnter(won);
    EventRecord::OnLevelVictory(won);
    for (auto [counter, times] : HAPPENS) ArchiveUtil::InsertRecord(counter, times, false);
    if (won.state() == LevelState::boss) ArchiveUtil::InsertRecord("KillBrick_Boss", 1, false);
}
int CoinsOfToys(const LevelNumber& level) {
    constexpr int PLAIN = 20, COIN_NIGHT = 200;
    if (level.type() == LevelType::Bonus) return Tb::Inst().AfkGainTb.CurrentAfkGain().CoinModeTotal;
    return level.state() == LevelState::bonus ? COIN_NIGHT : PLAIN;
}

/// Returns the gems that an advert adds to a victory: see battle/BattleOutcome.cpp.
int GemsForAdvert(const LevelNumber& level) {
    constexpr int FIRST_WIN = 100, OTHER_MODE = 50;
    if (level.type() != LevelType::MainLine) return OTHER_MODE;
    return ArchiveUtil::LevelVictoryCount(level.name) == 0 ? FIRST_WIN : 0;
}

bool Buy(DisplayAreaType area) {
    constexpr double PAUSE = 1.37;
    engine::Clock::SetDeviceUtc(engine::Time::DeviceUtc() + PAUSE);  // the shop's random choice depends on the milliseconds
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

/// Unlocks a node of the circuit board. Returns false if there is none that the player can pay for.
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

TablePlayer::TablePlayer(Adverts adverts) : adverts_(adverts) { PanelPort::Install(&panels_); }
TablePlayer::~TablePlayer() { PanelPort::Install(nullptr); }

std::string TablePlayer::Owned() {
    return fmt::format("{} {} {}", ArchiveUtil::AbilityLevel(UpgrageType::Normal), ArchiveUtil::AbilityLevel(UpgrageType::Rare),
                       ArchiveUtil::PlayerData().character.ToString());
}
int TablePlayer::Counted(const std::string& key) { return static_cast<int>(ArchiveUtil::Record().Query(key).Query(RecTime::Global, RecVal::Sum)); }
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

// --- Battles ---

TablePlayer::Done TablePlayer::Visit(int wins) {
    const int full = Tb::Inst().Global.MaxVitality;
    if (ItemUtil::Count(Vitality) < full) ArchiveUtil::SetVitality(full, GameUtil::GetUtcSecondTimestamp(), false);
    Done done;
    auto goRound = [&] {
        done.claimed += Claim();
        done.bought += Spend();
    };
    ArchiveUtil::SaveTogether([&] {  // saving the record for each coin would take most of the time
        goRound();
        for (; wins > 0; --wins) {
            Win(Choose());
            goRound();
        }
        while (TakeQuickNightPay()) ++done.claimed;
        goRound();
    });
    ForgetDetails();
    return done;
}

const LevelNumber& TablePlayer::Choose() {
    using enum LevelType;
    if (++battles_ % 3 == 0) {
        for (LevelType mode : {Bonus, Endless, Challenge})
            for (const LevelNumber& level : SceneController::GetLevels(mode))
                if (IsOpen(UnlockUtil::ToSystem(mode)) && ArchiveUtil::LevelVictoryCount(level.name) == 0) return level;
        const LevelType again = battles_ % 2 == 0 ? Bonus : Endless;
        if (IsOpen(UnlockUtil::ToSystem(again))) return SceneController::GetLevels(again).front();
    }
    return SceneController::GetLevels(MainLine)[static_cast<size_t>(ArchiveUtil::GetNextMainlineIndex())];
}

void TablePlayer::Win(const LevelNumber& level) {
    if (onNewLevel && ArchiveUtil::LevelVictoryCount(level.name) == 0) onNewLevel(level);
    ItemUtil::Use(Vitality, Tb::Inst().Global.GetVitalityConsume(level.type()));
    const int index = SceneController::FindLevel(level.name)->second;
    ItemBuffGroup pay = SubLevel::SubLevelUtil::GetVictoryRewards(index, level);
    pay.Add(Coin, CoinsOfToys(level));
    if (int gems = GemsForAdvert(level); gems > 0 && adverts_ == Adverts::ForGems && Watch()) pay.Add(Diamond, gems);
    pay.Get("Get");
    ArchiveUtil::LevelStars(level.type(), level.name, 3);
    ArchiveUtil::LevelVictory(level.name);
    CountBattle(level);

    const auto& levels = SceneController::GetLevels(LevelType::MainLine);
    const size_t next = static_cast<size_t>(index) + 1;
    if (level.type() == LevelType::MainLine && index == ArchiveUtil::GetReachedMainlineIndex() && next < levels.size())
        ArchiveUtil::SetMaxLevel(levels[next].majorLevel, levels[next].subLevel);
}

bool TablePlayer::Watch() {
    constexpr int A_DAY = 8;  // the publisher's limit
    const int today = GameUtil::GetUtcSecondTimestamp() / DAY;
    if (std::exchange(watchedAt_, today) != today) watched_ = 0;
    return watched_ < A_DAY && ++watched_;
}

void TablePlayer::ForgetDetails() {
    auto& counters = ArchiveUtil::Record().Data;
    for (const auto& [key, numbers] : std::vector(counters.begin(), counters.end()))
        if (std::isdigit(key.back())) counters.Remove(key);
}

// --- Between battles ---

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
    claims += TakeNightPay();
    ArchiveUtil::Task().UpdateTasks();
    for (const auto& task : tables.TaskTb.DataList()) {
        TaskData* state = ArchiveUtil::Task().allTasks.Find(task.Id);
        if (IsListed(task.Type) && state && state->CheckSuccess()) claims += ArchiveUtil::Task().CompleteTask(task.Id);
    }
    auto openBoxes = [&claims](const auto& boxes, const std::string& flag, int points) {
        int number = 0;
        for (const auto& box : boxes.DataList()) {
            const std::string opened = flag + std::to_string(++number);
            if (points < box.Cost || ArchiveUtil::HasBActivityData(opened)) continue;
            ArchiveUtil::SetBActivityData(opened, true);
            box.Rewards.Get("Get");
            ++claims;
        }
    };
    openBoxes(tables.SevenDayBoxTb, "RookieTaskBox", ItemUtil::Count(SevenDayPoint));
    openBoxes(tables.BoxRewardsTb, "ActivitySigninBox", ArchiveUtil::PlayerData().signin.activitySigninDays);
    return claims;
}

bool TablePlayer::TakeNightPay() {
    AfkData& away = ArchiveUtil::afkData();
    if (!IsOpen(ExternalSystem::AfkGain)) return false;
    if (away.timestamp == 0) away.Init();
    const int now = GameUtil::GetUtcSecondTimestamp();
    if (now - away.last_award_time <= Tb::Inst().Global.AfkCdMinute * MINUTE) return false;
    Tb::Inst().AfkGainTb.CurrentAfkGain().CurrentAward(now - away.timestamp, away.seed).Get("Get");
    away.timestamp = away.last_award_time = now;
    return true;
}

bool TablePlayer::TakeQuickNightPay() {
    ItemGroup price = cfg::Item::AfkGainTb::QuickAfkCost();
    if (!IsOpen(ExternalSystem::AfkGain) || !price.IsEnough()) return false;
    price.Use("Use");
    ShopManager::GetQuickPay();
    return true;
}

int TablePlayer::Spend() {
    int bought = 0;
    const bool canTrain = HasWayTo("TalentPanel"), canBuy = IsOpen(ExternalSystem::Shop);
    for (; adverts_ == Adverts::ForTraining && canTrain && CharacterManager::NextAbility(UpgrageType::Normal) && Watch(); ++bought)
        PaymentUtil::DealWithReward(RewardType::Upgrade, "");
    for (DisplayAreaType free : {DisplayAreaType::NormalEggByAd, DisplayAreaType::RareEggByAd}) {
        const auto* chest = Tb::Inst().ShopItemTb.SelectFinalItem(free);  // null before the player has opened his first rare chest
        while (adverts_ == Adverts::ForGems && canBuy && chest && chest->ArchiveData().limit > 0 && Watch()) bought += Buy(free);
    }

    while (canBuy && ItemUtil::Count(NormalEgg) > 0 && Buy(DisplayAreaType::NormalEgg)) ++bought;
    while (canTrain && Train(UpgrageType::Rare)) ++bought;
    while (canBuy && Buy(DisplayAreaType::RareEgg)) ++bought;
    while (canBuy && Buy(DisplayAreaType::DaliyShop2)) ++bought;
    while ((IsOpen(ExternalSystem::Board) && Light()) || (canTrain && Train(UpgrageType::Normal))) ++bought;
    WearChips();
    return bought;
}

void TablePlayer::WearChips() {
    auto& chips = ArchiveUtil::Chip();
    std::vector<std::pair<int, int>> best;  // by rarity and level
    for (const auto& [id, chip] : chips.allChips) best.emplace_back(static_cast<int>(chips.GetChipData(id)->rarity()) * 2 + chip.level, id);
    std::ranges::sort(best, std::greater());
    constexpr size_t PLACES = 4;
    for (size_t i = 0; i < std::min(best.size(), PLACES); ++i) {
        auto place = static_cast<EquipPos>(i + 1);
        if (const ChipData* worn = chips.GetCurrentEquipped(place); !worn || worn->id != best[i].second) chips.EquipOrReplace(place, best[i].second);
    }
}

}  // namespace test
