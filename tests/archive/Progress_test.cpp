#include <gtest/gtest.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>

#include "archive/CharacterManager.h"
#include "archive/EventRecord.h"
#include "archive/ItemGroup.h"
#include "archive/LevelNumber.h"
#include "archive/SceneController.h"
#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "core/PanelPort.h"
#include "core/data/GlobalGroup.h"
#include "engine/base/Json.h"
#include "engine/scene/Time.h"
#include "support/archive/Account.h"
#include "support/archive/Features.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {

struct ProgressTest : test::GameTest {
    static TaskState StateOf(int task) { return ArchiveUtil::Task().allTasks.Find(task)->curState; }
};

TEST_F(ProgressTest, WeeklyTasksReopenEverySeventhDay) {
    constexpr int FIRST_OF_JULY = 1782864000 + 12 * 3600, TASK = 300003;  // 1 July 2026, 12:00 UTC
    SetTime(FIRST_OF_JULY);
    ArchiveUtil::Task().UpdateTasks();
    std::vector<int> reopened;
    for (int day = 1; day <= 15; ++day) {
        SetTime(FIRST_OF_JULY + (day - 1) * DAY);
        ArchiveUtil::Task().UpdateTasks();
        TaskData& task = *ArchiveUtil::Task().allTasks.Find(TASK);
        if (day > 1 && task.curState != TaskState::Complete) reopened.push_back(day);
        task.curState = TaskState::Complete;
    }
    EXPECT_EQ(reopened, (std::vector{8, 15}));
}

TEST_F(ProgressTest, AWeeksWinsPayOnce) {
    constexpr int FIRST_OF_JULY = 1782864000 + 12 * 3600, TASK = 300001;  // 1 July 2026, 12:00 UTC
    auto win = [] {
        ArchiveUtil::Record().CheckRefresh();  // as a battle does
        for (int i = 0; i < 100; ++i) EventRecord::OnLevelVictory(LevelNumber(1, 1, LevelType::MainLine));
    };
    int paid = 0;
    auto claim = [&] {
        ArchiveUtil::Task().UpdateTasks();
        ArchiveUtil::Task().allTasks.Find(TASK)->CheckSuccess();
        if (StateOf(TASK) == TaskState::Success) paid += ArchiveUtil::Task().CompleteTask(TASK);
    };
    SetTime(FIRST_OF_JULY);
    win();
    for (int day : {1, 2, 6}) {
        SetTime(FIRST_OF_JULY + day * DAY);
        claim();
    }
    EXPECT_EQ(paid, 1);
    SetTime(FIRST_OF_JULY + 7 * DAY);
    win();
    for (int day : {7, 8, 9}) {
        SetTime(FIRST_OF_JULY + day * DAY);
        claim();
    }
    EXPECT_EQ(paid, 2);

    // Another device takes over the player record in the middle of a week. The wins of this week must not pay once more.
    engine::Json saved = ArchiveUtil::PlayerData().ToJson();
    SetTime(FIRST_OF_JULY + 11 * DAY);
    PlayerData copy;
    copy.LoadFromJson(saved);
    ArchiveUtil::ReplaceLocalSaving(copy);
    win();
    for (int day : {11, 16, 17, 18, 19}) {
        SetTime(FIRST_OF_JULY + day * DAY);
        claim();
    }
    EXPECT_EQ(paid, 2);
}

TEST_F(ProgressTest, LoggingInTodayCounts) {
    test::Account player;
    ArchiveUtil::OnLogin();
    ArchiveUtil::Task().UpdateTasks();
    EXPECT_EQ(StateOf(200005), TaskState::Open);
    SetTime(START + DAY);
    ArchiveUtil::OnLogin();
    ArchiveUtil::Task().UpdateTasks();
    EXPECT_EQ(StateOf(200005), TaskState::Success);
    EXPECT_EQ(ArchiveUtil::PlayerData().continuousLoginDays, 2);
    EXPECT_TRUE(ArchiveUtil::Task().CompleteTask(200005));
    ExpectLog("Task Not Success : 200005");
    EXPECT_FALSE(ArchiveUtil::Task().CompleteTask(200005));
    SetTime(START + 3 * DAY);
    ArchiveUtil::OnLogin();
    EXPECT_EQ(ArchiveUtil::PlayerData().continuousLoginDays, 1) << "a missed day ends the row";
    EXPECT_EQ(ArchiveUtil::PlayerData().totalLoginDays, 3);
}

// The player visits at 21:00 and at 08:00 in Tokyo, on one day in UTC. The game stays open in between, so that the second visit is no login.
TEST_F(ProgressTest, TheNextMorningIsANewDay) {
    engine::Clock::SetZoneOffset(9 * 3600);
    test::Account player;
    SetTime(START + 4 * 3600);
    ArchiveUtil::OnLogin();
    ArchiveUtil::Task().UpdateTasks();
    EXPECT_EQ(StateOf(200005), TaskState::Open);
    SetTime(START + 15 * 3600);
    for (int often = 0; often < 3; ++often) ArchiveUtil::Task().UpdateTasks();
    EXPECT_EQ(StateOf(200005), TaskState::Success);
    EXPECT_EQ(ArchiveUtil::Record().Query("DailyLogin").global.sum, 1) << "once";
    EXPECT_EQ(ArchiveUtil::PlayerData().totalLoginDays, 1);
}

TEST_F(ProgressTest, ATaskLooksDoneOnlyWhenItIs) {
    constexpr int SPENDS_3_MILLION = 100017;
    ArchiveUtil::Task().UpdateTasks();
    auto shownAfter = [&](int coins) {
        EventRecord::OnItemUse(ItemType::Coin, coins);
        return ArchiveUtil::Task().allTasks.Find(SPENDS_3_MILLION)->GetNumberString();
    };
    EXPECT_EQ(shownAfter(12345), "12.3K/3.0M");
    EXPECT_EQ(shownAfter(2987000), "2.9M/3.0M");
    EXPECT_EQ(shownAfter(655), "3.0M/3.0M");
}

TEST_F(ProgressTest, WhatHasLostItsRowIsKeptAndPassedBy) {
    ArchiveUtil::Task().allTasks.Add(42, {42, TaskState::Open});
    ArchiveUtil::Task().UpdateTasks();
    EXPECT_TRUE(ArchiveUtil::Task().allTasks.Contains(42));
    float attack = CharacterManager::currentGlobalGroup().atk;
    ArchiveUtil::Chip().allChips.Add(42, {42, 3});
    ArchiveUtil::Chip().EquipOrReplace(EquipPos::Left1, 42);
    ArchiveUtil::CircuitBoard().allNodes.Add(9901);
    ArchiveUtil::CharacterChanged();
    EXPECT_EQ(CharacterManager::currentGlobalGroup().atk, attack);
    ExpectLog("no chip 42");
    EXPECT_EQ(ArchiveUtil::Chip().UpgradeOrGetNewChip(42), nullptr);
}

TEST_F(ProgressTest, CountersKnowTheirPeriods) {
    RecordData& record = ArchiveUtil::Record();
    record.Insert("X", 5);
    record.Insert("X", 3);
    record.EndSum(RecTime::Round);
    const NumGroupOfTime& x = record.Query("X");
    EXPECT_EQ(std::vector({x.round.sum, x.round.min, x.round.max, x.daily.sum}), (std::vector{0.0f, 3.0f, 8.0f, 8.0f}));
    LevelNumber level(1, 1, LevelType::Challenge);
    EventRecord::OnLevelStar(level, 3);
    EventRecord::OnLevelStar(level, 2);
    EXPECT_EQ(record.Query("LevelStar_All_3").global.sum, 1);
    EXPECT_EQ(record.Query("LevelStar_Challenge_1_1_2").global.sum, 1);
}

TEST_F(ProgressTest, EveryKeyThatCountsMayBeAskedFor) {
    LevelNumber level = SceneController::GetLevels(LevelType::Challenge)[0];
    EventRecord::OnLevelStar(level, 3);
    EventRecord::OnLevelRevive(level);
    EventRecord::RankEnter(LevelType::Endless, 7);
    EventRecord::OnTaskComplete(Tb::Inst().TaskTb.Get(200001));
    EventRecord::OnPurchase(Tb::Inst().ShopItemTb.Get(10041));  // the `MainType` of this offer has no name
    for (int times = 0; times < 2; ++times) ArchiveUtil::Chip().UpgradeOrGetNewChip(1001);
    ArchiveUtil::CircuitBoard().UnlockNode(105);
    EventRecord::OnAfkAward(true);
    EventRecord::UpdateTotalBall(SkillType::BombSkill, ElementType::Fire, 1);
    EventRecord::OnTriggerReflect(DamageType::Melt);
    EventRecord::OnBallAccelerat(2);
    EventRecord::OnCombo(1);
    for (const auto& [key, count] : ArchiveUtil::Record().Data) EXPECT_TRUE(KeyDef::CanBeCounted(key)) << key;
    for (const char* key : {"", "Combos", "Combo_All", "KillBrick", "KillBrick_", "KillBrick_Fire", "LevelVictory_MainLine_9_9", "LevelStar_All",
                            "ChipGet_42", "LevelStar_All_All", "RankEnter_All_1", "EnterUI_All", "ButtonClick_Play"})
        EXPECT_FALSE(KeyDef::CanBeCounted(key)) << key;
}

// A new day of the calendar (`ActivitySignin`) begins at midnight in the player's time zone, one of the seven daily gifts (`Signin`) at midnight UTC.
TEST_F(ProgressTest, ThereAreTwoMidnights) {
    engine::Clock::SetZoneOffset(9 * 3600);
    constexpr int MIDNIGHT = START + 7 * 3600;  // in Tokyo, at 15:00 UTC
    auto claimable = [this](int time) {
        SetTime(time);
        return std::pair(ArchiveUtil::CanActivitySignin(), ArchiveUtil::CanSignin().canNormalSignin);
    };
    SetTime(MIDNIGHT - 300);
    ArchiveUtil::ActivitySignin();
    ArchiveUtil::Signin(1, false);
    EXPECT_EQ(claimable(MIDNIGHT - 1), std::pair(false, false));
    EXPECT_EQ(claimable(MIDNIGHT + 300), std::pair(true, false));
    EXPECT_EQ(claimable(MIDNIGHT + 9 * 3600 - 1), std::pair(true, false));
    EXPECT_EQ(claimable(MIDNIGHT + 9 * 3600), std::pair(true, true));
}

TEST_F(ProgressTest, AnAdvertDoublesTheSignIn) {
    auto coins = [] { return ItemUtil::Count(ItemType::Coin); };
    int reward = Tb::Inst().DaliyRewardsTb.Get(1).Rewards.Items.Get(ItemType::Coin), before = coins();
    PaymentUtil::DealWithReward(RewardType::SigninDouble, "");
    EXPECT_EQ(coins(), before + 2 * reward);
    EXPECT_EQ(ArchiveUtil::PlayerData().signin.days, 1);
    EXPECT_FALSE(ArchiveUtil::CanSignin().canSignin);

    SetTime(START + DAY);
    ArchiveUtil::Signin(2, false);
    int diamonds = ItemUtil::Count(ItemType::Diamond);
    PaymentUtil::DealWithReward(RewardType::SigninDouble, "");
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), diamonds + 10);
    EXPECT_EQ(ArchiveUtil::PlayerData().signin.days, 2);

    ArchiveUtil::Signin(7, false);  // the last day can be doubled, too
    PaymentUtil::DealWithReward(RewardType::SigninDouble, "");
    EXPECT_TRUE(ArchiveUtil::PlayerData().signin.isDouble);
}

TEST_F(ProgressTest, AnAdvertIsThePriceOfChestsAndNodes) {
    const auto* chest = Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::NormalEggByAd);
    int left = chest->ArchiveData().limit;
    PaymentUtil::DealWithReward(RewardType::NormalEgg, std::to_string(chest->Id));
    EXPECT_EQ(ArchiveUtil::Chip().allChips.size(), 1u);
    EXPECT_EQ(chest->ArchiveData().limit, left - 1);
    SetTime(START + DAY);
    PaymentUtil::DealWithReward(RewardType::NormalEgg, std::to_string(chest->Id));
    EXPECT_EQ(chest->ArchiveData().limit, left - 1) << "what the last day sold doesn't count for the new one";
    PaymentUtil::DealWithReward(RewardType::UpgradeCircuit, "101");
    EXPECT_TRUE(ArchiveUtil::CircuitBoard().CheckUnlockable(102));
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), 1000);
    ExpectLog("RewardType(None) has not action");
    PaymentUtil::DealWithReward(RewardType::None, "");
}

TEST_F(ProgressTest, ARefusedPurchaseShowsNoReward) {
    struct Panels : PanelPort {
        Panels() { Install(this); }
        ~Panels() override { Install(nullptr); }
        bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo>) override {
            rewards += id == "RewardPanel";
            return true;
        }
        int rewards = 0;
    } panels;
    const auto* chest = Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::NormalEggByAd);
    int left = chest->ArchiveData().limit;
    for (int time = 0; time <= left; ++time) PaymentUtil::DealWithReward(RewardType::NormalEgg, std::to_string(chest->Id));
    EXPECT_EQ(panels.rewards, left);
}

TEST_F(ProgressTest, OrdersAreDeliveredEachForItself) {
    ExpectLog("expected kind:count, found \"broken\"");
    EXPECT_EQ(PaymentUtil::DealWithPayment(R"({"result":1,"payment_list":{
        "a":{"order_type":2,"reward_goodscount":1,"reward_goodsid":"broken"},
        "b":{"order_type":2,"reward_goodscount":1,"reward_goodsid":"500002:4"},
        "c":{"order_type":1}}})"),
              2);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 4);
    EXPECT_FALSE(ArchiveUtil::PlayerData().metaData.deliveredOrders.Contains("c")) << "what was bought is delivered elsewhere";
}

TEST_F(ProgressTest, TheMoneyBoxFillsOnce) {
    EXPECT_EQ(ArchiveUtil::MoneyBoxGetProgress(), ArchiveUtil::MoneyBoxProgress());
    ArchiveUtil::UpdateActivityUnlock("MoneyBox", ArchiveUtil::NOW);
    EXPECT_TRUE(ArchiveUtil::CheckFirstUnlockActivity("MoneyBox"));
    EXPECT_FALSE(ArchiveUtil::CheckFirstUnlockActivity("MoneyBox"));
    ArchiveUtil::MoneyBoxAddDiamond(500);
    EXPECT_EQ(ArchiveUtil::MoneyBoxGetProgress().current, 100);
    EXPECT_TRUE(ArchiveUtil::HasBActivityData("OpenMoneyBox"));
    ArchiveUtil::MoneyBoxLevelUp();
    EXPECT_EQ(ArchiveUtil::MoneyBoxGetProgress().current, 40);
}

TEST_F(ProgressTest, StaminaStartsItsClockWhenItFirstDrops) {
    ArchiveUtil::AddVitality(5);
    SetTime(START + 500);
    ArchiveUtil::SubstractVitality(5);
    EXPECT_NE(ArchiveUtil::PlayerData().vitality.timestamp, START + 500);
    ArchiveUtil::SubstractVitality(5);
    EXPECT_EQ(ArchiveUtil::PlayerData().vitality.timestamp, START + 500);
}

TEST_F(ProgressTest, EveryNodeAndEveryChipIsFelt) {
    auto strength = [] {
        return engine::WriteJsonText(CharacterManager::currentGlobalGroup()) + engine::WriteJsonText(CharacterManager::currentCharacterBuffs());
    };
    for (const auto& node : Tb::Inst().CircuitBoardTb.DataList()) {
        std::string before = strength();
        ArchiveUtil::CircuitBoard().UnlockNode(node.Id);
        EXPECT_NE(strength(), before) << node.Id;
    }
    for (const auto& chip : Tb::Inst().ChipTb.DataList()) {
        std::string before = strength();
        ArchiveUtil::Chip().UpgradeOrGetNewChip(chip.Id);
        EXPECT_NE(strength(), before) << chip.Id << " helps a little from the drawer, too";
        before = strength();
        ArchiveUtil::Chip().EquipOrReplace(EquipPos::Left1, chip.Id);
        EXPECT_NE(strength(), before) << chip.Id;
        ArchiveUtil::Chip().RemoveEquip(EquipPos::Left1);
        EXPECT_EQ(strength(), before) << chip.Id;
    }
}

TEST_F(ProgressTest, EveryFeatureOpensWithWins) {
    EXPECT_TRUE(UnlockUtil::GetEntry(ExternalSystem::MainLineMode)->NeedUnlock());
    const auto* endless = UnlockUtil::GetEntry(ExternalSystem::EndlessMode);
    EXPECT_FALSE(endless->NeedUnlock());
    EXPECT_EQ(endless->UnlockHint(), "Opens after 10 wins");
    test::WinUntil(ExternalSystem::EndlessMode);
    endless->CheckAndUnlock();
    EXPECT_TRUE(endless->IsUnlock());
    ExpectLog("Is Not Guiding + EndlessMode");
    endless->EndGuide();
}

// Of several activities that open together, the home announces only the first.
TEST_F(ProgressTest, NoWinOpensTooMuch) {
    constexpr int MOST = 3;
    auto isActivity = [](ExternalSystem system) { return std::ranges::count(UnlockUtil::AllActivitys(), system, &UnlockUtil::Activity::system) > 0; };
    std::map<int, std::vector<std::string>> features, activities;
    for (const auto& feature : Tb::Inst().SystemUnlockEntryTb.DataList()) {
        if (feature.Type == ExternalSystem::FirstPackage || feature.UnlockCondition.Target == 0) continue;  // that package has no panel
        // The player opens his first chest in the tutorial of the shop.
        bool isByChest = feature.UnlockCondition.Query == "EggOpen_All";
        int wins = isByChest ? UnlockUtil::GetEntry(ExternalSystem::Shop)->UnlockCondition.Target : feature.UnlockCondition.Target;
        features[wins].push_back(engine::NameOf(feature.Type));
        if (isActivity(feature.Type)) activities[wins].push_back(engine::NameOf(feature.Type));
    }
    for (const auto& [wins, names] : features) EXPECT_LE(names.size(), MOST) << "win " << wins << ": " << testing::PrintToString(names);
    for (const auto& [wins, names] : activities) EXPECT_EQ(names.size(), 1u) << "win " << wins << ": " << testing::PrintToString(names);
}

TEST_F(ProgressTest, RookieTasksOpenDayByDayFromTheirActivity) {
    auto states = [](int day) {
        ArchiveUtil::Task().UpdateTasks();
        std::set<TaskState> found;
        for (const TaskData* task : ArchiveUtil::Task().AllTasksOfType(TaskType::SevenDay, day)) found.insert(task->curState);
        return found;
    };
    EXPECT_TRUE(ArchiveUtil::RefreshActivityUnlock("MainPanel").empty());
    EXPECT_EQ(states(1), std::set{TaskState::Locked}) << "the activity has not begun";
    for (int win = 0; win < 8; ++win) EventRecord::OnLevelVictory(LevelNumber(1, 1, LevelType::MainLine));
    EXPECT_TRUE(ArchiveUtil::RefreshActivityUnlock("MainPanel").empty()) << "its seven days begin when there is a screen for them";
    struct AllPanels : PanelPort {
        bool HasPanel(std::string_view) override { return true; }
    } panels;
    PanelPort::Install(&panels);
    std::vector<ExternalSystem> opened = ArchiveUtil::RefreshActivityUnlock("MainPanel");
    PanelPort::Install(nullptr);
    EXPECT_EQ(std::ranges::count(opened, ExternalSystem::SevenDayTask), 1);
    EXPECT_TRUE(ArchiveUtil::RefreshActivityUnlock("MainPanel").empty()) << "each opens once";
    EXPECT_FALSE(states(1).contains(TaskState::Locked));
    EXPECT_EQ(states(2), std::set{TaskState::Locked});
    SetTime(START + DAY);
    EXPECT_FALSE(states(2).contains(TaskState::Locked));
    SetTime(START + (Tb::Inst().Global.SevenDayDisplay + 1) * DAY);
    for (int day : {1, 7}) EXPECT_EQ(states(day), std::set{TaskState::Closed});
}

}  // namespace
