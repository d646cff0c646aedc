// Gates, bricks that add balls, and star bricks.

#include "battle/bricks/RewardBricks.h"

#include <algorithm>
#include <set>

#include "archive/SceneController.h"
#include "battle/BaseBall.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {

class Rewards : public test::BattleTest {
protected:
    AddAbilityBrick& Gate(int row, int rounds, ElementType element) {
        BrickInfo info(BrickType::AddAbilityBrick, row, 4, static_cast<float>(rounds));
        info.element = element;
        if (element == ElementType::None) info.ballChange = BallChangeType::RandAll;
        return static_cast<AddAbilityBrick&>(Put(info));
    }
};

}  // namespace

TEST_F(Rewards, ElementGatesShareOneSupply) {
    // A gate that was left in an earlier battle must not count.
    Gate(5, 9, ElementType::Ice);
    engine::DestroyNow(Game().GetObject().Parent());
    engine::Copy(*engine::Load<engine::Template>("battle/battle"));
    Until(StateName::Idle);

    AddAbilityBrick &ice = Gate(4, 9, ElementType::Ice), &fire = Gate(5, 9, ElementType::Fire);
    AddAbilityBrick& numbers = Gate(6, 9, ElementType::None);
    int most = DataManager::brickTable().addAbilityBrickConfig.maxUseTime.GetValue(ElementType::Fire);
    Shoot(most + 1, 60);
    UntilTrue([&] { return static_cast<int>(Balls().Balls().size()) == most + 1; }, 5);
    auto balls = Balls().Balls();
    for (int i = 0; i < most; ++i) (i % 2 ? ice : fire).TriggerByBall(*balls[static_cast<size_t>(i)]);
    fire.TriggerByBall(*balls[0]);
    EXPECT_EQ(balls[0]->elementType(), ElementType::Fire);
    EXPECT_FALSE(ice.isDestroyed) << "a ball that has an element takes none";
    fire.TriggerByBall(*balls.back());
    EXPECT_TRUE(ice.isDestroyed && fire.isDestroyed);
    EXPECT_FALSE(numbers.isDestroyed);
}

TEST_F(Rewards, FireGatesHelpAgainstTheIceOfTheirLevel) {
    int levels = 0;
    for (int level = 0; level < static_cast<int>(SceneController::GetLevels(LevelType::MainLine).size()); ++level) {
        SceneController::SelectLevel(LevelType::MainLine, level);
        auto brings = [this](auto&& isMeant) {
            return std::ranges::any_of(Layout().allBricksRT, [&](const auto& layer) { return std::ranges::any_of(layer, isMeant); });
        };
        if (!brings([](const BrickInfo& brick) { return brick.element == ElementType::Fire; })) continue;
        if (!brings([](const BrickInfo& brick) { return brick.debuffType == DebuffType::Freezing; })) continue;
        Game().InitAllInstance();
        Until(StateName::Idle);
        BaseBrick& frozen = Put(BrickType::SimpleBrick, 7, 4, 1000);
        frozen.AttachDebuff(DebuffType::Freezing, 2);
        auto hit = Hit(frozen);
        ElementManager::Instance()->ElementReaction(&frozen, ElementType::Fire, hit.hitPoint, hit.hitDirection, hit, 1, true);
        EXPECT_EQ(frozen.AttachedDebuff(), DebuffType::None) << Layout().levelName;
        ++levels;
    }
    EXPECT_GT(levels, 0);
}

TEST_F(Rewards, MoreThanItsColourTellsAnElementGateFromTheOthers) {
    std::set<std::set<std::string>> looks;  // for each gate the paths of its pictures
    for (int element = 1; element <= 4; ++element) {
        std::set<std::string> pictures;
        AddAbilityBrick& gate = Gate(3 + element, 9, static_cast<ElementType>(element));
        for (auto* part : gate.GetObject().GetAllInChildren<engine::SpriteRenderer>()) pictures.insert(part->sprite->Path());
        looks.insert(pictures);
    }
    EXPECT_EQ(looks.size(), 4u);
}

TEST_F(Rewards, AGateStandsItsRoundsAndDrawsAnew) {
    AddAbilityBrick& gate = Gate(4, 6, ElementType::None);
    std::set<std::pair<BallChangeType, int>> drawn;
    for (int round = 0; round < 5; ++round) {
        gate.DoBeforeMove(false);
        drawn.insert({gate.Change(), gate.Number()});
    }
    EXPECT_GT(drawn.size(), 1u);
    EXPECT_FALSE(gate.isDestroyed);
    // A saved battle brings the gate back with the one round that it has left.
    BrickInfo saved(gate);
    float left = gate.Hp();
    Field().TakeBrickInPool(gate, false);
    BaseBrick& resumed = Put(saved);
    resumed.SetHp(left);
    resumed.DoBeforeMove(false);
    EXPECT_TRUE(resumed.isDestroyed);
}

TEST_F(Rewards, AWideGateKeepsTheSizeOfItsNumber) {
    BrickInfo info(BrickType::AddAbilityBrick, 4, 4, 9);
    info.ballChange = BallChangeType::Add;
    info.scale = {3, 1, 1};
    auto& gate = static_cast<AddAbilityBrick&>(Put(info));
    EXPECT_NEAR(gate.numberText->GetTransform().Scale().x, 1, 1e-4f);
}

TEST_F(Rewards, AHoopBringsItsBallsAndHoldsTheTurnOnTheWay) {
    for (auto [kind, skill] : {std::pair{BrickType::AddBombBrick, SkillType::BombSkill},
                               {BrickType::AddLaserBrick, SkillType::LaserSkill},
                               {BrickType::AddSplitBrick, SkillType::SplitSkill}}) {
        int balls = Balls().CurrentBallCount();
        BaseBrick& hoop = Put(kind, 4, 4, 1);
        Field().DestroyBrick(&hoop);
        EXPECT_EQ(Balls().CurrentBallCount(), balls + 1);
        EXPECT_EQ(std::ranges::count(Balls().Queue(), skill, &BallManager::BallComponents::skillType), 1) << "the ball that its picture shows";
        EXPECT_TRUE(Field().IsEmpty(4, 4)) << "its cell is free at once";
        EXPECT_EQ(Field().remainEvent.n(), 1);
        Run(0.6f);
        EXPECT_EQ(Field().remainEvent.n(), 0);
        EXPECT_FALSE(hoop.GetObject().IsActive());
    }
}

TEST_F(Rewards, AStarShowsTheSignOfItsElement) {
    for (auto [element, sign] : {std::pair{ElementType::Fire, "icons/element_fire"},
                                 {ElementType::Ice, "icons/element_ice"},
                                 {ElementType::Wind, "icons/element_wind"},
                                 {ElementType::Thunder, "icons/element_thunder"}}) {
        BrickInfo info(BrickType::StarBrick, 4, static_cast<int>(element), 5);
        info.element = element;
        EXPECT_EQ(static_cast<StarBrick&>(Put(info)).sign->sprite->Name(), sign);
    }
}

TEST_F(Rewards, AStarThatIsCrushedBetweenTwoShotsFallsAgain) {
    Layout().run.starCntRT = 2;  // else the first level would give a star, too
    Put(BrickType::StarBrick, 3, 4, 0);
    BrickInfo boss(BrickType::TreeBossBrick, 3, 4, 1000);
    boss.scale = {3, 3, 1};
    boss.destroyOtherBrick = true;
    Layout().allBricksRT.assign(9, {boss});
    SettleOnce();
    ASSERT_EQ(Field().Bricks().size(), 2u);
    EXPECT_TRUE(Field().Bricks()[0]->isBoss());
    EXPECT_EQ(Field().Bricks()[1]->brickType(), BrickType::StarBrick);
}

TEST_F(Rewards, AStarThatIsSweptAwayIsGone) {
    Put(BrickType::SimpleBrick, 5, 1);
    Put(BrickType::StarBrick, 5, 4, 0);
    Field().ClearLastLineBricks(3);
    EXPECT_EQ(Field().NotPropsBrickCount(), 0);
    EXPECT_TRUE(Field().starBricks.empty());
}

TEST_F(Rewards, AStarThatALostBattleStillOwedFallsInTheNextOne) {
    Field().GenerateStarCoordinates(1);
    Game().InitAllInstance();
    Until(StateName::Idle);
    EXPECT_EQ(std::ranges::count(Field().Bricks(), BrickType::StarBrick, &BaseBrick::brickType), 1);
    EXPECT_TRUE(Field().starBricks.empty());
}

TEST_F(Rewards, ANewBattleDoesNotCountTheStarsOfTheLastOne) {
    for (int battle = 0; battle < 5; ++battle) {
        Put(BrickType::StarBrick, 4, 4);
        Game().InitAllInstance();
        std::set<ElementType> first;
        for (int star = 0; star < 4; ++star) first.insert(ElementRandomPool::GetElement());
        EXPECT_EQ(first.size(), 4u);
    }
}

TEST_F(Rewards, WhatWasTakenOutOfTheAirIsSeenInItsNextLife) {
    BrickInfo info(BrickType::StarBrick, 4, 4, 5);
    BaseBrick* star = Field().GenerateBrick(info, true);
    Run(0.2f);
    Field().TakeBrickInPool(*star, false);
    EXPECT_EQ(&Put(info), star);
    Run(2);
    EXPECT_TRUE(star->mainSprite->IsActiveAndEnabled());
    EXPECT_EQ(Field().remainEvent.n(), 0);
}
