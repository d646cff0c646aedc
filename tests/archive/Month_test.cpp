// Thirty days by the tables alone: what they pay is wanted to the end, by who plays little and by who plays much.
//
//     VANTOREL_OWNS=owns.txt build/dev/archive_tests --gtest_filter='*Month*'
//
// also writes for playtest what a player of five wins a day owns: before each level, when the gold rush and endless runs open, and after each day.

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>

#include "archive/CharacterManager.h"
#include "archive/ItemGroup.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "support/game/GameTest.h"
#include "support/game/TablePlayer.h"

using namespace Vantorel;
using enum ItemType;

namespace {

struct Player {
    const char* name;
    int wins;  ///< a day
    bool watchesAdverts;
};

struct MonthTest : test::GameTest, testing::WithParamInterface<Player> {};

}  // namespace

TEST_P(MonthTest, SomethingIsWantedToTheEnd) {
    test::TablePlayer player(GetParam().watchesAdverts);
    const char* file = std::getenv("VANTOREL_OWNS");
    std::ofstream owned(file && GetParam().wins == 5 ? file : "");
    auto note = [&](const std::string& moment) { owned << moment << " " << test::TablePlayer::Owned() << "\n"; };
    player.onNewLevel = [&](const LevelNumber& level) { note(level.name); };
    int partsWhenFull = -1;
    for (int day = 0; day < 30; ++day) {
        SetTime(START + day * DAY + 600);
        int claimed = 0, bought = 0;
        for (int battle = 0; battle < GetParam().wins; ++battle) {
            player.Win();
            claimed += player.Claim();
            bought += player.Spend();
            player.WearChips();
            for (LevelType mode : {LevelType::Bonus, LevelType::Endless})
                if (ExternalSystem feature = UnlockUtil::ToSystem(mode); !UnlockUtil::IsUnlock(feature) && test::TablePlayer::IsOpen(feature))
                    note(SceneController::GetLevels(mode).front().name);
        }
        note("Day_" + std::to_string(day + 1));
        EXPECT_GT(claimed, 0) << "day " << day + 1;
        EXPECT_GT(bought, 0) << "day " << day + 1;
        bool isBoardFull = ArchiveUtil::CircuitBoard().allNodes.size() == Tb::Inst().CircuitBoardTb.DataList().size();
        if (isBoardFull && partsWhenFull < 0) partsWhenFull = ItemUtil::Count(SkillUpgrade);
    }
    // What is given has a use, and what is used is given.
    for (ItemType item : {Coin, Diamond, SkillUpgrade, NormalEgg, RareEgg}) {
        EXPECT_GT(test::TablePlayer::Counted("ItemGet_" + engine::NameOf(item)), 0) << engine::NameOf(item);
        EXPECT_GT(test::TablePlayer::Counted("ItemUse_" + engine::NameOf(item)), 0) << engine::NameOf(item);
    }
    EXPECT_TRUE(CharacterManager::NextAbility(UpgrageType::Normal)) << "there is training left";
    EXPECT_LT(ItemUtil::Count(Coin), 10000) << "coins lie idle";
    EXPECT_LT(ItemUtil::Count(Diamond), 100) << "gems lie idle";
    if (partsWhenFull >= 0) EXPECT_EQ(ItemUtil::Count(SkillUpgrade), partsWhenFull) << "parts come that no board needs";
}

INSTANTIATE_TEST_SUITE_P(Players, MonthTest, testing::Values(Player{"Three", 3, false}, Player{"Five", 5, false}, Player{"Eight", 8, true}),
                         [](const auto& player) { return player.param.name; });
