// Placement events, and the lists (`RandomList`) from which they draw the bricks.

#include "core/data/MapEvent.h"

#include <gtest/gtest.h>

#include <set>
#include <stdexcept>

using namespace Vantorel;
using namespace Vantorel::SubLevel;

namespace {

SubLevelBrickRTSetting Kind(BrickType brick, float hpBase = 1, float hpMul = 0) {
    SubLevelBrickRTSetting kind;
    kind.brick = brick;
    kind.hpBase = hpBase;
    kind.hpMul = hpMul;
    return kind;
}

/// Returns an event with five cells of group 1, and one cell of a group that doesn't exist.
SubLevelMapEvent Layout(BrickGroupData group) {
    SubLevelMapEvent event;
    event.useGroup = true;
    event.group.Set(1, std::move(group));
    for (int col = 1; col <= 6; ++col)
        event.mapLayout.push_back({.pos = {3, col}, .script = Kind(BrickType::SimpleBrick), .groupId = col == 6 ? 9 : 1});
    return event;
}

}  // namespace

TEST(RandomList, DealsEachItemOnceBeforeItBeginsAnew) {
    RandomList<int> inOrder({1, 2, 3});
    for (int i = 0; i < 7; ++i) EXPECT_EQ(inOrder.GetNextValue(), i % 3 + 1);
    inOrder.list.push_back(4);
    EXPECT_EQ(inOrder.GetNextValue(), 2) << "not before it is filled again";
    inOrder.ResetAll();
    for (int expected : {1, 2, 3, 4, 1}) EXPECT_EQ(inOrder.GetNextValue(), expected);

    RandomList<int> shuffled({1, 2, 3, 4, 5}, true);
    std::set<std::vector<int>> orders;
    for (int round = 0; round < 20; ++round) {
        std::vector<int> order;
        for (int i = 0; i < 5; ++i) order.push_back(shuffled.GetNextValue());
        EXPECT_EQ(std::set(order.begin(), order.end()).size(), 5u);
        orders.insert(order);
    }
    EXPECT_GT(orders.size(), 5u);

    RandomList<RandomList<int>> bags({RandomList<int>({1, 2, 3})});
    for (int expected : {1, 2, 3, 1}) EXPECT_EQ(bags.GetNextValue().GetNextValue(), expected) << "a bag in a bag";
}

TEST(SubLevelMapEvent, ARangeRepeatsItsCells) {
    SubLevelMapEvent event;
    event.useRandomRange = true;
    event.range.selectPos = {{2, 1}, {2, 4}, {3, 7}};
    event.bricks = {Kind(BrickType::SlimeBrick, 1, 2)};
    std::string columns;
    for (const BrickInfo& brick : event.GetInfoList(10, 5)) {
        columns += std::to_string(brick.col);
        EXPECT_EQ(brick.finalHp, 21);
    }
    EXPECT_EQ(columns, "14714");
    EXPECT_EQ(event.GetInfoList(10, 0).size(), 1u) << "its own count";

    SubLevelMapEvent noBricks = event, noCells = event;
    noBricks.bricks.clear();
    noCells.range.selectPos.clear();
    EXPECT_NO_THROW(event.Decode());
    for (const auto* broken : {&noBricks, &noCells}) EXPECT_THROW(broken->Decode(), std::invalid_argument);
}

TEST(SubLevelMapEvent, ACellChangesWhatItsKindSays) {
    SubLevelMapEvent event;
    event.mapLayout = {{.pos = {4, 2}, .script = Kind(BrickType::SimpleBrick, 1, 0.5f), .canMove = true, .mulHp = 2}, {.pos = {4, 3}}};
    auto bricks = event.GetInfoList(10, 0);
    ASSERT_EQ(bricks.size(), 1u) << "a cell without a kind stays empty";
    EXPECT_EQ(bricks[0].finalHp, 12);
    EXPECT_TRUE(bricks[0].canMove);
}

TEST(SubLevelMapEvent, GroupsPlaceSoManyBricksOfOneKind) {
    std::vector kinds{Kind(BrickType::SlimeBrick, 1, 2), Kind(BrickType::ClockBrick)};
    SubLevelMapEvent alike = Layout({.cnt = 2, .brickList = RandomList(kinds)});
    for (BrickType expected : {BrickType::SlimeBrick, BrickType::ClockBrick, BrickType::SlimeBrick}) {
        auto bricks = alike.GetInfoList(10, 0);
        ASSERT_EQ(bricks.size(), 2u);
        for (const BrickInfo& brick : bricks) EXPECT_EQ(brick.brickType, expected) << "the bag goes on in the next layer";
    }
    auto mixed = Layout({.cnt = 9, .brickList = RandomList(kinds), .eachRandom = true}).GetInfoList(10, 0);
    ASSERT_EQ(mixed.size(), 5u);
    EXPECT_EQ(std::ranges::count(mixed, BrickType::SlimeBrick, &BrickInfo::brickType), 3);
}

TEST(SubLevelMapEvent, AGeneratedCellHasItsOwnHitPointsAndAKindOfItsGroup) {
    SubLevelMapEvent event;
    event.useDynamic = true;
    event.genArgs = {.enableDetailedArgs = true, .yRange = {1, 3}, .brickPercentage = 1, .brickGroupNumber = 2, .brickHp = 0.5f};
    event.ResetGroup({Kind(BrickType::SlimeBrick, 1, 2), Kind(BrickType::ClockBrick, 1, 2)}, 100);
    event.DynamicGenerateGroup(2, 7);
    auto bricks = event.GetInfoList(10, 0);
    ASSERT_EQ(bricks.size(), 21u);
    for (const BrickInfo& brick : bricks) {
        EXPECT_TRUE(brick.canMove);
        if (brick.row == 2) EXPECT_FLOAT_EQ(brick.finalHp, 5) << "half of the round's, whatever the kind says";
    }

    auto shape = [&event](int seed) {
        event.DynamicGenerateGroup(2, seed);
        std::string text;
        for (const auto& cell : event.mapLayout) text += std::to_string(cell.pos.x) + std::to_string(cell.pos.y) + std::to_string(cell.groupId) + " ";
        return text;
    };
    event.genArgs.brickPercentage = 0.5f;
    EXPECT_EQ(shape(7), shape(7));
    EXPECT_NE(shape(0), shape(0));
    EXPECT_EQ(shape(7), shape(7)) << "whatever was generated in between";

    event.genArgs.brickHp = 0;
    EXPECT_EQ(shape(7), "") << "a brick without hit points would stand there until a ball touches it";
}
