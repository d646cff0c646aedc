// Generated layouts of waves: which cells get a brick, with which group and hit points.

#include "core/data/MapGenerator.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/base/Random.h"

using namespace Vantorel::SubLevel;

namespace {

constexpr int ROWS = MapGenerator::ROWS, COLUMNS = MapGenerator::COLUMNS;

const TargetBrick& At(const MapGenerator::Map& map, int row, int col) { return map[static_cast<size_t>(row)][static_cast<size_t>(col)]; }
int Count(const MapGenerator::Map& map) {
    int count = 0;
    for (const auto& row : map)
        for (const TargetBrick& brick : row) count += brick.group > 0;
    return count;
}
std::string Text(const MapGenerator::Map& map) {
    std::string text;
    for (const auto& row : map)
        for (const TargetBrick& brick : row) text += std::to_string(brick.group) + ":" + std::to_string(brick.hp) + " ";
    return text;
}

}  // namespace

TEST(MapGenerator, MirrorsGroupsWhileHitPointsFollowTheRow) {
    GenArgs args{.enableDetailedArgs = true,
                 .horizontalSymmetry = true,
                 .verticalSymmetry = true,
                 .brickPercentage = 0.5f,
                 .brickGroupNumber = 3,
                 .brickHp = 2};
    struct {
        engine::Vector2Int rows, columns;
        int bricks;  // expected number; 0 if it is random
    } cases[] = {{{1, 10}, {1, 7}, 4 * 8 + 2 * 2}, {{1, 9}, {1, 7}, 0}, {{2, 7}, {2, 5}, 4 * 3}, {{3, 3}, {4, 4}, 0}};
    for (const auto& c : cases) {
        args.yRange = c.rows;
        args.xRange = c.columns;
        for (int seed = 0; seed < 20; ++seed) {
            engine::GameRandom().Seed(seed);
            MapGenerator::Map map = MapGenerator::Generate(args);
            if (c.bricks > 0) EXPECT_EQ(Count(map), c.bricks);
            for (int row = 0; row < ROWS; ++row)
                for (int col = 0; col < COLUMNS; ++col) {
                    const TargetBrick& brick = At(map, row, col);
                    if (brick.group == 0) continue;
                    EXPECT_TRUE(row + 1 >= c.rows.x && row < c.rows.y && col + 1 >= c.columns.x && col < c.columns.y);
                    EXPECT_EQ(brick.group, At(map, c.rows.x + c.rows.y - 2 - row, col).group);
                    EXPECT_EQ(brick.group, At(map, row, c.columns.x + c.columns.y - 2 - col).group);
                    float height = 1 - static_cast<float>(row + 1) / static_cast<float>(c.rows.y + 1);
                    EXPECT_FLOAT_EQ(brick.hp, height * 2 * 2);
                }
        }
    }
}

TEST(MapGenerator, DifficultyDecidesOnAreaShareAndGroups) {
    struct {
        float difficulty;
        int rows, fewest, most, groups;
    } cases[] = {{2, 5, 8, 20, 2}, {4.5f, 7, 34, 45, 4}, {9, ROWS, 60, 64, 5}};
    for (const auto& c : cases) {
        std::set<int> groups;
        int lowest = 0;
        for (int seed = 0; seed < 50; ++seed) {
            engine::GameRandom().Seed(seed);
            MapGenerator::Map map = MapGenerator::Generate({.difficultyMultiplier = c.difficulty});
            EXPECT_TRUE(Count(map) >= c.fewest && Count(map) <= c.most) << c.difficulty << ": " << Count(map);
            for (int row = 0; row < ROWS; ++row)
                for (int col = 0; col < COLUMNS; ++col)
                    if (const TargetBrick& brick = At(map, row, col); brick.group > 0) {
                        EXPECT_GT(brick.hp, 0);
                        lowest = std::max(lowest, row + 1);
                        groups.insert(brick.group);
                    }
        }
        EXPECT_EQ(lowest, c.rows);
        EXPECT_EQ(static_cast<int>(groups.size()), c.groups);
    }
}

TEST(MapGenerator, ASeedRepeatsAMapAndLeavesChanceAlone) {
    engine::GameRandom().Seed(5);
    auto state = engine::GameRandom().GetState();
    GenArgs args{.useRandomSeed = true, .seed = 7, .difficultyMultiplier = 3};
    std::string seeded = Text(MapGenerator::Generate(args));
    EXPECT_EQ(Text(MapGenerator::Generate(args)), seeded);
    EXPECT_EQ(engine::GameRandom().GetState(), state) << "a battle can be replayed from its own seed";
    args.seed = 8;
    EXPECT_NE(Text(MapGenerator::Generate(args)), seeded);
    args.useRandomSeed = false;
    std::string first = Text(MapGenerator::Generate(args));
    EXPECT_NE(Text(MapGenerator::Generate(args)), first);
}
