// Simulates thirty days, without playing the battles, for players with few and with many battles, with and without adverts. Up to the last day there
// must be something to claim and to buy, and every reward must have a use.
//
//     VANTOREL_OWNS=owns.txt build/dev/archive_tests --gtest_filter='*Month*'
//
// also writes, for `playtest --owns`, what a player with five wins a day and no adverts owns before the first battle of each level and after each
// day. With another number in VANTOREL_LUCK, the chests give other chips. To describe several players, join several such files.

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>

#include "archive/CharacterManager.h"
#include "archive/ItemGroup.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "engine/scene/Time.h"
#include "support/archive/GameTest.h"
#include "support/archive/TablePlayer.h"

using namespace Vantorel;
using enum ItemType;

namespace {

using Adverts = test::TablePlayer::Adverts;

struct Player {
    const char* name;
    int wins;  ///< battles won in a day
    Adverts adverts;
};

struct MonthTest : test::GameTest, testing::WithParamInterface<Player> {};

}  // namespace

TEST_P(MonthTest, SomethingIsWantedToTheEnd) {
    const auto [name, wins, adverts] = GetParam();
    test::TablePlayer player(adverts);
    const char* file = std::getenv("VANTOREL_OWNS");
    std::ofstream owned(file && wins == 5 && adverts == Adverts::None ? file : "");
    auto note = [&](const std::string& moment) { owned << moment << " " << test::TablePlayer::Owned() << "\n"; };
    player.onNewLevel = [&](const LevelNumber& level) { note(level.name); };
    const char* luck = std::getenv("VANTOREL_LUCK");
    auto visit = [&](int time, int battles) {
        SetTime(time);
        // The milliseconds of the device's clock are the seed for what chests give.
        if (luck) engine::Clock::SetDeviceUtc(time + std::fmod(std::atoi(luck) * time * 1e-6, 1));
        return player.Visit(battles);
    };
    int partsWhenFull = -1;
    for (int day = 0; day < 30; ++day) {
        auto morning = visit(START + day * DAY, (wins + 1) / 2), evening = visit(START + day * DAY + DAY / 2, wins / 2);
        EXPECT_GT(morning.claimed + evening.claimed, 0) << "day " << day + 1;
        EXPECT_GT(morning.bought + evening.bought, 0) << "day " << day + 1;
        note("Day_" + std::to_string(day + 1));
        bool isBoardFull = ArchiveUtil::CircuitBoard().allNodes.size() == Tb::Inst().CircuitBoardTb.DataList().size();
        if (isBoardFull && partsWhenFull < 0) partsWhenFull = ItemUtil::Count(SkillUpgrade);
    }

    // Players must both get and spend each of these items.
    for (ItemType item : {Coin, Diamond, SkillUpgrade, NormalEgg, RareEgg}) {
        EXPECT_GT(test::TablePlayer::Counted("ItemGet_" + engine::NameOf(item)), 0) << engine::NameOf(item);
        EXPECT_GT(test::TablePlayer::Counted("ItemUse_" + engine::NameOf(item)), 0) << engine::NameOf(item);
    }
    const auto* next = CharacterManager::NextAbility(UpgrageType::Normal);
    ASSERT_TRUE(next) << "there is training left";
    EXPECT_TRUE(test::TablePlayer::HasWayTo("TalentPanel"));
    EXPECT_LT(ItemUtil::Count(Coin), next->Cost.Get(Coin)) << "coins lie idle";
    EXPECT_LT(ItemUtil::Count(Diamond), 100) << "gems lie idle";
    const auto& chips = Tb::Inst().ChipTb.DataList();
    EXPECT_TRUE(std::ranges::any_of(chips, [](const auto& chip) { return ArchiveUtil::Chip().CheckNotFullLevel(chip.Id); }))
        << "there are chips left";
    if (partsWhenFull >= 0) EXPECT_EQ(ItemUtil::Count(SkillUpgrade), partsWhenFull) << "parts come that no board needs";
}

INSTANTIATE_TEST_SUITE_P(Players, MonthTest,
                         testing::Values(Player{"Three", 3, Adverts::None}, Player{"Five", 5, Adverts::None}, Player{"Eight", 8, Adverts::None},
                                         Player{"ThreeForGems", 3, Adverts::ForGems}, Player{"FiveForGems", 5, Adverts::ForGems},
                                         Player{"EightForGems", 8, Adverts::ForGems}, Player{"EightForTraining", 8, Adverts::ForTraining}),
                         [](const auto& player) { return player.param.name; });
