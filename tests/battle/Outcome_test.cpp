// How battles end: victory, defeat, revival, stars and rewards. Nice shots and combos, too.

#include "archive/GameUtil.h"
#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "battle/GameData.h"
#include "battle/bricks/TrickBricks.h"
#include "core/EventConst.h"
#include "core/PanelPort.h"
#include "core/PlatformPort.h"
#include "core/data/GlobalConfig.h"
#include "engine/media/Sound.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {

/// Pretends to open every panel, and records their ids.
struct Panels : PanelPort {
    Panels() { Install(this); }
    ~Panels() override { Install(nullptr); }
    bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo> info) override {
        opened.emplace_back(id);
        isPicking |= id == "ChooseSkillPanel";
        if (auto* result = dynamic_cast<GameAccountInfo*>(info.get())) results.push_back(result->mode);
        return true;
    }
    bool HasReviveOffer() override { return !results.empty() && results.back() == GameAccountMode::Revive && !isDeclined; }
    void Tell(std::string_view id, PanelRequest request) override { isPicking &= id != "ChooseSkillPanel" || request != PanelRequest::Hide; }
    bool IsActive(std::string_view id) override { return isPicking && id == "ChooseSkillPanel"; }
    bool isDeclined = false, isPicking = false;
    std::vector<std::string> opened;
    std::vector<GameAccountMode> results;
};

class Outcome : public test::BattleTest {
protected:
    Panels panels;
};

}  // namespace

TEST_F(Outcome, ARevivedPlayerGoesOnOnce) {
    BaseBrick& thief = Put(BrickType::VictoryBrick, 10, 4, 50);
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return !panels.results.empty(); });
    EventCenter::EventTrigger(GAME_OVER);  // a second defeat while the player is asked brings no second offer
    Run(3);
    EXPECT_EQ(State(), StateName::MoveSettlement) << "the turn waits for the answer";
    EXPECT_FALSE(Game().isDead());
    const int left = Character::Instance()->PlayerHealth();
    thief.AttachDebuff(DebuffType::Firing, 1);
    GameUtil::Revive();
    EXPECT_EQ(thief.currRow(), 9) << "it has not got away";
    EXPECT_EQ(thief.ElementRemainRound(), 1) << "the ice lasts as long as without the fire";
    EXPECT_TRUE(Field().IsEmpty(10, 4));
    EXPECT_TRUE(ArchiveUtil::LoadGameData()) << "what was paid for stays, also when the game is closed at once";
    Until(StateName::Idle);
    EXPECT_EQ(Character::Instance()->PlayerHealth(), left) << "more than half stays";
    thief.AttachDebuff(DebuffType::Freezing, 1);
    SettleOnce();
    EXPECT_EQ(thief.ElementRemainRound(), 1) << "the player has hit it with ice, too";
    SettleOnce();
    EXPECT_FALSE(Game().isDead()) << "the ice still holds it after two shots";

    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return Game().isDead(); });
    EventCenter::EventTrigger(GAME_VICTORY);
    EXPECT_FALSE(Game().isVictory()) << "what is lost stays lost";
    EXPECT_EQ(panels.results, (std::vector{GameAccountMode::Revive, GameAccountMode::Fail}));
}

TEST_F(Outcome, TheFieldStaysAsItWasWhenABossDefeatedThePlayer) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 5, 4);
    Game().hasRevive = true;
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    Game().GameOver();
    Until(StateName::MoveSettlement);
    Run(1);
    EXPECT_EQ(brick.currRow(), 5) << "nothing moves behind the result";
}

TEST_F(Outcome, ARevivalIsSavedWithTheGiftAndTheStarOfTheNewRow) {
    Layout().allBricksRT.assign(9, {BrickInfo(BrickType::SurpriseBrick, 2, 3, 5.0f), BrickInfo(BrickType::StarBrick, 2, 5, 0.0f)});
    Character::Instance()->SetPlayerHealth(5);
    Put(BrickType::SimpleBrick, 10, 1);
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return !panels.results.empty(); });
    GameUtil::Revive();
    auto saved = GameData::Load();
    ASSERT_TRUE(saved);
    for (BrickType type : {BrickType::SurpriseBrick, BrickType::StarBrick})
        EXPECT_EQ(std::ranges::count(saved->brickInfos, type, &BrickInfo::brickType), 1);

    Until(StateName::Idle);
    GameData now = GameData::OfRunningBattle();
    ASSERT_EQ(now.brickProgress.size(), 2u) << "nothing comes twice";
    for (const BrickProgress& brick : now.brickProgress) EXPECT_EQ(brick.rounds, 0) << "the star stays for as many shots as any other";
}

TEST_F(Outcome, TheThiefIsSeenToGetAway) {
    BaseBrick& thief = Put(BrickType::VictoryBrick, 9, 4, 50);
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return !panels.results.empty(); });
    EXPECT_FLOAT_EQ(thief.Center().y, BrickManager::GetPositionByCoordinates(4, 10).y) << "before a question covers him";
}

TEST_F(Outcome, WhoLeavesIsNotAskedToGoOn) {
    auto blow = Field().remainEvent.Take();  // the offer to revive waits until this hold is released
    Game().GameOver();
    EventCenter::EventTrigger(LEAVE_BATTLE);
    Run(0.5f);
    EXPECT_TRUE(panels.results.empty());
}

TEST_F(Outcome, WhoWasRevivedShootsBeforeAClockRings) {
    Character::Instance()->SetPlayerHealth(5);
    Put(BrickType::SimpleBrick, 10, 1, 1000);
    for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, 9, col, 1000);  // these hurt the character if the field moves twice
    auto& clock = PutAs<ClockBrick>(BrickType::ClockBrick, 3, 4, 1000);
    BrickProgress ticked;
    ticked.rounds = 3;
    clock.Restore(ticked);
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return !panels.results.empty(); });
    GameUtil::Revive();
    Until(StateName::Idle);
    EXPECT_FALSE(Game().isDead());
    EXPECT_TRUE(clock.IsReady()) << "it rings after the shot";
}

TEST_F(Outcome, WhoWasRevivedIsNotHurtAfterTheNextShot) {
    Character::Instance()->SetPlayerHealth(5);
    Put(BrickType::SimpleBrick, 10, 1, 1000);
    for (int col = 1; col <= 6; ++col) Put(BrickType::SimpleBrick, 9, col, 1000);
    Put(BrickType::AroundBreakBrick, 9, 7);  // a kind that can't freeze
    BrickProgress ticked;
    ticked.rounds = 1;
    PutAs<ClockBrick>(BrickType::ClockBrick, 3, 4, 1000).Restore(ticked);  // it would ring after the next shot, and the field would move twice
    auto settle = [this] {
        StateMachine::Instance()->firstSettlement = true;
        StateMachine::Instance()->ChangeState(StateName::BossAction);
        UntilTrue([this] { return State() == StateName::Idle || panels.results.size() == 1; });
    };
    settle();
    GameUtil::Revive();
    Until(StateName::Idle);
    const int health = Character::Instance()->PlayerHealth();
    EXPECT_GT(health, 0);
    BaseBrick& burning = *Field().GetBrickByCoordinate(10, 2);
    burning.AttachDebuff(DebuffType::Firing, 1);  // a marble's fire melts the ice
    settle();
    Until(StateName::Idle);
    EXPECT_EQ(Character::Instance()->PlayerHealth(), health);
    EXPECT_EQ(burning.AttachedDebuff(), DebuffType::Firing) << "the fire has another round";
    settle();
    UntilTrue([&] { return Character::Instance()->PlayerHealth() < health; }, 5);
}

TEST_F(Outcome, AThiefDoesNotGetAwayRightAfterARevival) {
    BaseBrick& thief = Put(BrickType::VictoryBrick, 10, 4, 50);
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return !panels.results.empty(); });
    GameUtil::Revive();
    Until(StateName::Idle);
    thief.AttachDebuff(DebuffType::Firing, 1);  // the shot's fire melts the ice
    SettleOnce();
    Run(1);
    EXPECT_FALSE(Game().isDead());
}

TEST_F(Outcome, TheLastHitWinsWhateverHappensWhileTheBossDies) {
    struct Case {
        const char* what;
        std::function<void()> happens;
        std::vector<GameAccountMode> results;
    };
    const std::vector VICTORY{GameAccountMode::Victory};
    for (BrickType type : {BrickType::TreeBossBrick, BrickType::VictoryBrick})
        for (const Case& c : {Case{"nothing", [] {}, VICTORY},
                              {"the player is defeated", [this] { Game().GameOver(); }, VICTORY},
                              {"the player has begun anew", [] { GameUtil::Restart(); }, {}},
                              {"the player has left", [] { EventCenter::EventTrigger(LEAVE_BATTLE); }, {}}}) {
            SCOPED_TRACE(std::string(engine::NameOf(type)) + ", " + c.what);
            Game().InitAllInstance();
            Until(StateName::Idle);
            Field().EmptyField();
            panels.results.clear();
            ArchiveUtil::SaveGameData();
            const std::string& level = SceneController::CurrentLevel().name;
            const int won = ArchiveUtil::LevelVictoryCount(level);
            BrickInfo info(type, 4, 4, 10);
            info.isFinalBoss = type == BrickType::TreeBossBrick;
            BaseBrick& boss = Put(info);
            Shoot(5, 60);
            Run(0.3f);
            HitContext hit = Hit(boss);
            boss.SetDamage(1000, hit, 1);
            EXPECT_EQ(ArchiveUtil::LevelVictoryCount(level), won + 1) << "also if the game is closed now";
            EXPECT_FALSE(ArchiveUtil::LoadGameData());
            Run(0.8f);
            EXPECT_TRUE(panels.results.empty()) << "the player sees the boss die first";
            EXPECT_EQ(Balls().Balls().size(), 5u) << "the balls don't fly home in slow motion";
            c.happens();
            Run(4);
            EXPECT_EQ(panels.results, c.results);
            EXPECT_EQ(ArchiveUtil::LevelVictoryCount(level), won + 1);
        }
}

TEST_F(Outcome, MusicEndsWithABattleAndComesBackForTheNext) {
    auto begun = [] {
        auto played = engine::Sounds::TakePlayed();
        return std::ranges::count_if(played, [](const std::string& path) { return path.starts_with("music/"); });
    };
    begun();
    EventCenter::EventTrigger(GAME_VICTORY);
    UntilTrue([&] { return !panels.results.empty(); });
    Game().AfterVictory();
    EXPECT_EQ(begun(), 1);
    Game().DoNextLevel();
    EXPECT_EQ(begun(), 0) << "the same chapter's goes on";
    Game().hasRevive = true;
    Game().GameOver();
    GameUtil::Restart();
    EXPECT_EQ(begun(), 1);
}

TEST_F(Outcome, ADefeatClosesThePick) {
    Game().OfferBuff();
    Step();
    EXPECT_TRUE(panels.isPicking);
    Game().hasRevive = true;
    Game().GameOver();
    EXPECT_FALSE(panels.isPicking);
    Game().OfferBuff();
    Step();
    EXPECT_FALSE(panels.isPicking) << "nor does a late one come";
}

TEST_F(Outcome, NoShotLeavesBehindThePauseMenu) {
    Touch(engine::TouchPhase::Began, {400, 800});
    Run(0.2f);
    ASSERT_EQ(State(), StateName::Aiming);
    Game().OnPauseButtonClick();
    Touch(engine::TouchPhase::Moved, {450, 800});
    Run(0.2f);
    Touch(engine::TouchPhase::Ended, {450, 800});
    Run(0.2f);
    EXPECT_EQ(State(), StateName::Idle);
}

TEST_F(Outcome, AnAdvertRevivesOnlyWhoStillHasTheOffer) {
    Game().GameOver();
    panels.isDeclined = true;
    PaymentUtil::DealWithReward(RewardType::Revive, "");
    EXPECT_FALSE(Game().hasRevive);
    panels.isDeclined = false;
    PaymentUtil::DealWithReward(RewardType::Revive, "");
    EXPECT_TRUE(Game().hasRevive);
}

TEST_F(Outcome, ComboLevelsAreReachedOnceAShot) {
    std::vector<int> reached;
    StatisticsManager::Instance()->OnNiceCombo.Add(engine::Callback<int>([&](int level) { reached.push_back(level); }));
    Game().SetCurrentCombo(40);
    Run(0.1f);
    EXPECT_EQ(Game().CurrentComboLevel(), 0) << "no ball flies";
    for (int shot = 0; shot < 2; ++shot) {
        Shoot(1, 60);
        for (int combo : {5, 120, 130, 260}) {
            Game().SetCurrentCombo(combo);
            Run(0.05f);
        }
        Until(StateName::Idle);
    }
    EXPECT_EQ(reached, (std::vector{2, 3, 2, 3}));
}

TEST_F(Outcome, ANiceShotIsShownBeforeTheTurnGoesOn) {
    auto shootAndKill = [&](int kills, int combo) {
        panels.opened.clear();
        for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, 5, col, 999);
        Shoot(1, 60);
        for (int col = 1; col <= kills; ++col) Field().DestroyBrick(Field().GetBrickByCoordinate(5, col));
        Game().SetCurrentCombo(combo);
        Until(StateName::BossAction);
        Run(1.8f);
        bool isShown = std::ranges::count(panels.opened, "GameTishiPanel") > 0;
        EXPECT_EQ(State() == StateName::BossAction, isShown);
        Until(StateName::Idle);
        Field().Init();
        return isShown;
    };
    EXPECT_TRUE(shootAndKill(6, 50)) << "most of the field";
    EXPECT_FALSE(shootAndKill(6, 10)) << "too small a combo";
    EXPECT_FALSE(shootAndKill(5, 200)) << "too few";
    LevelManager::Instance()->SwitchTemplate(3, 0);
    EXPECT_FALSE(shootAndKill(6, 50)) << "nothing lies over the boards of the closing";
}

TEST_F(Outcome, StarsAndAdvertsFollowTheKindOfLevel) {
    struct Case {
        LevelType type;
        bool isWon;
        int bosses, health, stars, diamonds;
    };
    int full = Character::maxPlayerHealth;
    auto saves = [] { return ArchiveUtil::PlayerData().metaData.history.saves.Get(SaveUtil::Device()); };
    for (const Case& c : {Case{LevelType::MainLine, true, 0, 1, 3, 100},
                          {LevelType::MainLine, true, 0, 1, 3, 0},
                          {LevelType::MainLine, false, 2, 0, 0, 0},
                          {LevelType::Challenge, true, 1, 1, 1, 0},
                          {LevelType::Challenge, true, 2, full, 3, 50},
                          {LevelType::Challenge, false, 2, 0, 2, 0},
                          {LevelType::Endless, false, 5, 0, 3, 0},
                          {LevelType::Endless, false, 1, 0, 2, 0},
                          {LevelType::Endless, false, 0, 0, 1, 0},
                          {LevelType::Bonus, true, 0, 1, 3, 50}}) {
        SceneController::SelectLevel(c.type, 0);
        Game().InitAllInstance();
        Field().bossDeadCount = c.bosses;
        Character::Instance()->SetPlayerHealth(c.health);
        Game().adReward = {};
        Game().hasRevive = true;
        ArchiveUtil::SaveGameData();
        int before = saves();
        for (int twice = 0; twice < 2; ++twice) EventCenter::EventTrigger(c.isWon ? GAME_VICTORY : GAME_OVER);
        auto kind = std::string(engine::NameOf(c.type)) + (c.isWon ? " won, bosses: " : " lost, bosses: ") + std::to_string(c.bosses);
        EXPECT_FALSE(ArchiveUtil::LoadGameData()) << kind << ": nobody goes on from before the end";
        EXPECT_EQ(saves(), before + 1) << kind << ": a killed game has the end with all that it pays, or neither";
        EXPECT_EQ(Game().stars, c.stars) << kind;
        EXPECT_EQ(Game().adReward.Count(ItemType::Diamond), c.diamonds) << kind;
        Run(2);
    }
    EXPECT_EQ(std::ranges::count(panels.results, GameAccountMode::Victory), 8) << "an endless run has no defeat";
}

TEST_F(Outcome, RoundsAndStarsAreRankedHoweverABattleEnds) {
    struct Ranking : PlatformPort {
        Ranking() { Install(this); }
        ~Ranking() override { Install(nullptr); }
        void UpdateRankData(LevelType type, int score, int) override { scores.emplace_back(type, score); }
        std::vector<std::pair<LevelType, int>> scores;
    } ranking;
    for (LevelType type : {LevelType::Endless, LevelType::Challenge, LevelType::MainLine})
        for (const auto& end : {GAME_OVER, GAME_VICTORY}) {
            SceneController::SelectLevel(type, 0);
            Game().InitAllInstance();
            Game().hasRevive = true;
            Game().SetCurrentRounds(40);
            Field().bossDeadCount = 2;
            Character::Instance()->SetPlayerHealth(1);
            EventCenter::EventTrigger(end);
            Run(2);
        }
    constexpr std::pair ROUNDS(LevelType::Endless, 40), STARS(LevelType::Challenge, 2);
    EXPECT_EQ(ranking.scores, (std::vector{ROUNDS, ROUNDS, STARS, STARS}));
}

TEST_F(Outcome, EachStarOfAChallengePaysOnce) {
    int full = Character::maxPlayerHealth;
    auto paid = [this](bool isWon, int bosses, int health) {
        SceneController::SelectLevel(LevelType::Challenge, 0);
        Game().InitAllInstance();
        Field().bossDeadCount = bosses;
        Character::Instance()->SetPlayerHealth(health);
        Game().hasRevive = true;
        int eggs = ItemUtil::Count(ItemType::NormalEgg), gems = ItemUtil::Count(ItemType::Diamond);
        EventCenter::EventTrigger(isWon ? GAME_VICTORY : GAME_OVER);
        Run(2);
        return std::pair(ItemUtil::Count(ItemType::Diamond) - gems, ItemUtil::Count(ItemType::NormalEgg) - eggs);
    };
    const auto& row = Tb::Inst().MainLineTb.Get(1, 1, LevelType::Challenge);
    auto worth = [](const ItemBuffGroup& reward) { return std::pair(reward.Items.Get(ItemType::Diamond), reward.Items.Get(ItemType::NormalEgg)); };
    constexpr std::pair NOTHING(0, 0);
    EXPECT_EQ(paid(false, 1, 0), worth(row.FirstVictory)) << "the first boss fell";
    EXPECT_EQ(paid(true, 2, 1), worth(row.FirstVictoryTwo));
    EXPECT_EQ(paid(true, 2, 1), NOTHING) << "the third star is still missing";
    EXPECT_EQ(paid(true, 2, full), worth(row.FirstVictoryThree));
    EXPECT_EQ(paid(false, 1, 0), NOTHING);
    EXPECT_EQ(paid(true, 2, full), NOTHING) << "a worse result takes no star away";
}

TEST_F(Outcome, ARestartEndsTheWayToTheNextChapter) {
    Game().gameMode = GameMode::EndlessMode;
    Game().InitAllInstance();
    Step();
    size_t objects = engine::AllRoots().size();
    Game().AfterVictory();
    Run(1.5f);
    EXPECT_FALSE(Character::Instance()->GetObject().IsActive()) << "the pipe draws it in";
    Game().InitAllInstance();
    Run(3);
    EXPECT_TRUE(Character::Instance()->GetObject().IsActive());
    EXPECT_EQ(engine::AllRoots().size(), objects);
    EXPECT_EQ(LevelManager::Instance()->currentLevelCount, 1);
}

TEST_F(Outcome, CoinsFromTheFieldReachThePurseByTheirChance) {
    auto earned = [&](float chance) {
        int before = ItemUtil::Count(ItemType::Coin);
        for (int time = 0; time < 100; ++time) {
            BrickInfo info(BrickType::SimpleBrick, 5, 4, 1.0f);
            info.coinDrop = chance;
            info.coinOffset = 1;
            Field().DestroyBrick(&Put(info));
            Run(0.6f);
        }
        CoinManager::Instance()->CollectCoins();
        Run(2);
        return ItemUtil::Count(ItemType::Coin) - before;
    };
    EXPECT_EQ(earned(1), 100);
    EXPECT_NEAR(earned(0.3f), 30, 20);
    EXPECT_EQ(earned(0), 0);
}

TEST_F(Outcome, WhoWinsHasTheCoinsThatStillFly) {
    CoinManager::Instance()->CreateCoinOnPresent(3, 10, {});
    CoinManager::Instance()->CollectCoins();
    Game().GameVictory();
    EXPECT_EQ(CoinManager::Instance()->totalCoin, 10) << "also if the window is closed now";
    Run(2);
    EXPECT_EQ(CoinManager::Instance()->totalCoin, 10) << "once";
}

TEST_F(Outcome, WhatAToyLeavesThatBurnsIsPaidBeforeTheFieldMoves) {
    int coins = ItemUtil::Count(ItemType::Coin);
    Put(BrickType::BonusBrick, 5, 4, 1).AttachDebuff(DebuffType::Firing, 3);
    Put(BrickType::SimpleBrick, BrickManager::ROWS, 1, 99);
    Character::Instance()->SetPlayerHealth(1);
    Game().hasRevive = true;
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([&] { return Game().isDead(); });
    EXPECT_EQ(CoinManager::Instance()->totalCoin, CoinManager::Instance()->perCoinCount) << "the result counts it";
    EXPECT_GE(ItemUtil::Count(ItemType::Coin), coins + CoinManager::Instance()->perCoinCount);
}

TEST_F(Outcome, FrozenBricksInTheLastRowHurtNobody) {
    int row = BrickManager::ROWS, health = Character::Instance()->PlayerHealth();
    BaseBrick& brick = Put(BrickType::SimpleBrick, row, 4, 99);
    brick.AttachDebuff(DebuffType::Freezing, 2);
    SettleOnce();
    EXPECT_EQ(Character::Instance()->PlayerHealth(), health);
    brick.AttachDebuff(DebuffType::None, 0);
    SettleOnce();
    EXPECT_LT(Character::Instance()->PlayerHealth(), health);
}

TEST_F(Outcome, ASpeedUpAddsItsDamage) {
    Run_().critRate = 0;
    BaseBrick& brick = Put(BrickType::SimpleBrick, 5, 4, 50);
    auto damage = [&] {
        float before = brick.Hp();
        HitContext hit = Hit(brick);
        brick.SetDamage(1, hit, 1);
        return before - brick.Hp();
    };
    float plain = damage();
    Shoot(1, 60);
    Run(0.05f);
    EXPECT_FLOAT_EQ(damage(), plain);
    Run_().accLevel = 1;
    Run(0.05f);
    float extra = DataManager::global().accelerateConfigs.at(0).damageZoom;
    ASSERT_GT(extra, 0);
    EXPECT_NEAR(damage(), plain + extra, 0.001f);
}

TEST_F(Outcome, APauseHoldsWhatGlidesOnTheField) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 5, 4, 99);
    float start = brick.GetTransform().Position().y, goal = start - 1;
    StateMachine::Instance()->firstSettlement = true;
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    auto height = [&] { return brick.GetTransform().Position().y; };
    UntilTrue([&] { return height() < start - 0.05f; });
    Game().OnPauseButtonClick();
    float held = height();
    ASSERT_GT(held, goal);
    Run(1);
    EXPECT_EQ(height(), held);
    Game().SetPaused(false);
    Until(StateName::Idle);
    EXPECT_LT(height(), held);
    EXPECT_EQ(brick.currRow(), 6);
}
