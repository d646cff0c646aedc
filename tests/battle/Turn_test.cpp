// The states of a turn, and how battles start, pause, end, and go on from a save.

#include "archive/GameUtil.h"
#include "battle/GameData.h"
#include "battle/PoolManager.h"
#include "battle/PropsManager.h"
#include "battle/bricks/TrickBricks.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/CameraPasses.h"
#include "battle/combat/EffectManager.h"
#include "core/EventConst.h"
#include "core/PanelPort.h"
#include "core/PlatformPort.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {

class Turn : public test::BattleTest {
protected:
    Turn() {
        EventCenter::AddEventListener(STATE_CHANGE, engine::Callback<StateName>([this](StateName state) { states.push_back(state); }));
    }
    long Count(StateName state) { return std::ranges::count(states, state); }
    std::vector<StateName> states;
};

}  // namespace

TEST_F(Turn, ARingingClockLetsTheFieldMoveOnceMore) {
    auto& clock = PutAs<ClockBrick>(BrickType::ClockBrick, 2, 4, 999);
    BaseBrick& brick = Put(BrickType::SimpleBrick, 3, 1, 999);
    for (int round = 0; round < 2; ++round) SettleOnce();
    EXPECT_EQ(clock.RoundCount(), 2);
    EXPECT_EQ(brick.currRow(), 5);

    states.clear();
    SettleOnce();  // the third round: the clock counts and rings, and the field moves down twice
    EXPECT_EQ(brick.currRow(), 7);
    EXPECT_EQ(clock.RoundCount(), 0) << "it does not count its own extra move";
    EXPECT_EQ(Count(StateName::MoveSettlement), 2);
    EXPECT_EQ(Count(StateName::ClockSettlement), 1) << "the second pass found no clock and went on at once";
    EXPECT_EQ(Count(StateName::VirusSummonState), 2) << "told by the inner change and by the outer one";
    EXPECT_NEAR(clock.Root().GetTransform().LocalRotation().z, 0, 0.001f) << "it stands straight again";
}

TEST_F(Turn, CoinsThatLieAsTheLastBallComesHomeHoldTheShot) {
    CoinManager::Instance()->CreateCoinOnPresent(3, 1, {2, 2});
    Shoot(1);
    UntilTrue([&] { return CoinManager::Instance()->remainEvent.n() > 0; });
    EXPECT_TRUE(Game().ballAllDestoryed);
    EXPECT_EQ(State(), StateName::Shooting);
    Until(StateName::BossAction);
    EXPECT_EQ(CoinManager::Instance()->remainEvent.n(), 0);
    Until(StateName::Idle);
    EXPECT_EQ(CoinManager::Instance()->totalCoin, 1);
}

TEST_F(Turn, BuffsSpeedTheBallsUpAtOnceAndTimeLater) {
    const auto& steps = DataManager::global().accelerateConfigs;
    ASSERT_EQ(steps.size(), 3u);
    Run_().accLevel = 2;
    Shoot(1);
    auto work = CoinManager::Instance()->remainEvent.Take();  // keeps the shot from ending
    for (int level : {1, 2, 2}) {
        Step();
        EXPECT_EQ(Game().accelerateLevel, level);
    }
    ASSERT_EQ(Balls().Balls().size(), 1u);
    const float plain = DataManager::ballTable().ball.ballVelocity.defaultValue;
    EXPECT_NEAR(Balls().Balls().front()->Velocity().Length(), plain * steps[1].accelerateZoom, 0.01f);
    Run(steps[2].accelerateTime - 0.5f);
    EXPECT_EQ(Game().accelerateLevel, 2);
    Run(1);
    EXPECT_EQ(Game().accelerateLevel, 3);
    EXPECT_FLOAT_EQ(Game().accelerateConfig.accelerateZoom, steps[2].accelerateZoom);
    work.reset();
    Until(StateName::BossAction);
    EXPECT_FALSE(Game().accelerateMode);
}

TEST_F(Turn, BricksActOneAfterTheOther) {
    for (int col : {1, 2, 3}) Put(BrickType::SimpleBrick, 4, col);
    auto& queue = Field().actionQueue;
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    EXPECT_EQ(queue.size(), 3u);
    Step();
    EXPECT_EQ(queue.size(), 2u);
    auto work = Field().remainEvent.Take();
    Run(1);
    EXPECT_EQ(queue.size(), 2u) << "the first one is still busy";
    Field().DestroyBrick(Field().GetBrickByCoordinate(4, 3));
    Put(BrickType::SimpleBrick, 5, 5);
    EXPECT_EQ(queue.size(), 1u) << "who comes now acts in the next round";
}

TEST_F(Turn, TheLastRowHurtsAndLosesTheBattle) {
    int full = Character::maxPlayerHealth;
    Put(BrickType::SimpleBrick, 10, 1);
    Put(BrickType::SimpleBrick, 10, 5);
    SettleOnce();
    int left = Character::Instance()->PlayerHealth();
    EXPECT_LT(left, full);
    EXPECT_TRUE(Field().Bricks().empty()) << "they have flown into him";

    Character::Instance()->SetPlayerHealth(1);
    Put(BrickType::SimpleBrick, 10, 1);
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return Game().isDead(); });
    EXPECT_EQ(State(), StateName::MoveSettlement) << "nobody plays on behind the result";
    GameUtil::Restart();
    Step();
    EXPECT_FALSE(Game().isDead());
    EXPECT_EQ(Character::Instance()->PlayerHealth(), full);
}

TEST_F(Turn, TheThiefWinsWhenCaughtAndLosesWhenGone) {
    BaseBrick& thief = Put(BrickType::VictoryBrick, 10, 4, 1);
    auto hit = Hit(thief);
    int victories = 0, defeats = 0;
    EventCenter::AddEventListener(GAME_VICTORY, engine::Callback<>([&] { ++victories; }));
    EventCenter::AddEventListener(GAME_OVER, engine::Callback<>([&] { ++defeats; }));
    thief.SetDamage(5, hit, 1);
    thief.SetDamage(5, hit, 1);
    EXPECT_TRUE(Game().isVictory());
    Run(2);
    EXPECT_EQ(victories, 1);
    EXPECT_EQ(defeats, 0) << "the one that dies in the last row does not escape";
    EXPECT_EQ(LevelManager::Instance()->remainEvent.n(), 0);
    EXPECT_FLOAT_EQ(engine::Time::Scale(), 1);
    EXPECT_EQ(Game().stars, 3);
}

TEST_F(Turn, APauseFreezesADeathInSlowMotion) {
    BaseBrick& boss = Put(BrickType::TreeBossBrick, 4, 4, 1);
    auto hit = Hit(boss);
    boss.SetDamage(5, hit, 1);
    Run(0.4f);
    float slow = engine::Time::Scale();
    EXPECT_LT(slow, 0.5f);
    Game().SetPaused(true);
    Run(3);
    EXPECT_FALSE(Field().Bricks().empty());
    Game().SetPaused(false);
    EXPECT_FLOAT_EQ(engine::Time::Scale(), slow);
    UntilTrue([&] { return Field().Bricks().empty(); });
    Run(1);
    EXPECT_FLOAT_EQ(engine::Time::Scale(), 1);
}

TEST_F(Turn, TimeGoesOnAfterABossThatDiesInAPause) {
    BaseBrick& boss = Put(BrickType::TreeBossBrick, 4, 4, 1);
    Game().SetPaused(true);
    auto hit = Hit(boss);  // as if a ball hit the boss in the frame in which the pause begins
    boss.SetDamage(5, hit, 1);
    Run(1);
    Game().SetPaused(false);
    UntilTrue([&] { return Field().Bricks().empty(); });
    Run(1);
    EXPECT_FLOAT_EQ(engine::Time::Scale(), 1);
}

TEST_F(Turn, ARestartEndsTheSlowMotionOfADeath) {
    float size = CameraManager::Instance()->GetMainSize();
    for (int battle = 0; battle < 2; ++battle) {
        BaseBrick& boss = Put(BrickType::TreeBossBrick, 4, 4, 1);
        auto hit = Hit(boss);
        boss.SetDamage(5, hit, 1);
        Run(0.4f);
        EXPECT_LT(engine::Time::Scale(), 0.5f);
        Game().SetPaused(true);
        GameUtil::Restart();
        EXPECT_FLOAT_EQ(engine::Time::Scale(), 1);
        Until(StateName::Idle);
    }
    BaseBrick& boss = Put(BrickType::TreeBossBrick, 4, 4, 1);
    auto hit = Hit(boss);
    boss.SetDamage(5, hit, 1);
    UntilTrue([&] { return !Field().HasBrick(4, 4); });
    Run(1);
    EXPECT_FLOAT_EQ(engine::Time::Scale(), 1);
    EXPECT_FLOAT_EQ(CameraManager::Instance()->GetMainSize(), size);
}

TEST_F(Turn, TheWatchdogFreesWhatIsStuckAndOnlyThat) {
    Shoot(1);
    auto elements = ElementManager::Instance()->remainEvent.Take(), bricks = Field().remainEvent.Take(),
         coins = CoinManager::Instance()->remainEvent.Take();
    Run(11);
    EXPECT_EQ(ElementManager::Instance()->remainEvent.n(), 0);
    EXPECT_EQ(Field().remainEvent.n(), 0);
    EXPECT_EQ(CoinManager::Instance()->remainEvent.n(), 1);
    auto later = Field().remainEvent.Take();
    bricks.reset();
    EXPECT_EQ(Field().remainEvent.n(), 1) << "what was given up on gives nothing back";
}

TEST_F(Turn, TheWatchdogWaitsForWorkThatAPauseHeldUp) {
    Shoot(1);
    auto coins = CoinManager::Instance()->remainEvent.Take();  // keeps the shot from ending
    Run(4.5f);
    auto elements = ElementManager::Instance()->remainEvent.Take(), bricks = Field().remainEvent.Take();
    Game().SetPaused(true);
    Run(10);
    Game().SetPaused(false);
    Run(2);
    EXPECT_EQ(Field().remainEvent.n(), 1);
    Run(9);
    EXPECT_EQ(Field().remainEvent.n(), 0);
}

TEST_F(Turn, BonusLevelsAreWonBySurviving) {
    Layout().levelState = LevelState::bonus;
    Layout().levelLength = 2;
    auto openGift = [] { EffectManager::Instance()->SpawnQuestion(engine::Load<engine::Template>("pieces/question"), {0, 0}); };
    Shoot(1);
    openGift();
    UntilTrue([&] { return Game().ChooseSkillCount() == 1; });
    Game().SetChooseSkillCount(0);
    Until(StateName::Idle);
    EXPECT_FALSE(Game().isVictory());
    Shoot(1);
    openGift();
    UntilTrue([&] { return Game().isVictory(); });
    Run(0.5f);
    EXPECT_EQ(Game().ChooseSkillCount(), 0) << "nobody could use that pick any more";
}

TEST_F(Turn, AFinalBossDiesOnceAndLeavesNothingPending) {
    BrickInfo info(BrickType::TreeBossBrick, 4, 4, 10);
    info.isFinalBoss = true;
    BaseBrick& boss = Put(info);
    int victories = 0;
    EventCenter::AddEventListener(GAME_VICTORY, engine::Callback<>([&] { ++victories; }));
    Shoot(1, 60);
    auto hit = Hit(boss);
    boss.SetDamage(100, hit, 1);
    EXPECT_TRUE(Game().isVictory());
    UntilTrue([] { return LevelManager::Instance()->remainEvent.n() == 0; }, 3);
    EXPECT_EQ(victories, 1);
}

/// Records the order in which a battle starts: each call to panels, listeners and analytics, with the managers that were reset since the last call.
struct HearsAStart : PanelPort, PlatformPort {
    HearsAStart() {
        PanelPort::Install(this);
        PlatformPort::Install(this);
        EventCenter::AddEventListener(ON_GAME_INIT, engine::Callback<>([this] { Hear("buffs"); }));
    }
    ~HearsAStart() override {
        PanelPort::Install(nullptr);
        PlatformPort::Install(nullptr);
    }
    bool OpenUI(std::string_view, std::shared_ptr<BaseInfo>) override { return Hear("open"), false; }
    void CloseUI(std::string_view id) override {
        if (id == "GamePanel") Hear("close");
    }
    void Tell(std::string_view id, PanelRequest) override {
        if (id == "ProgressSlider") Hear("progress");
    }
    void Track(std::string_view event) override { Hear(event); }

    void Hear(std::string_view call) {
        heard += "\n" + std::string(call) + ":";
        for (auto& [name, isFresh] : managers)
            if (isFresh && isFresh()) {
                heard += " " + name;
                isFresh = nullptr;
            }
    }
    std::string heard;
    std::vector<std::pair<std::string, std::function<bool()>>> managers;
};

TEST_F(Turn, ABattleStartsInItsOrder) {
    engine::Object& litter = PoolManager::Instance()->GetPool(*engine::Load<engine::Template>("effects/hit")).Pop();
    Put(BrickType::SimpleBrick, 4, 4);
    Shoot(1, 60);
    Game().SetCurrentRounds(9);
    Character::Instance()->SetPlayerHealth(55);
    CameraManager::Instance()->Passes().Add(PostProcessEnum::Grey);
    EffectManager::Instance()->GenerateEffect(engine::Load<engine::Template>("effects/hit"), {});
    PropsManager::Instance()->currentLevelPropsCnt = 3;
    RemainEvent::Hold works[] = {ElementManager::Instance()->remainEvent.Take(), CoinManager::Instance()->remainEvent.Take(),
                                 LevelManager::Instance()->remainEvent.Take()};

    HearsAStart start;
    start.managers = std::vector<std::pair<std::string, std::function<bool()>>>{
        {"camera", [] { return !CameraManager::Instance()->Passes().Has(PostProcessEnum::Grey); }},
        {"driver", [&] { return Game().CurrentRounds() == 1; }},
        {"character", [] { return Character::Instance()->PlayerHealth() != 55; }},
        {"bricks", [&] { return Field().Bricks().empty(); }},
        {"elements", [] { return ElementManager::Instance()->remainEvent.n() == 0; }},
        {"effects", [] { return EffectManager::Instance()->remainEvent.n() == 0; }},
        {"coins", [] { return CoinManager::Instance()->remainEvent.n() == 0; }},
        {"level", [] { return LevelManager::Instance()->remainEvent.n() == 0; }},
        {"aids", [] { return PropsManager::Instance()->currentLevelPropsCnt == 0; }},
        {"turn", [&] { return State() == StateName::EnterState; }},
        {"balls", [&] { return Balls().Balls().empty(); }},
        {"pools", [&] { return !litter.IsActive(); }},
    };
    Game().InitAllInstance();
    EXPECT_EQ(start.heard, R"(
buffs: camera driver
enter1-1: character bricks elements effects coins level
progress:
close: aids turn balls pools
open:)");
}

TEST_F(Turn, EachBattleBeginsWithTheCameraAtRest) {
    auto* cameras = CameraManager::Instance();
    cameras->Move->GetTransform().SetPosition({1, 2});  // as when a black hole has drawn the view towards itself
    Game().InitAllInstance();
    for (const auto& part : {cameras->Move, cameras->Shake}) EXPECT_EQ(part->GetTransform().Position(), engine::Vector3());
}

TEST_F(Turn, ASavedBattleGoesOnWhereItStood) {
    Put(BrickType::SimpleBrick, 4, 4, 20).SetHp(7);
    Field().ForbidBrickGenerate(6, 1);
    Game().SetCurrentRounds(9);
    Character::Instance()->SetPlayerHealth(55);
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::CharacerSkill);
    Character::Instance()->SetEvolutionEnergy(40);
    constexpr int FASTER_ENERGY = 511, KEEN_EYE = 103;
    BuffManager::Instance()->AddBuff({FASTER_ENERGY, 0, 1});
    float critRate = Run_().critRate;
    BuffManager::Instance()->AddBuff({KEEN_EYE, 1, 1});
    BuffManager::Instance()->AddBuff({KEEN_EYE, 1, 1});
    float critRateWithBuffs = Run_().critRate;
    ASSERT_GT(critRateWithBuffs, critRate);
    StateMachine::Instance()->ChangeState(StateName::Idle);
    auto saved = GameData::Load();
    ASSERT_TRUE(saved);

    engine::DestroyNow(Game().GetObject().Parent());
    engine::Copy(*engine::Load<engine::Template>("battle/battle"));
    Step();
    Game().InitAllInstance(&*saved);
    Until(StateName::Idle);
    ASSERT_EQ(Field().Bricks().size(), 1u);
    EXPECT_EQ(Field().Bricks()[0]->currRow(), 4);
    EXPECT_EQ(Field().Bricks()[0]->Hp(), 7);
    EXPECT_EQ(Field().Bricks()[0]->InitialHp(), 20);
    EXPECT_FALSE(Field().CanEnter(6, 1));
    EXPECT_EQ(Game().CurrentRounds(), 9);
    EXPECT_EQ(Character::Instance()->PlayerHealth(), 55);
    EXPECT_FLOAT_EQ(Run_().critRate, critRateWithBuffs) << "held twice";
    EXPECT_GT(Run_().energyRate, 1);
    EXPECT_EQ(Character::Instance()->EvolutionEnergy(), 40);
    Game().InitAllInstance();
    EXPECT_EQ(Game().CurrentRounds(), 1) << "a restart begins anew";
}

TEST_F(Turn, ABattleIsSavedFromTheSecondRoundUntilItIsLeft) {
    Put(BrickType::SimpleBrick, 4, 4, 20);
    EXPECT_FALSE(GameData::Load());
    Shoot(1);
    Until(StateName::Idle);
    ASSERT_TRUE(GameData::Load());
    EXPECT_EQ(GameData::Load()->round, 2);
    for (void (*leave)() : {&GameUtil::Restart, &GameUtil::BackToMenu}) {
        Game().SetCurrentRounds(2);
        StateMachine::Instance()->ChangeState(StateName::BossAction);
        leave();
        Run(3);
        EXPECT_FALSE(GameData::Load());
    }
    EXPECT_EQ(State(), StateName::BossAction) << "behind the fade the turn goes no further";
}

TEST_F(Turn, EnergyGrowsByRoundsAndFillsOnce) {
    Character& character = *Character::Instance();
    int full = 0;
    StatisticsManager::Instance()->OnEnergyFull.Add(engine::Callback<>([&] { ++full; }));
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::CharacerSkill);
    character.SetEvolutionEnergy(80);
    character.ExitShooting();
    EXPECT_GT(character.EvolutionEnergy(), 100) << "one more gain from the top is full already";
    character.ExitShooting();
    EXPECT_EQ(full, 1);
}

TEST_F(Turn, AWaitStandsStillInAPause) {
    bool isOver = false;
    auto wait = [](bool& over) -> engine::Routine {
        co_await WaitForSecondsRealtimeWithPaused(0.5f);
        over = true;
    };
    Game().Start(wait(isOver));
    Run(0.25f);
    Game().SetPaused(true);
    Run(2);
    EXPECT_FALSE(isOver);
    Game().SetPaused(false);
    Run(0.2f);
    EXPECT_FALSE(isOver);
    Run(0.1f);
    EXPECT_TRUE(isOver);
}
