// Generated layers of bricks: their tables, how many bricks of each type they contain, and the hit points.

#include <set>

#include "battle/levels/LayerGenerator.h"
#include "battle/levels/LayerTables.h"
#include "engine/base/Random.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {
class Layers : public test::GameTest {
protected:
    static const LayerTables& Tables() { return *engine::Load<LayerTables>("Data/LayerTables"); }
    static int Count(const std::vector<BrickInfo>& layer, BrickType kind) {
        return static_cast<int>(std::ranges::count(layer, kind, &BrickInfo::brickType));
    }
};
}  // namespace

TEST_F(Layers, TablesAddUp) {
    for (const auto* family : {&Tables().mainLine, &Tables().endless}) {
        bool isEndless = family == &Tables().endless;
        ASSERT_EQ(family->size(), 3u);
        for (const LayerTable& table : *family) {
            EXPECT_EQ(table.layers, isEndless ? 145 : 60) << table.name;
            int balls = 0;
            for (int layer = 1; layer <= table.layers; ++layer) {
                LayerRow row = table.At(layer);
                int total = 0;
                for (const auto& [kind, count] : row.tokens) {
                    total += count;
                    if (kind == BrickType::AddBallBrick) balls += count;
                    if (kind == BrickType::DialDoubleBrick) EXPECT_EQ(count, 0);
                }
                EXPECT_TRUE(total >= (isEndless ? 3 : 2) && total <= 7) << table.name << ", layer " << layer << ": " << total;
            }
            EXPECT_EQ(balls, 10) << table.name;
        }
    }
    EXPECT_EQ(Tables().endless[0].At(1).templates, (std::vector<int>{84, 85, 88, 89}));
    EXPECT_EQ(Tables().endless[2].At(500).brickHP, 99) << "the last row repeats";
}

TEST_F(Layers, EachLayerKeepsItsTokens) {
    for (int seed = 0; seed < 50; ++seed) {
        engine::GameRandom().Seed(seed);
        LayerGenerator generator;
        std::map<BrickType, int> budget, placed;
        for (int number = 1; number <= 40; ++number) {
            auto layer = generator.Generate(number, 1, false);
            std::set<int> columns;
            for (const BrickInfo& brick : layer) {
                EXPECT_EQ(brick.row, BrickInfo::ENTRY_ROW);
                EXPECT_TRUE(columns.insert(brick.col).second && brick.col >= 1 && brick.col <= 7);
            }
            for (const auto& [kind, tokens] : Tables().mainLine[0].At(number).tokens) {
                budget[kind] += tokens;
                placed[kind] += Count(layer, kind);
                EXPECT_LE(Count(layer, kind), tokens) << "what earlier layers left does not add up";
                EXPECT_LE(placed[kind], budget[kind]);
            }
            if (number >= 15) EXPECT_FALSE(columns.contains(4)) << "always empty there";
        }
    }
}

TEST_F(Layers, EndlessLoopsGetHarder) {
    auto hpOfSimple = [](int chapter) {
        for (;;)  // not every draw of the layer has simple bricks
            for (const BrickInfo& brick : LayerGenerator().Generate(1, chapter, true))
                if (brick.brickType == BrickType::SimpleBrick && brick.hpOffset == 1) return brick.finalHp;
    };
    EXPECT_EQ(hpOfSimple(1), 3);
    EXPECT_EQ(hpOfSimple(3), 66 + 40);
    EXPECT_EQ(hpOfSimple(4), 3 + 300);
    struct {
        int chapter, onField, hp;
    } bosses[] = {{1, 1, 150}, {3, 1, 150}, {3, 3, 10000}, {4, 1, 2000}, {6, 3, 20000}, {180, 3, 600000}, {300, 3, 600000}};
    for (auto [chapter, onField, hp] : bosses)
        EXPECT_FLOAT_EQ(LayerGenerator::GetBossHp(chapter, onField), static_cast<float>(hp)) << "chapter " << chapter << ", field " << onField;
    for (const BrickInfo& brick : LayerGenerator().Generate(1, 4, true)) EXPECT_NE(brick.brickType, BrickType::AddBallBrick);
}
