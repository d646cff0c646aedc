// A keen player's first seven days by the tables alone: five wins a day, everything claimed, and all that is earned spent. Shows what the week
// pays, and that the player never stands before a shop with nothing to want.

#include <gtest/gtest.h>

#include <utility>

#include "archive/CharacterManager.h"
#include "archive/EventRecord.h"
#include "archive/SceneController.h"
#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "core/PanelPort.h"
#include "support/game/GameTest.h"

using namespace Vantorel;
using enum ItemType;

namespace {

struct FirstWeekTest : test::GameTest {
    struct AllPanels : PanelPort {
        bool HasPanel(std::string_view) override { return true; }
    } panels;
    int won = 0, paidNight = 0;

    FirstWeekTest() { PanelPort::Install(&panels); }
    ~FirstWeekTest() override { PanelPort::Install(nullptr); }

    static int Counted(const std::string& key) { return static_cast<int>(ArchiveUtil::Record().Query(key).Query(RecTime::Global, RecVal::Sum)); }
    static bool IsOpen(ExternalSystem feature) {
        UnlockUtil::GetEntry(feature)->CheckAndUnlock();
        return UnlockUtil::IsUnlock(feature);
    }

    /// New levels first; then the last one again and again.
    void Win() {
        const auto& levels = SceneController::GetLevels(LevelType::MainLine);
        bool isNew = won < static_cast<int>(levels.size());
        const LevelNumber& level = isNew ? levels[static_cast<size_t>(won)] : levels.back();
        const auto& pay = Tb::Inst().MainLineTb.Get(level.majorLevel, level.subLevel, LevelType::MainLine);
        EventRecord::OnLevelVictory(level);
        for (int toy = 0; toy < 80; ++toy) EventRecord::OnBrickDie({BrickType::SimpleBrick}, false);
        ArchiveUtil::SetMaxLevel(level.majorLevel, level.subLevel);
        if (isNew) pay.FirstVictory.Get("Get");
        pay.Victory.Get("Get");
        ++won;
    }

    int Claim() {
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
        if (IsOpen(ExternalSystem::AfkGain) && std::exchange(paidNight, night) != night) {
            tables.AfkGainTb.CurrentAfkGain().CurrentAward(12 * 3600, night).Get("Get");
            ++claims;
        }
        ArchiveUtil::Task().UpdateTasks();
        for (const auto& task : tables.TaskTb.DataList()) {
            bool isListed = task.Type == TaskType::SevenDay || (task.Type == TaskType::Achievement && IsOpen(ExternalSystem::Achievement)) ||
                            ((task.Type == TaskType::Daily || task.Type == TaskType::Weekly) && IsOpen(ExternalSystem::DailyTask));
            TaskData* state = ArchiveUtil::Task().allTasks.Find(task.Id);
            if (isListed && state && state->CheckSuccess()) claims += ArchiveUtil::Task().CompleteTask(task.Id);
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

    static bool Buy(DisplayAreaType area) {
        const auto* row = Tb::Inst().ShopItemTb.SelectFinalItem(area);
        ItemGroup price(row->GetFinalGroup().NewPrice);
        bool free = false;
        return row->ArchiveData().limit > 0 && ShopManager::CheckPrice(price, false) && ShopManager::CheckBuyItem(*row, free);
    }
    static bool Train(UpgrageType track) {
        const auto* step = CharacterManager::NextAbility(track);
        if (!step || !ItemGroup(step->Cost).IsEnough()) return false;
        ItemGroup(step->Cost).Use("Use");
        CharacterManager::RaiseAbility(track);
        return true;
    }
    static bool Light() {
        const auto& nodes = Tb::Inst().CircuitBoardTb.DataList();
        auto node = std::ranges::find_if(nodes, [](const auto& each) {
            return ArchiveUtil::CircuitBoard().CheckUnlockable(each.Id) && ItemGroup(each.Cost).IsEnough();
        });
        if (node == nodes.end()) return false;
        ItemGroup(node->Cost).Use("Use");
        ArchiveUtil::CircuitBoard().UnlockNode(node->Id);
        return true;
    }
    int Spend() {
        int bought = 0;
        if (!IsOpen(ExternalSystem::Shop)) return bought;
        while (ItemUtil::Count(NormalEgg) > 0 && Buy(DisplayAreaType::NormalEgg)) ++bought;
        while (Buy(DisplayAreaType::RareEgg)) ++bought;
        bought += Buy(DisplayAreaType::DaliyShop2);
        for (bool more = true; more;) {
            more = (IsOpen(ExternalSystem::Board) && Light()) || Train(UpgrageType::Normal);
            bought += more;
        }
        return bought;
    }
};

TEST_F(FirstWeekTest, EveryDayPaysAndSells) {
    for (int day = 0; day < 7; ++day) {
        SetTime(START + day * DAY + 600);
        int claimed = 0, bought = 0;
        for (int battle = 0; battle < 5; ++battle) {
            Win();
            claimed += Claim();
            bought += Spend();
        }
        EXPECT_GT(claimed, 0) << "day " << day + 1;
        EXPECT_GT(bought, 0) << "day " << day + 1;
    }
    auto isBetween = [](const char* what, int least, int now, int most) {
        EXPECT_GE(now, least) << what;
        EXPECT_LE(now, most) << what;
    };
    isBetween("coins", 25000, Counted("ItemGet_Coin"), 40000);
    isBetween("gems", 300, Counted("ItemGet_Diamond"), 450);  // challenges and endless runs pay more
    isBetween("chips", 13, Counted("ChipGet_All") + Counted("ChipUpgrade_All_All"), 35);
    const auto* next = CharacterManager::NextAbility(UpgrageType::Normal);
    ASSERT_TRUE(next);
    isBetween("the next training", 1500, next->Cost.Get(Coin), 2000);
}

}  // namespace
