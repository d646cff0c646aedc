// Simulates a keen player's first seven days, without playing the battles: he wins five a day, claims every reward and spends all that he earns. The
// week must pay neither too little nor too much, and each day there must be something to claim and to buy.

#include <gtest/gtest.h>

#include "archive/CharacterManager.h"
#include "archive/tables/Tables.h"
#include "support/archive/GameTest.h"
#include "support/archive/TablePlayer.h"

using namespace Vantorel;

namespace {

struct FirstWeekTest : test::GameTest {
    test::TablePlayer player;
};

TEST_F(FirstWeekTest, EveryDayPaysAndSells) {
    for (int day = 0; day < 7; ++day) {
        int claimed = 0, bought = 0;
        for (int wins : {3, 2}) {
            SetTime(START + day * DAY + (wins == 3 ? 0 : DAY / 2));
            auto done = player.Visit(wins);
            claimed += done.claimed, bought += done.bought;
        }
        EXPECT_GT(claimed, 0) << "day " << day + 1;
        EXPECT_GT(bought, 0) << "day " << day + 1;
        EXPECT_TRUE(player.HasWayTo("TalentPanel")) << "day " << day + 1;
    }
    auto isBetween = [](const char* what, int least, int now, int most) {
        EXPECT_GE(now, least) << what;
        EXPECT_LE(now, most) << what;
    };
    isBetween("coins", 50000, player.Counted("ItemGet_Coin"), 80000);
    isBetween("gems", 600, player.Counted("ItemGet_Diamond"), 1000);
    isBetween("chips", 13, player.Counted("ChipGet_All") + player.Counted("ChipUpgrade_All_All"), 45);
    const auto* next = CharacterManager::NextAbility(UpgrageType::Normal);
    ASSERT_TRUE(next);
    isBetween("the next training", 1500, next->Cost.Get(ItemType::Coin), 3000);
}

}  // namespace
