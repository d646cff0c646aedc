// Bricks that jump, dash, hide, heal or fire a skill, and how bricks look.

#include "battle/bricks/PlainBricks.h"

#include "battle/bricks/TrickBricks.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using engine::Vector2Int;

namespace {

class Plain : public test::BattleTest {
protected:
    Vector2Int CellOf(const BaseBrick& brick) { return {brick.currRow(), brick.currCol()}; }
    void Block(std::initializer_list<Vector2Int> cells) {
        for (Vector2Int cell : cells) Put(BrickType::SimpleBrick, cell.x, cell.y, 99).canMove = false;
    }
};

}  // namespace

TEST_F(Plain, ASpringJumpsOverWhatBlocksIt) {
    BaseBrick& spring = Put(BrickType::JumpBrick, 4, 2);
    Block({{6, 2}});
    SettleOnce();
    EXPECT_EQ(CellOf(spring), (Vector2Int{7, 2}));
    SettleOnce();
    EXPECT_EQ(CellOf(spring), (Vector2Int{8, 2})) << "with nothing in its way it steps";
}

TEST_F(Plain, ANinjaStepsAndThenDashes) {
    BaseBrick& ninja = Put(BrickType::NinjaBrick, 3, 4);
    Vector2Int cells[] = {{4, 4}, {6, 4}, {7, 4}, {9, 3}};
    Block({{9, 4}});
    for (Vector2Int cell : cells) {
        SettleOnce();
        EXPECT_EQ(CellOf(ninja), cell);
    }
}

TEST_F(Plain, WhatIsFrozenNeitherHealsNorTicks) {
    BaseBrick& cactus = Put(BrickType::CactusBrick, 3, 2, 100);
    auto& clock = PutAs<ClockBrick>(BrickType::ClockBrick, 3, 6, 100);
    cactus.SetHp(20);
    for (BaseBrick* brick : Field().Bricks()) brick->AttachDebuff(DebuffType::Freezing, 1);
    SettleOnce();
    EXPECT_EQ(cactus.Hp(), 20);
    EXPECT_EQ(clock.RoundCount(), 0);
    SettleOnce();
    EXPECT_GT(cactus.Hp(), 20);
    EXPECT_EQ(clock.RoundCount(), 1);
}

TEST_F(Plain, HealingEndsAtFullHitPointsAndABuffWeakensIt) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    brick.SetHp(20);
    struct {
        float reduce, hp;
    } cases[] = {{0, 50}, {0.5f, 65}, {2, 65}, {0, 95}, {0, 100}};
    for (auto [reduce, hp] : cases) {
        Run_().healReduce = reduce;
        brick.Heal(10, 0.2f);
        EXPECT_FLOAT_EQ(brick.Hp(), hp);
    }
}

TEST_F(Plain, AMoleCanBeHitEveryOtherRound) {
    auto& mole = PutAs<DishuBrick>(BrickType::DishuBrick, 3, 4, 999);
    Run_().fireRound = 9;
    mole.AttachDebuff(DebuffType::Firing, 1);
    const engine::Object& flames = *mole.Root().Children().back();
    auto canBeHit = [&] { return mole.GetObject().GetInChildren<engine::Collider>()->IsActiveAndEnabled(); };
    for (bool isOut : {true, false, true, false}) {
        EXPECT_EQ(canBeHit(), isOut);
        EXPECT_EQ(mole.HpTMP->GetObject().IsActive(), isOut);
        EXPECT_EQ(flames.IsActive(), isOut);
        SettleOnce();
    }
}

TEST_F(Plain, ASkillBrickFiresWithItsLastBreath) {
    BrickInfo info(BrickType::SimpleBrick, 4, 4, 1);
    info.skill = SkillType::BombSkill;
    BaseBrick &bomb = Put(info), &neighbour = Put(BrickType::SimpleBrick, 4, 5, 50);
    auto hit = Hit(bomb);
    bomb.OnHit(hit, 10);
    EXPECT_TRUE(bomb.isDestroyed);
    Run(0.5f);
    EXPECT_LT(neighbour.Hp(), 50);
}

TEST_F(Plain, ASplitWallDoesNotSplitItsOwnSmallBalls) {
    BrickInfo info(BrickType::WallBrick, 4, 4, 1);
    info.skill = SkillType::SplitSkill;
    info.shape = BrickShape::Circle;
    Put(info);
    Shoot(1);
    UntilTrue([&] { return Balls().Balls().size() > 1; }, 2);
    Step(5);
    EXPECT_EQ(Balls().Balls().size(), 1u + static_cast<size_t>(Run_().splitCnt));
}

TEST_F(Plain, ABrickLooksArmouredAsLongAsItsShield) {
    auto& brick = PutAs<SimpleBrick>(BrickType::SimpleBrick, 3, 4);
    const auto* plain = brick.mainSprite->sprite.Get();
    brick.Strong(DataManager::brickTable().treeBoss.shieldOther, 1);
    Run(0.5f);
    EXPECT_NE(brick.mainSprite->sprite.Get(), plain);
    SettleOnce();
    EXPECT_EQ(brick.mainSprite->sprite.Get(), plain);
}

TEST_F(Plain, AHitFlashesAndLeavesNothingBehind) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 50);
    auto hit = Hit(brick);
    auto flash = [&] { return brick.mainSprite->SharedMaterial() ? brick.mainSprite->SharedMaterial()->GetFloat("_Flash") : 0; };
    brick.OnHit(hit, 1);
    EXPECT_EQ(flash(), 1);
    Run(0.03f);
    EXPECT_NEAR(flash(), 0.5f, 0.2f);
    Run(0.25f);
    EXPECT_EQ(brick.mainSprite->SharedMaterial(), nullptr) << "it is drawn together with the others again";
    brick.OnHit(hit, 1);
    Field().TakeBrickInPool(brick, false);
    BaseBrick& next = Put(BrickType::SimpleBrick, 5, 4, 20);
    EXPECT_EQ(next.mainSprite->SharedMaterial(), nullptr);
    EXPECT_EQ(next.HpTMP->Text(), "200") << "not the number from the previous life";
}

TEST_F(Plain, ImmunityComingLateStillLetsADebuffGo) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 50);
    brick.AttachDebuff(DebuffType::Freezing, 1);
    brick.immuneElement = true;
    brick.AttachDebuff(DebuffType::Firing, 1);
    EXPECT_EQ(brick.AttachedDebuff(), DebuffType::Freezing);
    Field().TakeBrickInPool(brick, false);
    EXPECT_EQ(brick.AttachedDebuff(), DebuffType::None);
}
