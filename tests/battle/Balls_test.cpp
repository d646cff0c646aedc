// Balls: their flight, volleys, gates (bricks that change the number of balls), and the aiming line.

#include "battle/SightingLine.h"
#include "battle/bricks/RewardBricks.h"
#include "core/EventConst.h"
#include "core/GeometryUtil.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using engine::Vector2;

namespace {

class BallsTest : public test::BattleTest {
protected:
    BaseBall& First() { return *Balls().Balls().front(); }
    /// Returns a rule by which an element acts with this probability at each hit.
    static std::shared_ptr<RandomExecutor> Rule(float probability) {
        auto rule = std::make_shared<RandomExecutor>();
        rule->Init({.triggerProbability = probability, .limitUseTime = false});
        return rule;
    }
    AddAbilityBrick& Gate(BallChangeType change, int number, int row = 5) {
        BrickInfo info(BrickType::AddAbilityBrick, row, 4, 9);
        info.ballChange = change;
        info.ballChangeNum = number;
        return static_cast<AddAbilityBrick&>(Put(info));
    }
    /// Shoots a ball, and adds a drill ball that flies straight up through the middle. Returns the drill ball when it is near the top of the field.
    BaseBall& ShootStar() {
        Shoot(1, 60);
        Step(3);
        Balls().GenerateBalls({0, -2}, 1, SkillType::DrillSkill, ElementType::None, false);
        BaseBall& star = *Balls().Balls().back();
        star.SetVelocity({0, 12});
        UntilTrue([&] { return star.Position().y > 4; }, 2);
        return star;
    }
};

}  // namespace

TEST_F(BallsTest, SpeedHasAFloorAndNoCeiling) {
    Shoot(1, 10);
    Step(3);
    for (float speed : {0.0f, 1.0f, 40.0f}) {
        First().SetVelocity(Vector2{0, 1} * speed);
        First().Check();
        EXPECT_NEAR(First().Velocity().Length(), std::max(speed, 12.0f), 0.01f);
    }
    First().SetVelocity(Vector2{0, 3});
    First().Check();
    EXPECT_NEAR(First().Velocity().x, 0, 1e-3f) << "a slow ball keeps its direction";
}

TEST_F(BallsTest, AFlatReboundLeavesTheWall) {
    Shoot(1);
    Step(3);
    First().SetVelocity(GeometryUtil::RotateDirection({0, 12}, 2));  // 2 degrees off the wall
    First().GetTransform().SetPosition({3.25f, -4});
    UntilTrue([&] { return First().Velocity().x < -0.2f; }, 2);
    EXPECT_NEAR(GeometryUtil::AngleBetweenVectors({0, 1}, First().Velocity()), -2, 0.3f);
}

TEST_F(BallsTest, ALoopIsNudgedUntilItIsBroken) {
    Shoot(1);
    Step(3);
    First().GetTransform().SetPosition({0, 0});
    First().SetVelocity({12, 0});  // such a ball would fly back and forth between the walls for ever
    const size_t patience = static_cast<size_t>(DataManager::global().disturbance.TH_CollisionCount);
    std::vector<float> angles;  // after each rebound: angle of the ball's path, in degrees from the horizontal
    for (float side = 1; angles.size() < patience + 6;) {
        Step();
        ASSERT_FALSE(Balls().Balls().empty());
        Vector2 velocity = First().Velocity();
        if (velocity.x * side > 0) continue;
        side = -side;
        angles.push_back(90 - std::abs(GeometryUtil::AngleBetweenVectors({0, velocity.y < 0 ? -1.0f : 1.0f}, velocity)));
    }
    EXPECT_NEAR(angles[patience - 1], 0, 0.1f) << "so many walls are no loop yet";
    size_t wall = patience;
    for (; angles[wall - 1] <= 10; ++wall) EXPECT_GT(angles[wall], angles[wall - 1] + 2.9f) << "nudged at every wall";
    EXPECT_GT(wall, patience + 1);
    for (++wall; wall < angles.size(); ++wall) EXPECT_NEAR(angles[wall], angles[wall - 1], 0.1f) << "left alone";
    UntilTrue([&] { return Balls().Balls().empty(); });
}

TEST_F(BallsTest, AVolleyCanBeCalledBackWhenAllFlyOrAfterSomeSeconds) {
    const GlobalConfig& global = DataManager::global();
    struct {
        int balls;
        float seconds;
    } cases[] = {{20, 20 * global.shootInterval}, {300, global.recycleShowCount}};
    for (auto [balls, seconds] : cases) {
        Shoot(balls, 40);
        Run(seconds - 0.2f);
        EXPECT_FALSE(Balls().CanRecycle()) << balls;
        Run(0.4f);
        EXPECT_TRUE(Balls().CanRecycle()) << balls;
        Balls().CollectAllBalls();
        Step(2);
        EXPECT_FALSE(Balls().CanRecycle()) << "all are on their way";
        Until(StateName::Idle);
    }
}

TEST_F(BallsTest, AVolleyEndsOnceAndOnlyWhenItIsOver) {
    // The gate removes the first ball before the second one is shot.
    float& interval = const_cast<GlobalConfig&>(DataManager::global()).shootInterval;
    float usual = std::exchange(interval, 1.0f);
    Gate(BallChangeType::Minus, 1, 10);
    Shoot(5);
    int ends = 0;
    bool wasOver = false;
    UntilTrue([&] {
        bool isOver = Game().ballAllDestoryed;
        if (isOver && !wasOver) {
            ++ends;
            EXPECT_EQ(Balls().CatchBallCount(), 5);
        }
        wasOver = isOver;
        return State() == StateName::Idle;
    });
    EXPECT_EQ(ends, 1);
    interval = usual;
}

TEST_F(BallsTest, ABallReportedTwiceIsCollectedOnce) {
    Shoot(2, 60);
    UntilTrue([&] { return Balls().Balls().size() == 2; }, 1);
    BaseBall* ball = &First();
    for (int report = 0; report < 2; ++report) EventCenter::EventTrigger(DESTROY_BALL, ball, 0.3f);
    EXPECT_EQ(Balls().CatchBallCount(), 1);
    EXPECT_EQ(Balls().Balls().size(), 1u);
}

TEST_F(BallsTest, ARecallBelongsToItsVolley) {
    Balls().DelayCollectAllBalls(0.6f);  // as when the field is cleared between two shots
    Shoot(2, 60);
    Run(1);
    EXPECT_EQ(Balls().Balls().size(), 2u);
}

TEST_F(BallsTest, GatesCountTheBallsOfARound) {
    struct Case {
        BallChangeType change;
        int number, balls;
    };
    // 7 balls fly through the gate. `balls` is how many are in the air afterwards.
    for (Case c : {Case{BallChangeType::Add, 3, 10},
                   {BallChangeType::Minus, 3, 4},
                   {BallChangeType::Multiply, 3, 21},
                   {BallChangeType::Divide, 3, 2},
                   {BallChangeType::Divide, 0, 0}}) {
        AddAbilityBrick& gate = Gate(c.change, c.number);
        Shoot(7, 45);
        UntilTrue([&] { return Balls().Balls().size() == 7; }, 3);
        auto balls = Balls().Balls();
        for (BaseBall* ball : balls) gate.TriggerByBall(*ball);
        EXPECT_EQ(static_cast<int>(Balls().Balls().size()), c.balls) << engine::NameOf(c.change) << " " << c.number;
        Field().DestroyBrick(&gate);
        Balls().CollectAllBalls();
        Until(StateName::Idle);
    }
}

TEST_F(BallsTest, AHitIsItsElementFirstAndDamageThen) {
    Run_().fireOnIce = 1;
    Shoot(1, 60);
    Step(3);
    First().AddElement(ElementType::Fire, Rule(1));
    int kills = 0, hits = 0;
    StatisticsManager::Instance()->OnDamage.Add(engine::Callback<HitContext&, float>([&](HitContext&, float) { ++hits; }));
    StatisticsManager::Instance()->OnBrickKill.Add(engine::Callback<HitContext&, bool>([&](HitContext& hit, bool) {
        ++kills;
        EXPECT_TRUE(Any(hit.damageType & DamageType::Melt));
    }));
    BaseBrick& frozen = Put(BrickType::SimpleBrick, 4, 4, 1);
    frozen.AttachDebuff(DebuffType::Freezing, 1);
    First().OnHitBrick(frozen, frozen.Center(), false);
    EXPECT_EQ(kills, 1);
    EXPECT_EQ(hits, 1) << "the melt left nothing for the ball";
}

TEST_F(BallsTest, AWindBallCarriesFireToTheNextBrick) {
    Run_().windOnFire = 1;
    Shoot(1, 60);
    Step(3);
    First().AddElement(ElementType::Wind, Rule(1));
    BaseBrick &burning = Put(BrickType::SimpleBrick, 3, 2, 999), &next = Put(BrickType::SimpleBrick, 8, 6, 999);
    burning.AttachDebuff(DebuffType::Firing, 1);
    First().OnHitBrick(burning, burning.Center(), false);
    First().OnHitBrick(next, next.Center(), false);
    EXPECT_EQ(next.AttachedDebuff(), DebuffType::Firing);
}

TEST_F(BallsTest, TheElementOfABallWithASkillAlwaysActs) {
    Shoot(1, 60);
    Step(3);
    First().AddElement(ElementType::Fire, Rule(0));
    BaseBrick &first = Put(BrickType::SimpleBrick, 3, 2, 999), &second = Put(BrickType::SimpleBrick, 8, 6, 999);
    First().OnHitBrick(first, first.Center(), false);
    EXPECT_EQ(first.AttachedDebuff(), DebuffType::None);
    First().AddSkill(SkillType::BombSkill, std::make_shared<PRDRandom>());
    First().OnHitBrick(second, second.Center(), false);
    EXPECT_EQ(second.AttachedDebuff(), DebuffType::Firing);
}

TEST_F(BallsTest, SmallBallsOfASplitGetSkillsOnlyWithTheirBuff) {
    Shoot(1, 60);
    Step(3);
    auto areArmed = [this] {
        Balls().GenerateBalls({0, 2}, 60, SkillType::SplitSkill, ElementType::None, true);
        return std::ranges::any_of(Balls().Balls(), [](const BaseBall* ball) { return ball->isSmallSplit && !ball->skills().empty(); });
    };
    EXPECT_FALSE(areArmed());
    Run_().doubleSplit = 1;
    EXPECT_TRUE(areArmed());
}

TEST_F(BallsTest, EvolvedBallsHaveTheSkillAndTheNextVolleyStarts) {
    Shoot(2, 60);
    UntilTrue([&] { return Balls().Balls().size() == 2; }, 1);
    Balls().BallEvolution(SkillType::SplitSkill);
    ASSERT_EQ(Balls().Balls().size(), 4u) << "each split";
    EXPECT_EQ(First().mainSkill(), SkillType::SplitSkill);
    EXPECT_EQ(Balls().Balls().back()->mainSkill(), SkillType::NoneSkill) << "the new ones are as the balls were";
    Balls().BallEvolution(SkillType::NoneSkill);
    Balls().CollectAllBalls();
    Until(StateName::Idle);
    Shoot(1);
    UntilTrue([&] { return Balls().Balls().size() == 1; }, 1);
}

TEST_F(BallsTest, ASkillThatBringsAnotherOneInTheMiddleOfAHit) {
    Shoot(1, 60);
    Step(3);
    Balls().BallEvolution(SkillType::BombSkill);
    Balls().BallEvolution(SkillType::LaserSkill);
    BaseBall& ball = First();
    for (const BallSkillComponent& skill : ball.skills()) const_cast<BallSkillComponent&>(skill).freeUse = true;
    std::vector<SkillType> played;
    StatisticsManager::Instance()->OnSkill.Add(engine::Callback<HitContext*, SkillType, bool>([&](HitContext*, SkillType skill, bool) {
        played.push_back(skill);
        for (int i = 0; i < 8; ++i) ball.AddSkill(SkillType::BombSkill, std::make_shared<PRDRandom>());
    }));
    ball.OnHitBrick(Put(BrickType::SimpleBrick, 4, 4, 999), {0, 3}, false);
    EXPECT_EQ(played, (std::vector{SkillType::BombSkill, SkillType::LaserSkill})) << "the new ones act from the next hit on";
    EXPECT_EQ(ball.skills().size(), 18u);
}

TEST_F(BallsTest, AStarBallHitsEachBrickOnItsWayOnce) {
    std::vector<BaseBrick*> bricks;
    for (int row : {4, 5, 6}) bricks.push_back(&Put(BrickType::SimpleBrick, row, 4, 100));
    for (BaseBrick* brick : bricks) brick->immuneElement = true;
    Run_().critRate = 0;
    EXPECT_NEAR(ShootStar().Position().x, 0, 0.01f);
    for (BaseBrick* brick : bricks) EXPECT_FLOAT_EQ(brick->Hp(), 98);
}

TEST_F(BallsTest, AStarBallSetsOffTheStonesOnItsWay) {
    for (BrickShape shape : {BrickShape::Square, BrickShape::Circle, BrickShape::Triangle}) {
        BrickInfo stone(BrickType::WallBrick, 5, 4, 99);
        stone.shape = shape;
        stone.skill = SkillType::BombSkill;
        Put(stone);
        BaseBrick& neighbour = Put(BrickType::SimpleBrick, 5, 5, 100);
        ShootStar();
        Run(0.5f);
        EXPECT_LT(neighbour.Hp(), 100) << engine::NameOf(shape);
        Balls().CollectAllBalls();
        Until(StateName::Idle);
        Field().ClearBricksAni();
    }
}

TEST_F(BallsTest, ABallBornOnTheWayHomeHoldsTheTurn) {
    Shoot(1);
    UntilTrue([&] { return Balls().CatchBallCount() == 1; });
    UntilTrue([&] { return LevelManager::Instance()->remainEvent.n() > 0; });
    Balls().GenerateBalls({0, 3}, 1, SkillType::NoneSkill, ElementType::None, false);
    Run(0.6f);
    EXPECT_FALSE(Game().ballAllDestoryed);
    EXPECT_EQ(State(), StateName::Shooting);
    Until(StateName::Idle);
    EXPECT_EQ(Balls().CatchBallCount(), 2);
}

TEST_F(BallsTest, WhatAPlusGateAddsIsMultipliedByTheNextOne) {
    AddAbilityBrick &times = Gate(BallChangeType::Multiply, 2, 4), &plus = Gate(BallChangeType::Add, 3, 5),
                    &again = Gate(BallChangeType::Multiply, 2, 6);
    Shoot(1, 60);
    Step(3);
    for (AddAbilityBrick* gate : {&times, &plus, &again})
        for (BaseBall* ball : std::vector(Balls().Balls())) gate->TriggerByBall(*ball);
    EXPECT_EQ(Balls().Balls().size(), 8u);
}

TEST_F(BallsTest, ABrickThatSwaysDoesNotShrinkWhereItIsNot) {
    BrickInfo info(BrickType::SimpleBrick, 5, 4, 99);
    info.offset = {1, 0, 0};
    info.moveTime = 1;
    BaseBrick& brick = Put(info);
    Run(0.5f);  // the brick has swayed half a cell to the side
    Shoot(1, 60);
    Step(3);
    auto width = [&] { return brick.GetObject().GetInChildren<engine::Collider>()->share.x; };
    First().GetTransform().SetPosition(BrickManager::GetPositionByCoordinates(4, 5) - Vector2(0.3f, 0));
    First().Check();
    EXPECT_EQ(width(), 1);
    First().GetTransform().SetPosition(BrickManager::GetPositionByCoordinates(4, 5) + Vector2(0.4f, 0));
    Step();
    First().Check();
    EXPECT_LT(width(), 1) << "here it is";
}

TEST_F(BallsTest, WhatIsJammedBetweenABossAndTheWallsComesFree) {
    BrickInfo mask(BrickType::VexarBossBrick, 2, 6, 999);
    mask.scale = {3, 3, 1};
    Put(mask);
    Shoot(1, 60);
    Step(3);
    const Vector2 corner(3.357f, 6.347f);  // the boss leaves no way out of this corner until its collider shrinks
    First().GetTransform().SetPosition(corner);
    First().SetVelocity({26, 26});
    Run(2);
    EXPECT_TRUE(Balls().Balls().empty() || engine::Distance(First().Position(), corner) > 0.5f);
}

TEST_F(BallsTest, IceThatFormsAroundABossLetsGoOfTheBallsInIt) {
    BrickInfo mask(BrickType::VexarBossBrick, 4, 4, 9999);
    mask.scale = {3, 3, 1};
    BaseBrick& boss = Put(mask);
    Shoot(1, 60);
    Step(3);
    for (Vector2 way : {Vector2(0, 1), {-1, 0}, {1, -1}}) {
        First().GetTransform().SetPosition(boss.Center() + Vector2(0.95f, -1.1f));  // beside the boss's chin
        First().SetVelocity(way.Normalized() * 12);
        boss.AttachDebuff(DebuffType::Freezing, 1);
        Run(0.3f);
        EXPECT_FALSE(boss.Covers(First().Position())) << way.x;
        EXPECT_GT(First().Velocity().Length(), 1);
        boss.AttachDebuff(DebuffType::None, 1);
        Run(0.1f);
    }
}

TEST_F(BallsTest, ASlowBallLeavesAGateAsItIs) {
    AddAbilityBrick& gate = Gate(BallChangeType::Multiply, 2, 4);
    Shoot(1, 60);
    Step(3);
    First().GetTransform().SetPosition(gate.Center() + Vector2(0, 0.3f));
    First().SetVelocity({0, 0.1f});
    First().Check();
    Run(2);
    EXPECT_LT(gate.GetObject().GetInChildren<engine::Collider>()->share.y, 1) << "and no wall";
}

TEST_F(BallsTest, TheLineShowsThePathThatTheBallTakes) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 3, 4, 999);
    auto& line = *SightingLine::Instance();
    InputManager::Instance()->FakeShootRay(40);
    line.StartAim();
    const auto& aim = InputManager::Instance()->ShootRay();
    line.SimulationTrajectory(aim.position, aim.direction * DataManager::global().launchVelocity);
    ASSERT_EQ(line.m_Lines[1]->points.size(), 2u) << "a wall, then a second stretch";
    Vector2 from = line.m_Lines[1]->points[0].XY(), to = line.m_Lines[1]->points[1].XY();
    EXPECT_NEAR(to.y, brick.Center().y - 0.65f, 0.05f) << "it ends where the ball touches the brick";
    EXPECT_TRUE(line.m_Lines[2]->points.empty()) << "two rebounds are shown";
    line.EndAim();

    Shoot(1, 40);
    Step(3);
    UntilTrue([&] { return First().Velocity().x < 0; }, 5);
    while (First().Velocity().y > 0) {
        Vector2 way = to - from, off = First().Position() - from;
        ASSERT_LT(std::abs(way.x * off.y - way.y * off.x) / way.Length(), 0.1f);
        Step();
    }
    EXPECT_LT(brick.Hp(), 999);
}

TEST_F(BallsTest, TheLineFollowsABrickThatSways) {
    BrickInfo info(BrickType::SimpleBrick, 5, 4, 99);
    info.offset = {2, 0, 0};
    info.moveTime = 1;
    Put(info);
    InputManager::Instance()->FakeShootRay(0);
    SightingLine::Instance()->StartAim();
    auto end = [] { return SightingLine::Instance()->m_Lines[0]->points.at(1).y; };
    Step();
    const float atTheBrick = end();
    Run(1);  // the brick has swayed two cells to the side
    EXPECT_GT(end(), atTheBrick + 1) << "the way is free";
    Run(1);
    EXPECT_NEAR(end(), atTheBrick, 0.01f) << "and barred again";
    SightingLine::Instance()->EndAim();
}

TEST_F(BallsTest, TheLineShowsNoMoreStretchesThanItHas) {
    Run_().reflactCnt = 50;
    auto& line = *SightingLine::Instance();
    line.m_MaxSimulationFrame = line.m_MaxReboundSimulationFrame = 400;
    InputManager::Instance()->FakeShootRay(85);  // so flat that the line goes from wall to wall
    line.StartAim();
    Step();
    for (const auto& stretch : line.m_Lines) EXPECT_EQ(stretch->points.size(), 2u);
    line.EndAim();
}

TEST_F(BallsTest, TheLineShowsEachReboundThatThePlayerOwns) {
    constexpr float GROUND = -4.5f, FAINTEST = 0.5f;
    auto& line = *SightingLine::Instance();
    for (int owned : {2, 5, 9})  // the usual number, with a chip, and the maximum (chip and power-ups)
        for (int angle = -80; angle <= 80; angle += 5) {
            Run_().reflactCnt = owned;
            InputManager::Instance()->FakeShootRay(static_cast<float>(angle));
            line.StartAim();
            Step();
            int shown = 0;
            Vector2 end;
            for (const auto& stretch : line.m_Lines)
                if (stretch->points.size() == 2 && stretch->endColor.a > FAINTEST) end = stretch->points[1].XY(), ++shown;
            EXPECT_TRUE(shown == owned || end.y < GROUND) << shown << " of " << owned << " at " << angle << " degrees";
            line.EndAim();
        }
}

TEST_F(BallsTest, AnAimIsWorthTheBricksOnItsWay) {
    auto& line = *SightingLine::Instance();
    auto worth = [&](Vector2 from = {0, -5}, Vector2 velocity = {0, 8}) {  // by default straight up
        line.StartAim();
        int score = line.TryScore(from, velocity);
        line.EndAim();
        return score;
    };
    EXPECT_EQ(worth(), 0);
    Gate(BallChangeType::Add, 1, 7);
    Gate(BallChangeType::Add, 1, 6);
    Put(BrickType::AddBallBrick, 5, 4);
    EXPECT_EQ(worth(), 3 + 0 + 2) << "a second gate adds nothing";
    Put(BrickType::ClockBrick, 3, 4);
    EXPECT_EQ(worth(), 3 + 2 + 4) << "on the way back nothing is new";
    EXPECT_EQ(worth({-2, 0.35f}, {3, 0}), 0) << "over the beam of a gate";
}
