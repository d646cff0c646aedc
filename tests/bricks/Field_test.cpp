// The grid, the move of the field, new layers, splits.

#include "bricks/PlainBricks.h"
#include "bricks/TrickBricks.h"
#include "support/game/BattleTest.h"

using namespace Vantorel;
using engine::Vector2, engine::Vector2Int;

namespace {
class FieldTest : public test::BattleTest {};
}  // namespace

TEST(Grid, FindsTheCellOfAHit) {
    EXPECT_EQ(BrickManager::GetCoordinateByPosition({0, 5}), (Vector2Int{2, 4}));
    struct Case {
        float center, hit, cell;
    };
    // A centre on a border goes to the side of the hit; halves to even.
    for (Case c : {Case{0.5f, 0.2f, 0}, {0.5f, 0.8f, 1}, {2, 2.4f, 2}, {-0.5f, -0.9f, -1}})
        EXPECT_EQ(BrickManager::GetGridByPosition({c.center, 0}, {c.hit, 0}).x, c.cell) << c.center << " " << c.hit;
}

TEST_F(FieldTest, MovesFromTheBottomUpAndEachBrickOnce) {
    // Both want the one free cell below them; the outer column comes first. The other steps aside.
    for (int col = 1; col <= 7; ++col)
        if (col != 2) Put(BrickType::SimpleBrick, 9, col, 99).AttachDebuff(DebuffType::Freezing, 2);
    BaseBrick &outer = Put(BrickType::SimpleBrick, 8, 1), &inner = Put(BrickType::SimpleBrick, 8, 3);
    StateMachine::Instance()->firstSettlement = true;
    Field().MoveSettlement();
    EXPECT_EQ((Vector2Int{outer.currRow(), outer.currCol()}), (Vector2Int{9, 2}));
    EXPECT_EQ((Vector2Int{inner.currRow(), inner.currCol()}), (Vector2Int{8, 2})) << "one step, not two";
}

TEST_F(FieldTest, ABossIsOneBrickOnManyCells) {
    BrickInfo info(BrickType::TreeBossBrick, 3, 4, 100);
    info.scale = {3, 3, 1};
    BaseBrick& boss = Put(info);
    EXPECT_FALSE(Field().IsEmpty(4, 5));
    std::vector<BaseBrick*> shelf;
    for (int col = 1; col <= 7; ++col) shelf.push_back(&Put(BrickType::SimpleBrick, 5, col, 99));
    for (BaseBrick* brick : shelf) brick->canMove = false;
    SettleOnce();
    EXPECT_EQ(boss.currRow(), 3) << "what stands below one cell stops all of it";
    for (BaseBrick* brick : shelf) Field().TakeBrickInPool(*brick, false);
    for (int round = 0; round < 6; ++round) SettleOnce();
    ASSERT_EQ(boss.currRow(), 9);

    Character::Instance()->SetPlayerHealth(10000);
    SettleOnce();
    int threeCells = 10000 - Character::Instance()->PlayerHealth();
    Put(BrickType::SimpleBrick, 10, boss.currCol() > 4 ? 1 : 7);
    Character::Instance()->SetPlayerHealth(10000);
    SettleOnce();
    EXPECT_EQ(10000 - Character::Instance()->PlayerHealth(), threeCells / 3 * 4);
    EXPECT_FALSE(boss.isDestroyed);
}

TEST_F(FieldTest, AFullColumnDropsARecordSilently) {
    for (int row = 2; row <= 10; ++row) Put(BrickType::SimpleBrick, row, 4).canMove = false;
    Layout().allBricksRT = std::vector<std::vector<BrickInfo>>(99, {BrickInfo(BrickType::SimpleBrick, 2, 4, 1)});
    SettleOnce();
    EXPECT_EQ(std::ranges::count(Field().Bricks(), BrickType::SimpleBrick, &BaseBrick::brickType), 9);
    EXPECT_EQ(Field().remainEvent.n(), 0);
}

TEST_F(FieldTest, ProtectsTheWeakestColumn) {
    // Column 1 is full from row 3 down, but the way round it is free.
    for (int row = 3; row <= 10; ++row) Put(BrickType::SimpleBrick, row, 1);
    std::vector<BrickInfo> layer{BrickInfo(BrickType::SimpleBrick, 2, 1, 1)};
    Field().AdjustBrickInfo(layer, 1);
    ASSERT_EQ(layer.size(), 1u) << "with no column behind one brick there is none to take from";
    layer = {BrickInfo(BrickType::SimpleBrick, 2, 4, 1)};
    Field().AdjustBrickInfo(layer, 0);
    EXPECT_EQ(layer.size(), 1u);
}

TEST_F(FieldTest, ShieldsCountRealMoves) {
    const BrickShieldConfig& shield = DataManager::brickTable().treeBoss.shieldOther;
    for (int row = 3; row <= 10; ++row)
        for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, row, col, 99).canMove = false;
    for (int col = 1; col <= 7; ++col) {
        BaseBrick& brick = Put(BrickType::SimpleBrick, 2, col, 99);
        brick.SetShield(&shield, 1);
    }
    SettleOnce();
    for (int col = 1; col <= 7; ++col) EXPECT_TRUE(Field().GetBrickByCoordinate(2, col)->HasShield()) << "it had no cell to go to";
}

TEST_F(FieldTest, BarsThatTouchBreakOnBothSides) {
    auto& left = PutAs<AroundBreakBrick>(BrickType::AroundBreakBrick, 4, 2);
    EXPECT_EQ(left.ShieldCount(), 4);
    auto& wall = PutAs<AroundBreakBrick>(BrickType::AroundBreakBrick, 4, 1);
    EXPECT_EQ(wall.ShieldCount(), 2) << "the wall and the neighbour";
    EXPECT_EQ(left.ShieldCount(), 3);
    auto hit = Hit(wall);
    wall.OnHit(hit, 100);
    EXPECT_EQ(wall.ShieldCount(), 1);
    wall.OnHit(hit, 100);
    EXPECT_FALSE(wall.isDestroyed) << "that bar was broken already";
}

TEST_F(FieldTest, ADialTurnsBallsAwayOnItsSteelSideOnly) {
    auto& dial = Put(BrickType::DialBrick, 4, 4, 100);
    Run_().critRate = 0;
    int hard = 0;
    for (Vector2 side : {Vector2{0, -0.5f}, {0.5f, 0}, {0, 0.5f}, {-0.5f, 0}}) {
        auto hit = Hit(dial);
        hit.hitPoint = dial.Center() + side;
        float before = dial.Hp();
        dial.OnHit(hit, 1);
        hard += dial.Hp() == before;
        auto skill = Hit(dial, DamageType::Bomb);
        skill.hitPoint = hit.hitPoint;
        before = dial.Hp();
        dial.OnHit(skill, 1);
        EXPECT_LT(dial.Hp(), before) << "skills go through steel";
    }
    EXPECT_EQ(hard, 1);
}

TEST_F(FieldTest, ASlimeLeavesTwoThatDoNotSplitAgain) {
    auto& slime = Put(BrickType::SlimeBrick, 4, 4, 9);
    slime.AttachDebuff(DebuffType::Firing, 2);
    auto hit = Hit(slime);
    slime.SetDamage(50, hit, 1);
    UntilTrue([&] { return Field().Bricks().size() == 2; });
    for (BaseBrick* copy : std::vector(Field().Bricks())) {
        EXPECT_EQ(copy->Hp(), 4) << "half, rounded down";
        EXPECT_EQ(copy->currRow(), 5);
        EXPECT_EQ(copy->AttachedDebuff(), DebuffType::Firing);
        hit = Hit(*copy);
        copy->SetDamage(50, hit, 1);
    }
    Run(1);
    EXPECT_TRUE(Field().Bricks().empty());
    EXPECT_EQ(Field().remainEvent.n(), 0);
    EXPECT_TRUE(Field().IsEmpty(5, 3)) << "no reserved cell is left behind";
}

TEST_F(FieldTest, APooledBrickBeginsClean) {
    auto& clock = PutAs<ClockBrick>(BrickType::ClockBrick, 10, 4, 5);
    clock.DoBeforeMove(false);  // it ticks for 0.7 s ...
    Run(0.1f);
    Field().TakeBrickInPool(clock, false);  // ... and is gone before that
    auto& next = PutAs<ClockBrick>(BrickType::ClockBrick, 3, 4, 5);
    EXPECT_EQ(&next, &clock);
    Run(2);
    EXPECT_EQ(next.RoundCount(), 0);
    EXPECT_EQ(Field().remainEvent.n(), 0);
}
