// The second chapter: its boss, a clock of four pieces, and the time stop.

#include "battle/SightingLine.h"
#include "battle/bricks/TrickBricks.h"
#include "battle/combat/CameraManager.h"
#include "battle/levels/Level2.h"
#include "core/EventConst.h"
#include "core/PanelPort.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using engine::Vector2, engine::Vector2Int;

namespace {

class Chapter2 : public test::BattleTest {
protected:
    Chapter2() {
        LevelManager::Instance()->SwitchTemplate(1, 0);
        Layout().bossHp = 90;
        Level().stageSwitchRound = 1;
        Step(2);
    }
    Level2& Level() { return *LevelManager::Instance()->GetLevel<Level2>(); }
    ClockBoss& Boss() { return *Level().boss; }
    int Pending() { return LevelManager::Instance()->remainEvent.n() + Field().remainEvent.n(); }
    void Settle() {
        UntilTrue([this] { return Pending() == 0; }, 20);
    }
    void BringBoss() {
        Level().CheckBossGenerate(1);
        Settle();
    }
    void Gather() { EventCenter::EventTrigger(GATHER_BOSS_BODY, &LevelManager::Instance()->remainEvent); }
    void Split() {
        EventCenter::EventTrigger(SPLIT_BOSS_BODY);
        Run(0.5f);
    }
    void Kill(ClockBossBrick& piece) {
        HitContext hit = Hit(piece, DamageType::Skill);
        piece.SetDamage(1000, hit, 1);
    }
    BaseBrick* At(int row, int col) { return Field().GetBrickByCoordinate(row, col); }
    int CellsOf(const BaseBrick& brick) {
        int cells = 0;
        for (int row = 1; row <= BrickManager::ROWS; ++row)
            for (int col = 1; col <= BrickManager::COLUMNS; ++col) cells += At(row, col) == &brick;
        return cells;
    }
};

}  // namespace

TEST_F(Chapter2, TheTurnWaitsUntilTheClockStandsOnTheField) {
    BaseBrick& crushed = Put(BrickType::SimpleBrick, 5, 4);
    Level().CheckBossGenerate(1);
    EXPECT_GT(Pending(), 0);
    Settle();
    EXPECT_TRUE(crushed.isDestroyed);
    EXPECT_EQ(Level().GetBossHealth(), 360);
    EXPECT_EQ(At(4, 3), Boss().left.Get());
    EXPECT_EQ(At(6, 5), Boss().right.Get());
    EXPECT_FALSE(Field().IsEmpty(5, 4));
    EXPECT_EQ(Boss().left->GetTransform().Position().XY(), engine::Vector2(-1, 2.5f));
}

TEST_F(Chapter2, AStarFliesOnThoughOnlyTheBossIsLeft) {
    BringBoss();
    BaseBrick& star = Put(BrickType::StarBrick, 8, 4, 0);
    Shoot(1, 60);
    Run(0.1f);
    HitContext hit = Hit(star);
    star.SetDamage(1, hit, 1);
    Run(1.2f);
    EXPECT_TRUE(std::ranges::any_of(Balls().Balls(), &BaseBall::IsStar)) << "the cleared field has called it home";
}

TEST_F(Chapter2, AMissingBossDoesNotHoldTheTurn) {
    engine::DestroyNow(&Boss().GetObject());
    BringBoss();
    EXPECT_EQ(Pending(), 0);
}

TEST_F(Chapter2, PiecesThatArePulledApartCloseAgainWithoutTheDeadAndTheFrozen) {
    BringBoss();
    Split();
    EXPECT_EQ(At(3, 2), Boss().left.Get());
    EXPECT_FALSE(At(4, 3));
    Run_().iceRound = 3;
    Boss().up->AttachDebuff(DebuffType::Freezing, 2);
    Gather();
    Run(0.1f);
    engine::Ref<ClockBossBrick> dead = Boss().left;
    Kill(*dead);  // while it moves
    Settle();
    EXPECT_EQ(CellsOf(*dead), 0);
    EXPECT_EQ(At(3, 5), Boss().up.Get()) << "frozen outside";
    EXPECT_EQ(At(5, 5), Boss().right.Get());
    EXPECT_EQ(At(6, 4), Boss().down.Get());
}

TEST_F(Chapter2, PiecesComeHomeFromTheMiddleOfTheirWay) {
    BringBoss();
    EventCenter::EventTrigger(SPLIT_BOSS_BODY);
    Run(0.1f);
    Gather();
    Settle();
    EXPECT_EQ(Boss().left->GetTransform().Position().XY(), engine::Vector2(-1, 2.5f));
    EXPECT_EQ(CellsOf(*Boss().left), 2);
}

TEST_F(Chapter2, PiecesAtRestCrushNobodyBesideThem) {
    BringBoss();
    std::vector<BaseBrick*> neighbours;
    for (Vector2Int cell : {Vector2Int{4, 2}, {5, 2}, {3, 4}, {3, 5}, {5, 6}, {6, 6}, {7, 3}, {7, 4}})
        neighbours.push_back(&Put(BrickType::SimpleBrick, cell.x, cell.y));
    auto& alarm = PutAs<ClockBrick>(BrickType::ClockBrick, 6, 2);
    alarm.TriggerEffect();  // it shakes while it rings
    neighbours.push_back(&alarm);
    Run(3);
    for (const BaseBrick* brick : neighbours) EXPECT_FALSE(brick->isDestroyed) << brick->currRow() << ", " << brick->currCol();
}

TEST_F(Chapter2, SteelTurnsBallsAwayAndNothingElse) {
    BringBoss();
    ClockBossBrick& left = *Boss().left;
    engine::Vector2 place = left.GetTransform().Position().XY();
    struct Case {
        engine::Vector2 from;
        DamageType type;
        bool hurts;
    };
    for (Case c : {Case{{-0.5f, 0}, DamageType::BallHit, false},
                   {{0.5f, 0}, DamageType::BallHit, true},
                   {{0, 1}, DamageType::BallHit, true},
                   {{-0.5f, 0}, DamageType::Skill, true},
                   {{0, 0}, DamageType::BallHit, false}}) {
        float before = left.Hp();
        HitContext hit = Hit(left, c.type);
        hit.hitPoint = place + c.from;
        left.OnHit(hit, 5);
        EXPECT_EQ(left.Hp() < before, c.hurts) << c.from.x << ", " << c.from.y;
    }
}

TEST_F(Chapter2, LightningRunsThroughItsPiecesInEveryRound) {
    BringBoss();
    ClockBossBrick& piece = *Boss().left;
    piece.thunderConductTime = piece.thunderCnt = 2;
    SettleOnce();
    EXPECT_EQ(piece.thunderConductTime, 0);
    EXPECT_EQ(piece.thunderCnt, 1);
}

TEST_F(Chapter2, MarblesTurnBackAtTheRimOfTheWatch) {
    BringBoss();
    Split();
    Shoot(1);
    Run(0.1f);
    BaseBall& ball = *Balls().Balls().front();
    Vector2 watch = Boss().GetTransform().Position().XY();
    ball.GetTransform().SetPosition(watch - Vector2(0, 1.5f));
    ball.SetVelocity({0, 15});
    float nearest = 9;
    for (int step = 0; step < 10; ++step, Step()) nearest = std::min(nearest, engine::Distance(ball.Position(), watch));
    EXPECT_GT(nearest, 0.7f);
}

TEST_F(Chapter2, TheLastPieceWinsOnceAndEachMakesTheClockFaster) {
    BringBoss();
    int victories = 0;
    EventCenter::AddEventListener(GAME_VICTORY, engine::Callback<>([&victories] { ++victories; }));
    for (auto* piece : {&Boss().left, &Boss().up, &Boss().right}) Kill(**piece);
    EXPECT_EQ(victories, 0);
    EXPECT_FLOAT_EQ(Level().clockFinalSpeed(), 1.9f);
    Kill(*Boss().down);
    EXPECT_EQ(victories, 1);
    EXPECT_TRUE(Game().isVictory());
    EXPECT_EQ(Level().GetBossHealth(), 0);
}

TEST_F(Chapter2, ItSummonsHealsOrPushesAsTheFieldStands) {
    BringBoss();
    auto act = [this] {
        Level().DoBossAction();
        Settle();
    };
    act();
    EXPECT_EQ(Field().Bricks().size(), 0u) << "every other round";
    act();
    EXPECT_EQ(Field().Bricks().size(), 4u);
    BaseBrick& hurt = Put(BrickType::SimpleBrick, 9, 1, 20);
    Put(BrickType::SimpleBrick, 9, 7, 20);
    hurt.SetHp(10);
    act();
    EXPECT_EQ(Field().Bricks().size(), 10u) << "enough of them: each round while there is room";
    act();
    EXPECT_EQ(hurt.Hp(), 15);
    hurt.SetHp(20);
    for (BaseBrick* brick : Field().Bricks()) brick->SetHp(brick->InitialHp());
    while (!Field().GetEmptyCoordinates(7).empty())
        Put(BrickType::SimpleBrick, Field().GetEmptyCoordinates(7)[0].x, Field().GetEmptyCoordinates(7)[0].y);
    act();
    EXPECT_EQ(hurt.currRow(), 10);
}

TEST_F(Chapter2, AThiefThatIsPushedFreesItsOldCell) {
    BaseBrick& thief = Put(BrickType::VictoryBrick, 3, 1, 1000);
    SettleOnce();
    ASSERT_EQ(thief.currRow(), 4);
    Field().BrickNextLine();  // as the boss does, beside the regular move
    Settle();
    EXPECT_EQ(thief.currRow(), 5);
    EXPECT_TRUE(Field().IsEmpty(4, 1));
}

TEST_F(Chapter2, WhoWasRevivedShootsBeforeTheFieldMovesAgain) {
    struct Screens : PanelPort {
        Screens() { Install(this); }
        ~Screens() override { Install(nullptr); }
        bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo>) override { return asks |= id == PanelIds::ACCOUNT_PANEL; }
        bool asks = false;
    } screens;
    BringBoss();
    // No brick is hurt, so that the boss moves the field instead of healing.
    Boss().since = {.summon = 0, .healing = Boss().healingRoundsCount, .fall = Boss().fallRoundCount};
    Character::Instance()->SetPlayerHealth(5);
    Put(BrickType::SimpleBrick, 10, 1, 1000);
    for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, 9, col, 1000);  // these hurt the character if the field moves twice
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return screens.asks; });
    Game().Revive();
    Until(StateName::Idle);
    EXPECT_FALSE(Game().isDead());
    EXPECT_EQ(Character::Instance()->PlayerHealth(), Character::maxPlayerHealth / 2);

    Field().EmptyField();
    for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, 9, col, 1000);
    Boss().since = {.summon = 0, .healing = Boss().healingRoundsCount, .fall = Boss().fallRoundCount};
    SettleOnce();
    EXPECT_EQ(Character::Instance()->PlayerHealth(), Character::maxPlayerHealth / 2) << "after his shot it moves only once, too";
}

// --- The time stop ---

TEST_F(Chapter2, TimeStandsStillThroughAPauseAndAllBallsFlyWhereTheHandPoints) {
    ButtonClock& clock = *Boss().clock;
    engine::Transform& hand = clock.outPos->GetTransform();
    for (int i = 0; i < 6; ++i) {
        hand.SetLocalAngle(350);
        float sizeBefore = CameraManager::Instance()->GetMainSize();
        Shoot(3, 30);
        Run(0.4f);
        EventCenter::EventTrigger(ON_SWITCH_BUTTON_ACTIVE, 0);
        Run(0.9f);
        float still = engine::Time::Scale();
        EXPECT_LT(still, 0.1f);
        Game().SetPaused(true);
        Run(3);
        Game().SetPaused(false);
        Run(0.05f);
        EXPECT_LT(engine::Time::Scale(), 0.1f) << "it goes on where it stood";
        Run(0.95f);
        float angle = hand.Angle();
        EXPECT_TRUE((angle >= 20 && angle <= 40) || (angle >= 140 && angle <= 160)) << angle;
        engine::Vector2 way = Balls().Balls().front()->Velocity().Normalized();
        EXPECT_NEAR(engine::Distance(way, hand.Right().XY()), 0, 0.01f);
        Until(StateName::Idle);
        EXPECT_EQ(engine::Time::Scale(), 1);
        EXPECT_NEAR(CameraManager::Instance()->GetMainSize(), sizeBefore, 0.01f);
    }
}

TEST_F(Chapter2, AnEliteThatDiesDuringATimeStopLeavesTimeAndViewNormal) {
    float sizeBefore = CameraManager::Instance()->GetMainSize();
    BaseBrick& elite = Put(BrickType::EliteBrick, 5, 4);
    EventCenter::EventTrigger(ON_SWITCH_BUTTON_ACTIVE, 0);
    Run(0.4f);
    HitContext hit = Hit(elite, DamageType::Skill);
    elite.SetDamage(1000, hit, 1);
    Run(6);
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_NEAR(CameraManager::Instance()->GetMainSize(), sizeBefore, 0.01f);
}

TEST_F(Chapter2, OnlyABossThatHasTheHandIsPulledApartByTheTimeStop) {
    EventCenter::EventTrigger(ON_SWITCH_BUTTON_ACTIVE, 0);
    Run(4);
    BringBoss();
    EXPECT_FALSE(Boss().left->isSplit());
    EventCenter::EventTrigger(ON_SWITCH_BUTTON_ACTIVE, 0);
    EXPECT_TRUE(Boss().left->isSplit());
}

TEST_F(Chapter2, TheAimCountsTheBossLikeAnyBrick) {
    auto aim = [] {
        SightingLine::Instance()->StartAim();
        int score = SightingLine::Instance()->TryScore({0, -5}, {0, DataManager::global().launchVelocity});
        SightingLine::Instance()->EndAim();
        return score;
    };
    EXPECT_EQ(aim(), 0);
    BringBoss();
    EXPECT_GE(aim(), 4);
}
