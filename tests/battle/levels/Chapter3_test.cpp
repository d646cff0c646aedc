// The third chapter: the console's inside, its boss, and the black hole.

#include "battle/combat/CameraManager.h"
#include "battle/levels/ButtonBlackHole.h"
#include "battle/levels/Level3.h"
#include "core/EventConst.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using engine::Vector2;

namespace {

class Chapter3 : public test::BattleTest {
protected:
    Chapter3() {
        LevelManager::Instance()->SwitchTemplate(2, 0);
        Layout().bossHp = 900;
        Level().stageSwitchRound = 1;
        Step(2);
        Run(3);  // until the opening of the chapter is over
        EventCenter::AddEventListener(GAME_VICTORY, engine::Callback<>([this] { ++victories; }));
    }
    Level3& Level() { return *LevelManager::Instance()->GetLevel<Level3>(); }
    CircuitBoardBossBrick& Boss() { return *Level().boss; }
    void BringBoss() {
        Level().CheckBossGenerate(1);
        UntilTrue([] { return LevelManager::Instance()->remainEvent.n() == 0; }, 10);
        Run(1);
    }
    float Damage(DamageType type) {
        float before = Boss().Hp();
        HitContext hit = Hit(Boss(), type);
        Any(type & DamageType::BallHit) || Any(type & DamageType::RealDamage) ? Boss().OnHit(hit, 10) : Boss().SetDamage(10, hit, 1);
        return before - Boss().Hp();
    }
    void EnterInside() { EventCenter::EventTrigger(ENTER_INSIDE_WORLD, engine::Vector3()); }
    static void ExpectNormalView() {
        EXPECT_EQ(engine::Time::Scale(), 1);
        EXPECT_NEAR(CameraManager::Instance()->GetMainSize(), CameraManager::Instance()->initOrthographicSize(), 0.01f);
        EXPECT_NEAR(CameraManager::Instance()->Move->GetTransform().Position().y, 0, 0.01f);
    }
    int victories = 0;
};

}  // namespace

TEST_F(Chapter3, TheBossClearsItsCellsAndKeepsThem) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 3, 3);
    EXPECT_EQ(Field().GetBrickByCoordinate(2, 4), nullptr);
    BringBoss();
    EXPECT_TRUE(brick.isDestroyed);
    EXPECT_EQ(Level().GetBossHealth(), 900);
    for (int row : {2, 3})
        for (int col = 2; col <= 6; ++col) EXPECT_EQ(Field().GetBrickByCoordinate(row, col), &Boss());
    EXPECT_TRUE(Field().IsEmpty(2, 1));
}

TEST_F(Chapter3, ItsWholeBodyTurnsBallsBackAndItsBarTellsOfItsHealth) {
    BringBoss();
    Boss().SetHp(450);
    Shoot(1);
    Run(0.1f);
    BaseBall& ball = *Balls().Balls().front();
    ball.GetTransform().SetPosition({1, 2});  // below the right half of the boss
    ball.SetVelocity({0, 15});
    Run(0.2f);
    EXPECT_LT(ball.Velocity().y, 0);
    EXPECT_EQ(Boss().health->Value(), 0.5f);
}

TEST_F(Chapter3, OutsideOnlyItsControllersHurtIt) {
    BringBoss();
    EXPECT_EQ(Damage(DamageType::BallHit), 0);
    EXPECT_EQ(Damage(DamageType::Skill), 0);
    EXPECT_GT(Damage(DamageType::RealDamage), 0);
    float before = Boss().Hp();
    Shoot(5, -8.8f);
    Until(StateName::Idle);
    EXPECT_LT(Boss().Hp(), before);
}

TEST_F(Chapter3, OneReadsHitPointsAndSignsOfBricksInside) {
    BrickInfo stone(BrickType::WallBrick, 5, 2, 999), gate(BrickType::AddAbilityBrick, 5, 6, 9);
    stone.shape = BrickShape::Triangle;
    stone.skill = SkillType::LaserSkill;
    gate.element = ElementType::Ice;
    for (BaseBrick* brick : {&Put(BrickType::SimpleBrick, 5, 4), &Put(stone), &Put(gate)}) {
        brick->AttachDebuff(DebuffType::Freezing, 1);
        for (const auto* picture : brick->GetObject().GetAllInChildren<engine::SpriteRenderer>())
            EXPECT_NE(picture->GetObject().LayerNumber(), static_cast<int>(engine::Layer::Effect)) << picture->GetObject().Path() << " would glow";
    }
}

TEST_F(Chapter3, InsideABallDoesNothingToTheBareBoardAndABombDoes) {
    BringBoss();
    EnterInside();
    EXPECT_EQ(Damage(DamageType::BallHit), 0);
    EXPECT_GT(Damage(DamageType::Bomb), 0);
    Run(6);
    EXPECT_EQ(Damage(DamageType::Bomb), 0);
}

TEST_F(Chapter3, InsideItsControllersAreStillHurt) {
    BringBoss();
    EnterInside();
    float before = Boss().Hp();
    Shoot(5, -8.8f);
    Run(3);
    EXPECT_TRUE(Level().IsInside());
    EXPECT_LT(Boss().Hp(), before);
}

TEST_F(Chapter3, HitsFlashOnTheShellOrOnTheBareBoard) {
    BringBoss();
    auto flashes = [](const engine::SpriteRenderer& picture) { return picture.material != nullptr; };
    Damage(DamageType::BallHit);
    EXPECT_TRUE(flashes(*Boss().neibu));
    EnterInside();
    EXPECT_FALSE(flashes(*Boss().neibu));
    const auto board = Boss().circuitBoard->sprite;
    Damage(DamageType::BallHit);
    Step();
    EXPECT_TRUE(flashes(*Boss().circuitBoard));
    EXPECT_EQ(Boss().circuitBoard->sprite, board);
    Run(6);
    EXPECT_FALSE(flashes(*Boss().circuitBoard));
    Damage(DamageType::BallHit);
    EXPECT_TRUE(flashes(*Boss().neibu));
}

TEST_F(Chapter3, TheLastBlowCountsOnce) {
    BringBoss();
    int kills = 0;
    Boss().SetHp(5);
    for (int ball = 0; ball < 20; ++ball) kills += Damage(DamageType::RealDamage) > 0;
    EXPECT_EQ(kills, 1);
    EXPECT_EQ(victories, 1);
    EXPECT_EQ(ArchiveUtil::Record().Query("KillBrick_Boss").Query(RecTime::Global, RecVal::Sum), 1) << "for the achievements";
    EXPECT_FALSE(Field().HasBrick(2, 4));
    Run(0.7f);
    EXPECT_TRUE(Level().boss) << "one sees it go out";
    EXPECT_LT(engine::Time::Scale(), 0.1f) << "else the victory would open meanwhile";
    Run(1.8f);
    EXPECT_FALSE(Level().boss);
    ExpectNormalView();
}

TEST_F(Chapter3, ItsDeathIsShownFromOutside) {
    BringBoss();
    EnterInside();
    Run(0.5f);
    Boss().SetHp(5);
    Damage(DamageType::Bomb);
    Run(0.7f);
    EXPECT_TRUE(Level().boss);
    EXPECT_FALSE(Level().IsInside()) << "the balls that glow inside would outshine it";
}

TEST_F(Chapter3, ARestartWhileTheBossGoesOutBringsTheNormalViewBack) {
    BringBoss();
    EnterInside();
    Boss().SetHp(5);
    Damage(DamageType::Bomb);
    Run(1);
    EventCenter::EventTrigger(RESTART_BATTLE);
    LevelManager::Instance()->SwitchTemplate(2, 0);
    Until(StateName::Idle);
    ExpectNormalView();
    Run(2);
    ExpectNormalView();
}

// --- Inside the console ---

TEST_F(Chapter3, TheFloorThrowsBallsBackAndTheBallThatLiesOnItAtTheEndComesHome) {
    EXPECT_FALSE(Level().floor->IsActive());
    EnterInside();
    EXPECT_TRUE(Level().floor->IsActive()) << "balls would turn back in thin air";
    Run(0.2f);
    Shoot(1, 20);
    Run(4.4f);
    EXPECT_EQ(Balls().Balls().size(), 1u) << "it has met the floor by now";
    BaseBall& ball = *Balls().Balls().front();
    // Keeps the ball right on the floor until the battle leaves the console's inside.
    while (Level().ground->GetObject().LayerNumber() == static_cast<int>(engine::Layer::Wall)) {
        ball.GetTransform().SetPosition({1, Level().ground->Bounds().Top() + 0.14f});
        ball.SetVelocity({0.1f, -15});
        Step();
    }
    Until(StateName::Idle, 10);
    EXPECT_FALSE(Level().IsInside());
    EXPECT_FALSE(Level().floor->IsActive());
}

TEST_F(Chapter3, ABatteryThatDiesWithoutAVolleyShowsOnlyAGlimpseOfTheInside) {
    for (StateName state : {StateName::Idle, StateName::DebuffSettlement}) {  // the player has swept it away, or it has burnt
        BaseBrick& battery = Put(BrickType::PowerBrick, 5, 2);
        StateMachine::Instance()->ChangeState(state);
        Field().DestroyBrick(&battery);
        EXPECT_TRUE(Level().IsInside());
        Run(2);
        EXPECT_FALSE(Level().IsInside()) << "no ball flies, so the player would wait for nothing";
        Until(StateName::Idle);
    }
}

TEST_F(Chapter3, ARestartLeavesTheInside) {
    Shoot(3, 20);
    EnterInside();
    Run(1);
    EXPECT_FALSE(CameraManager::Instance()->Passes().IsSingleCamera());
    EventCenter::EventTrigger(RESTART_BATTLE);
    LevelManager::Instance()->SwitchTemplate(2, 0);
    Until(StateName::Idle);
    EXPECT_TRUE(CameraManager::Instance()->Passes().IsSingleCamera());
    Shoot(1, 20);
    Until(StateName::Idle, 10);
}

TEST_F(Chapter3, ASecondBatteryBurstsInsideLikeABomb) {
    auto& first = Put(BrickType::PowerBrick, 5, 2);
    auto& second = Put(BrickType::PowerBrick, 5, 6);
    BaseBrick& neighbour = Put(BrickType::SimpleBrick, 5, 5, 1000);
    Field().DestroyBrick(&first);
    EXPECT_TRUE(Level().IsInside());
    Field().DestroyBrick(&second);
    Run(0.5f);
    EXPECT_LT(neighbour.Hp(), 1000);
    Run(6);
    EXPECT_FALSE(Level().IsInside());
    EXPECT_EQ(Field().remainEvent.n(), 0);
}

// --- The black hole ---

TEST_F(Chapter3, TheHoleSwallowsAsManyAtAnyFrameRateAndLosesNone) {
    Level().stageSwitchRound = 99;  // keeps the boss away, which would turn some balls back
    std::vector<int> swallowed;
    for (float rate : {30.0f, 120.0f}) {
        Shoot(20, 20);
        auto run = [&](float seconds) {
            for (float time = 0; time < seconds; time += 1 / rate) Step(1, 1 / rate);
        };
        run(1.2f);
        EventCenter::EventTrigger(ON_SWITCH_BUTTON_ACTIVE, 0);
        run(2.6f);
        swallowed.push_back(static_cast<int>(std::ranges::count_if(Balls().Balls(), [](auto* ball) { return !ball->GetObject().IsActive(); })));
        run(2);
        for (const BaseBall* ball : Balls().Balls()) EXPECT_TRUE(std::abs(ball->Position().x) < 4 && std::abs(ball->Position().y) < 8);
        Until(StateName::Idle);
        EXPECT_EQ(engine::Time::Scale(), 1);
    }
    EXPECT_GT(swallowed[0], 5);
    EXPECT_NEAR(swallowed[0], swallowed[1], 6);
}

TEST_F(Chapter3, ThePlainerHoleGivesEachBallBack) {
    engine::Destroy(&Level().GetObject().GetInChildren<BlackHole>()->GetObject());
    auto& exit = Make(R"({ "name": "Exit", "position": [0, 4, 0] })");
    auto& hole = Make(
        R"({ "layer": "Interactable", "position": [0, 0, 0], "components": { "CircleCollider": { "isTrigger": true }, "ButtonBlackHole": { "collider": "." } } })");
    hole.Get<ButtonBlackHole>()->outPos = &exit;
    EventCenter::EventTrigger(ON_SWITCH_BUTTON_ACTIVE, 0);
    Run(0.7f);
    Shoot(10);
    Run(1.2f);
    EXPECT_TRUE(std::ranges::any_of(Balls().Balls(), [](auto* ball) { return !ball->GetObject().IsActive(); }));
    Run(1.5f);
    EXPECT_TRUE(std::ranges::all_of(Balls().Balls(), [](auto* ball) { return ball->GetObject().IsActive(); }));
    Until(StateName::Idle);
    engine::Destroy(&hole);
    engine::Destroy(&exit);
}

TEST_F(Chapter3, BallsThatAreRecalledWhileSwallowedStayAtHome) {
    Shoot(10, 20);
    Run(1);
    EventCenter::EventTrigger(ON_SWITCH_BUTTON_ACTIVE, 0);
    Run(2.5f);
    Balls().CollectAllBalls();
    Run(4);
    EXPECT_TRUE(Balls().Balls().empty());
    Until(StateName::Idle);
}
