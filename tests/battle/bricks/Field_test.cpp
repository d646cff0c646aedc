// The field: its cells, how bricks move, sway and split, and new layers of bricks. Coins, too.

#include "battle/bricks/PlainBricks.h"
#include "battle/bricks/TrickBricks.h"
#include "battle/bricks/WeakestColumn.h"
#include "support/battle/BattleTest.h"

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
    // A centre on the border of two cells counts for the cell on the side of the hit.
    for (Case c : {Case{0.5f, 0.2f, 0}, {0.5f, 0.8f, 1}, {2, 2.4f, 2}, {-0.5f, -0.9f, -1}})
        EXPECT_EQ(BrickManager::GetGridByPosition({c.center, 0}, {c.hit, 0}).x, c.cell) << c.center << " " << c.hit;
    EXPECT_EQ(BrickManager::GetGridByPosition({0, 0.5f}, {1, 0.5f}).y, 0) << "between two rows: the lower one";
}

TEST_F(FieldTest, KnowsHowDangerousItIs) {
    struct Case {
        int bricks, lowestRow, level;
        bool hasBoss = false;
    };
    for (Case c :
         {Case{0, 0, 0}, {1, 10, 4}, {1, 9, 3}, {7, 8, 1}, {7, 6, 0}, {8, 7, 1}, {12, 6, 2}, {15, 6, 3}, {12, 6, 3, true}, {12, 9, 4, true}}) {
        for (int i = 0; i < c.bricks; ++i) Put(BrickType::SimpleBrick, c.lowestRow - i / 7, i % 7 + 1);
        Put(BrickType::AddBallBrick, 2, 1);
        Game().SetCurBossEnter(c.hasBoss);
        EXPECT_EQ(Field().CurrentDangerLevel(), c.level) << c.bricks << " bricks down to row " << c.lowestRow;
        Field().Init();
    }
}

TEST_F(FieldTest, MovesFromTheBottomUpAndEachBrickOnce) {
    // Both bricks can only go to the one free cell below them. The brick of the outer column moves first, and the other one steps aside.
    for (int col = 1; col <= 7; ++col)
        if (col != 2) Put(BrickType::SimpleBrick, 9, col, 99).AttachDebuff(DebuffType::Freezing, 2);
    BaseBrick &outer = Put(BrickType::SimpleBrick, 8, 1), &inner = Put(BrickType::SimpleBrick, 8, 3);
    for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, 5, col, 99).AttachDebuff(DebuffType::Freezing, 2);
    BaseBrick& aside = Put(BrickType::SimpleBrick, 4, 1);
    StateMachine::Instance()->firstSettlement = true;
    Field().MoveSettlement();
    EXPECT_EQ((Vector2Int{outer.currRow(), outer.currCol()}), (Vector2Int{9, 2}));
    EXPECT_EQ((Vector2Int{inner.currRow(), inner.currCol()}), (Vector2Int{8, 2}));
    EXPECT_EQ((Vector2Int{aside.currRow(), aside.currCol()}), (Vector2Int{4, 2})) << "one step, though its new column comes later";
}

TEST_F(FieldTest, EveryKindOfBrickLeavesItWhenItDies) {
    for (const BrickData& kind : DataManager::brickTable().bricks) {
        if (!kind.Prefab) continue;
        SCOPED_TRACE(engine::NameOf(kind.type));
        BaseBrick& brick = Put(kind.type, 5, 4);
        const int life = brick.LifeNumber();
        Field().DestroyBrick(&brick);
        Run(3);
        EXPECT_NE(brick.LifeNumber(), life) << "its object never went back to the pool";
        Game().InitAllInstance();
    }
}

TEST_F(FieldTest, ABrickThatTakesACellNeedNotWaitForADeath) {
    BaseBrick& slime = Put(BrickType::SlimeBrick, 2, 4, 99);
    BrickInfo info(BrickType::VictoryBrick, 2, 4, 99);
    info.destroyOtherBrick = true;
    BaseBrick* thief = Field().GenerateBrick(info, false);
    ASSERT_TRUE(thief);
    EXPECT_TRUE(slime.isDestroyed);
    Run(3);
    EXPECT_EQ(Field().GetBrickByCoordinate(2, 4), thief) << "the end of the other leaves it its cell";
}

TEST_F(FieldTest, ABossIsOneBrickOnManyCells) {
    BrickInfo info(BrickType::TreeBossBrick, 3, 4, 100);
    info.scale = {3, 3, 1};
    BaseBrick& boss = Put(info);
    EXPECT_FALSE(Field().IsEmpty(4, 5));
    Field().AddObstacle(4, 5, nullptr);  // as if a portal came out in a cell of the boss
    Field().RemoveObstacle(4, 5, nullptr);
    EXPECT_FALSE(Field().IsEmpty(4, 5)) << "and leaves it its cell";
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

TEST_F(FieldTest, ANewBrickTakesTheFirstFreeCellOfItsColumn) {
    for (int row = 2; row <= 9; ++row) Put(BrickType::SimpleBrick, row, 4).canMove = false;
    Field().AddObstacle(10, 4, nullptr);  // reserved for something else
    Put(BrickType::SimpleBrick, 2, 6).canMove = false;
    Field().AddObstacle(3, 6, nullptr);
    std::vector<BrickInfo> layer{BrickInfo(BrickType::SimpleBrick, 2, 4, 1), BrickInfo(BrickType::SimpleBrick, 2, 6, 1)};
    Layout().allBricksRT = std::vector(99, layer);
    SettleOnce();
    EXPECT_EQ(std::ranges::count(Field().Bricks(), BrickType::SimpleBrick, &BaseBrick::brickType), 10) << "a full column drops its brick";
    EXPECT_TRUE(Field().HasBrick(4, 6));
    EXPECT_EQ(Field().remainEvent.n(), 0);
}

TEST_F(FieldTest, SwayingBricksStopAtANeighbourThatIceHolds) {
    BrickInfo info(BrickType::SimpleBrick, 5, 2, 99);
    info.moveTime = 1;
    auto sway = [&](int col, float by) -> BaseBrick& {
        info.col = col;
        info.offset = {by, 0, 0};
        return Put(info);
    };
    BaseBrick &left = sway(2, 2), &right = sway(7, -2), &frozen = Put(BrickType::SimpleBrick, 6, 4, 99);
    frozen.AttachDebuff(DebuffType::Freezing, 2);
    Run(1);
    EXPECT_NEAR(left.Center().x, frozen.Center().x, 0.01f) << "above it";
    SettleOnce();
    ASSERT_EQ(left.currRow(), frozen.currRow());

    float nearest = 9, farthest = 0;
    for (int frame = 0; frame < 300; ++frame) {
        Step();
        for (BaseBrick* swaying : {&left, &right}) {
            float distance = std::abs(swaying->Center().x - frozen.Center().x);
            nearest = std::min(nearest, distance);
            farthest = std::max(farthest, distance);
        }
    }
    EXPECT_NEAR(nearest, 1, 0.01f);
    EXPECT_NEAR(farthest, 3, 0.01f);
}

TEST_F(FieldTest, IceHoldsASwayingBrickWhereItIs) {
    BrickInfo info(BrickType::SimpleBrick, 5, 3, 99);
    info.moveTime = 1;
    info.offset = {2, 0, 0};
    BaseBrick& brick = Put(info);
    Run(0.5f);
    brick.AttachDebuff(DebuffType::Freezing, 1);
    float held = brick.Center().x;
    Run(0.7f);
    EXPECT_NEAR(brick.Center().x, held, 0.05f);
    brick.AttachDebuff(DebuffType::None, 1);
    Run(0.4f);
    EXPECT_GT(brick.Center().x, held + 0.5f) << "and it goes on from there";
}

TEST_F(FieldTest, SwayingBricksStopAtTheWall) {
    BrickInfo info(BrickType::SimpleBrick, 5, 1, 99);
    info.moveTime = 1;
    info.offset = {-1, 0, 0};
    BaseBrick& edge = Put(info);
    info.col = 6;
    info.offset = {2, 0, 0};
    BaseBrick& near = Put(info);
    float farthest = 0;
    for (int frame = 0; frame < 120; ++frame, Step()) {
        ASSERT_GE(edge.Center().x, -3.01f);
        farthest = std::max(farthest, near.Center().x);
    }
    EXPECT_NEAR(farthest, 3, 0.01f);
}

TEST_F(FieldTest, ARowThatComesFrozenThawsTogether) {
    std::vector<BrickInfo> layer;
    for (int col : {1, 4, 7}) {
        layer.emplace_back(BrickType::SimpleBrick, 2, col, 99);
        layer.back().debuffType = DebuffType::Freezing;
        layer.back().debuffRound = 2;
    }
    Layout().allBricksRT = {{}, layer};
    Layout().allBricksRT.resize(9);
    LevelManager::Instance()->curLayerCount = 0;
    for (int row : {2, 2, 2, 3}) {
        SettleOnce();
        ASSERT_EQ(Field().Bricks().size(), 3u);
        for (const BaseBrick* brick : Field().Bricks()) EXPECT_EQ(brick->currRow(), row) << "column " << brick->currCol();
    }
}

TEST_F(FieldTest, AGiftOpensEasilyInAuthoredLevels) {
    BrickInfo gift(BrickType::SurpriseBrick, 4, 1, 0, 0);
    gift.finalHp = 50;
    Layout().allBricksRT = std::vector<std::vector<BrickInfo>>(99, {gift});
    SettleOnce();
    ASSERT_EQ(Field().Bricks().size(), 1u);
    EXPECT_EQ(Field().Bricks()[0]->Hp(), 1);
}

TEST_F(FieldTest, ARevivedPlayerMeetsTheThiefFartherUp) {
    BaseBrick& thief = Put(BrickType::VictoryBrick, 10, 4);
    Put(BrickType::SimpleBrick, 9, 4);
    Field().LiftVictoryBricks();
    EXPECT_EQ((Vector2Int{thief.currRow(), thief.currCol()}), (Vector2Int{8, 4})) << "its own column first";
    EXPECT_EQ(Field().GetBrickByCoordinate(8, 4), &thief);
}

TEST_F(FieldTest, ProtectsTheWeakestColumn) {
    using enum BrickType;
    // Column 1 is full from row 3 down, but a ball that comes up through column 2 meets only one brick on its way to the top of column 1.
    for (int row = 3; row <= 10; ++row) Put(SimpleBrick, row, 1);
    auto adjusted = [this](std::vector<BrickType> kinds, int barriers) {
        std::vector<BrickInfo> layer;
        for (int col = 1; col <= static_cast<int>(kinds.size()); ++col) layer.emplace_back(kinds[static_cast<size_t>(col) - 1], 2, col, 1.0f);
        ProtectWeakestColumn(layer, barriers, [this](int row, int col) { return Field().HasSolidBrick(row, col); });
        std::map<int, BrickType> columns;
        for (const BrickInfo& brick : layer) columns[brick.col] = brick.brickType;
        return columns;
    };
    EXPECT_TRUE(adjusted({SimpleBrick}, 2).contains(1)) << "it has none to give";
    EXPECT_FALSE(adjusted({SimpleBrick}, 1).contains(1)) << "it is protected well enough";
    auto swapped = adjusted({SimpleBrick, AddBallBrick, AddBallBrick, AddBallBrick, AddBallBrick, AddBallBrick, AddBallBrick}, 1);
    EXPECT_EQ(swapped.size(), 7u);
    EXPECT_EQ(swapped[1], AddBallBrick) << "a prop makes room";

    std::vector<BrickType> closed(7, EliteBrick);
    closed[0] = closed[4] = SimpleBrick;
    auto opened = adjusted(closed, 0);
    EXPECT_EQ(opened.size(), 6u);
    EXPECT_FALSE(opened.contains(5)) << "one of the weakest opens, but no elite leaves";
    closed[2] = AddBallBrick;
    EXPECT_EQ(adjusted(closed, 0).size(), 7u) << "one is open already";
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

    Field().TakeBrickInPool(*Field().GetBrickByCoordinate(3, 1), false);
    SettleOnce();
    EXPECT_FALSE(Field().GetBrickByCoordinate(3, 1)->HasShield()) << "it has moved";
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

TEST_F(FieldTest, NeitherFlamesNorIceHideTheSteelOfADial) {
    auto& dial = PutAs<DialBrick>(BrickType::DialBrick, 4, 4);
    for (DebuffType debuff : {DebuffType::Firing, DebuffType::Freezing}) {
        dial.AttachDebuff(debuff, 2);
        for (auto* part : dial.Root().GetAllInChildren<engine::Renderer>())
            if (part != dial.steel.Get() && part->sortingLayer == dial.steel->sortingLayer)
                EXPECT_LT(part->order, dial.steel->order) << part->GetObject().Path();
        dial.AttachDebuff(DebuffType::None, 1);
    }
}

TEST_F(FieldTest, ASlimeLeavesTwoThatDoNotSplitAgain) {
    auto& slime = Put(BrickType::BonusSlimeBrick, 4, 4, 9);
    slime.AttachDebuff(DebuffType::Firing, 2);
    auto hit = Hit(slime);
    slime.SetDamage(50, hit, 1);
    UntilTrue([&] { return Field().GetObject().FindChild("SlimeDrop"); });
    engine::Object& drop = *Field().GetObject().FindChild("SlimeDrop");
    EXPECT_EQ(drop.Get<engine::SpriteRenderer>()->sprite->Path(), "bricks/bonus_slime_split");
    EXPECT_TRUE(drop.FindChild("Burning"));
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

TEST_F(FieldTest, CoinsAndTheirPiecesAreCountedApart) {
    auto& coins = *CoinManager::Instance();
    auto pieces = [&] { return coins.GetObject().Children().size(); };
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4);
    brick.coinDrop = 1;
    brick.coinOffset = 2.3f;
    Field().DestroyBrick(&brick);
    Field().DestroyBrick(&brick);
    EXPECT_EQ(pieces(), 3u);
    coins.CreateCoinOnPresent({0, 0}, true);
    EXPECT_EQ(pieces(), 8u);
    coins.CreateCoinOnPresent(0, 1, {});
    coins.CollectCoins();
    coins.CreateCoinOnPresent(1, 0, {});
    coins.CollectCoins();
    Run(1);
    EXPECT_EQ(coins.totalCoin, 1 + 3 + 1);
    EXPECT_EQ(pieces(), 1u) << "dropped while the others flew: it waits for the next collection";
    EXPECT_EQ(coins.remainEvent.n(), 0);
}

TEST_F(FieldTest, AClearedFieldCallsTheBallsHome) {
    BaseBrick& last = Put(BrickType::SimpleBrick, 2, 1);
    Put(BrickType::AddBallBrick, 2, 7);
    Shoot(1, 80);  // this ball would fly for a long time
    Run(0.3f);
    Field().DestroyBrick(&last);
    Run(0.3f);
    EXPECT_FALSE(Balls().Balls().empty());
    UntilTrue([&] { return Balls().Balls().empty(); }, 1);
}

TEST_F(FieldTest, APooledBrickBeginsClean) {
    auto& clock = PutAs<ClockBrick>(BrickType::ClockBrick, 10, 4, 5);
    clock.DoBeforeMove(false);  // the clock counts after 0.7 s ...
    Run(0.1f);
    Field().TakeBrickInPool(clock, false);  // ... but is removed before that
    auto& next = PutAs<ClockBrick>(BrickType::ClockBrick, 3, 4, 5);
    EXPECT_EQ(&next, &clock);
    Run(2);
    EXPECT_EQ(next.RoundCount(), 0);
    EXPECT_EQ(Field().remainEvent.n(), 0);
}
