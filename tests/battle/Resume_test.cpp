// A battle that the player has left can be continued where it stood.

#include <regex>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "battle/BattleOffer.h"
#include "battle/GameData.h"
#include "battle/PropsManager.h"
#include "battle/levels/Level1.h"
#include "battle/levels/Level2.h"
#include "battle/levels/Level3.h"
#include "battle/levels/Level4.h"
#include "core/EventConst.h"
#include "core/HttpConst.h"
#include "core/data/BrickConfig.h"
#include "core/data/BuffTable.h"
#include "engine/system/Files.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {

struct Questions : PanelPort {
    Questions() { Install(this); }
    ~Questions() override { Install(nullptr); }
    bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo> info) override {
        if (isBusy) return false;
        if (auto question = std::dynamic_pointer_cast<CheckBoxInfo>(info); question && id == "CheckBox") asked.push_back(question);
        isOpen = true;
        return true;
    }
    bool HasUIIns(std::string_view) override { return isOpen; }
    std::vector<std::shared_ptr<CheckBoxInfo>> asked;
    bool isBusy = false, isOpen = false;
};

class Resume : public test::BattleTest {
protected:
    void Begin(std::string_view level) {
        auto place = SceneController::FindLevel(level);
        ASSERT_TRUE(place) << level;
        Begin(place->first, place->second);
    }
    void Begin(LevelType type, int index) {
        SceneController::SelectLevel(type, index);
        Game().InitAllInstance();
        Until(StateName::Idle);
    }
    void Settle() {
        UntilTrue([this] { return Game().allSettlementComplete(); }, 30);
        Run(0.5f);
    }
    static void UseFree(PropTypeNew type) {
        PropRT& aid = PropsManager::Instance()->GetRT(type);
        aid.isLock = false;
        aid.freeCnt = 1;
        aid.TryUse();
    }
    /// Ends the battle and goes on from its snapshot, as when the game is closed and started again. The snapshot must stay the same.
    void CloseAndGoOn() {
        std::string text = GameData::MakeText();
        engine::DestroyNow(Game().GetObject().Parent());
        ASSERT_TRUE(engine::WriteSafely("gamedata", text));
        auto left = GameData::Load();
        ASSERT_TRUE(left);
        engine::Copy(*engine::Load<engine::Template>("battle/battle"));
        Step();
        const float entered = LevelsEntered();
        Game().InitAllInstance(&*left);
        Step();
        EXPECT_EQ(ArchiveUtil::LoadGameData(), text) << "nothing is lost if the game is closed again at once";
        Until(StateName::Idle);
        Settle();
        EXPECT_EQ(Lines(GameData::MakeText()), Lines(text));
        EXPECT_EQ(LevelsEntered(), entered) << "it is still the same battle";
    }
    /// Gives each brick a line of its own, so that a failure shows only those that differ.
    static std::string Lines(const std::string& text) { return std::regex_replace(text, std::regex(R"(\},)"), "},\n"); }
    static float LevelsEntered() { return ArchiveUtil::Record().Query("LevelEnter_All").Query(RecTime::Global, RecVal::Sum); }
};

}  // namespace

TEST_F(Resume, EveryKindOfBrickKeepsWhatItHasCounted) {
    int cell = 0;
    for (const BrickData& kind : DataManager::brickTable().bricks) {
        if (!kind.Prefab) continue;  // belongs to a chapter
        Put(kind.type, 1 + cell / 7, 1 + cell % 7, 40);
        ++cell;
    }
    SettleOnce();  // so that clocks have ticked, ninjas crouch and moles hide
    CloseAndGoOn();
}

TEST_F(Resume, ABigBossAGateAndTheNumbersOfTheBattleStay) {
    BrickInfo boss(BrickType::PumpkinBossBrick, 7, 4, 90);
    boss.scale = {3, 3, 1};
    Put(boss);
    BrickInfo gate(BrickType::AddAbilityBrick, 7, 1, 5);
    gate.ballChange = BallChangeType::RandAll;
    Put(gate);
    Game().SetCurrentRounds(7);
    SettleOnce();
    Field().bossDeadCount = 1;
    Field().fakeDamage = 2;
    Game().hasRevive = StateMachine::Instance()->isJustRevived = true;
    Balls().AddBall(SkillType::DrillSkill, 2);
    CoinManager::Instance()->totalCoin = 40;
    CoinManager::Instance()->perCoinCount = 22;
    CloseAndGoOn();
    EXPECT_EQ(CoinManager::Instance()->totalCoin, 40) << "the result tells of all";
    EXPECT_TRUE(StateMachine::Instance()->isJustRevived) << "else the next shot could end with the defeat that the player has paid to avoid";
    EXPECT_EQ(CoinManager::Instance()->perCoinCount, 22) << "chests pay what they would have paid";
}

TEST_F(Resume, ChapterOneKeepsItsValvesPortalsAndPipe) {
    Begin("MainLine_1_12");
    Layout().allBricksRT.clear();
    Layout().allEventsRT.clear();
    Game().SetCurrentRounds(25);
    EventCenter::EventTrigger(PIPE_MOVEDOWN, 0.5f);
    SettleOnce();
    Run(5);
    auto* level = LevelManager::Instance()->GetLevel<Level1>();
    ASSERT_TRUE(level->HasStageSwitched());
    const float full = level->bossFullHealth;
    level->skillHpThreshold.hp = 7;  // as a round of the level can set it
    level->valveBrick1->SetHp(20);
    level->skillOnDie = SubLevel::BossSkill::Skill_2;
    EventCenter::EventTrigger(DESTROY_BRICK, static_cast<BaseBrick*>(level->valveBrick2.Get()));
    Run(3);
    Field().ClearBricksAni();
    CloseAndGoOn();
    level = LevelManager::Instance()->GetLevel<Level1>();
    EXPECT_EQ(level->GetBossHealth(), 20);
    EXPECT_EQ(level->skillHpThreshold.hp, 7);
    EXPECT_EQ(level->portalList[4]->mouth->exit, nullptr) << "the portals of the last skill are open, not those of the round";
    EXPECT_GT(full, 20);
    EXPECT_EQ(level->bossFullHealth, full) << "the bar of the battle tells how much is gone";
}

TEST_F(Resume, TheBossOfChapterOneActsOncePerRound) {
    Begin("MainLine_1_12");
    Game().SetCurrentRounds(26);
    SettleOnce();
    Settle();
    Game().SetCurrentRounds(25);  // a skill of this round would change the snapshot
    CloseAndGoOn();
}

TEST_F(Resume, ChapterTwoKeepsWhatIsLeftOfItsClock) {
    Begin("MainLine_2_12");
    Game().SetCurrentRounds(25);
    SettleOnce();
    Settle();
    auto* level = LevelManager::Instance()->GetLevel<Level2>();
    ASSERT_TRUE(level->HasStageSwitched());
    level->boss->left->SetHp(11);
    EventCenter::EventTrigger(DESTROY_BRICK, static_cast<BaseBrick*>(level->boss->up.Get()));
    Run_().iceRound = 3;
    level->boss->right->AttachDebuff(DebuffType::Freezing, 2);
    EventCenter::EventTrigger(SPLIT_BOSS_BODY);
    level->boss->since = {.summon = 1, .healing = 3, .fall = 4};
    Settle();
    engine::Vector3 outside = level->boss->right->GetTransform().Position();
    BaseBrick* right = level->boss->right.Get();
    ASSERT_EQ(Field().GetBrickByCoordinate(7, 6), right);
    CloseAndGoOn();
    level = LevelManager::Instance()->GetLevel<Level2>();
    EXPECT_EQ(level->boss->left->Hp(), 11);
    EXPECT_TRUE(level->boss->up->isDestroyed);
    EXPECT_EQ(level->boss->right->GetTransform().Position(), outside);
    EXPECT_EQ(Field().GetBrickByCoordinate(7, 6), level->boss->right.Get());
    EXPECT_FLOAT_EQ(level->bossBreakTimeAdd, 0.3f) << "one piece is lost";
}

TEST_F(Resume, ChapterThreeKeepsItsHurtBoard) {
    Begin("MainLine_3_12");
    Game().SetCurrentRounds(25);
    SettleOnce();
    Settle();
    auto* level = LevelManager::Instance()->GetLevel<Level3>();
    ASSERT_TRUE(level->HasStageSwitched());
    level->boss->SetHp(123);
    UseFree(PropTypeNew::SightingLine);
    CloseAndGoOn();
    EXPECT_EQ(LevelManager::Instance()->GetLevel<Level3>()->GetBossHealth(), 123);
}

TEST_F(Resume, TheTeachingLevelCanStillBeWonInItsLastRoundAndAfterwards) {
    for (int late : {0, 5}) {  // rounds after the last one: an update can shorten a level while a battle waits to be continued
        Begin(LevelType::MainLine, 0);
        Layout().run.roundOffsetRT = 3;
        LevelManager::Instance()->curLayerCount = Layout().levelLength + late + 2;
        Game().SetCurrentRounds(Layout().levelLength + late + 3);
        Put(BrickType::SimpleBrick, 3, 3, 40);
        CloseAndGoOn();
        SettleOnce();
        EXPECT_EQ(std::ranges::count(Field().Bricks(), BrickType::VictoryBrick, &BaseBrick::brickType), 1) << "the thief comes after all: " << late;
    }
}

TEST_F(Resume, AnEvolutionAnAidAndADangerGoOn) {
    Game().SetCurrentRounds(5);
    Put(BrickType::SimpleBrick, 9, 4, 1000);
    SettleOnce();
    Character::Instance()->GetTransform().SetPosition({2, -5});
    Character::Instance()->Evolution(ElementType::Fire);
    Settle();
    UseFree(PropTypeNew::SightingLine);
    ItemUtil::Get(ItemType::Coin, 1000);
    PropsManager::Instance()->Use(PropsType::FinalSkill);
    int rebounds = Run_().reflactCnt, price = PropsManager::Instance()->GetCost(PropsType::FinalSkill);
    Settle();
    EXPECT_EQ(ArchiveUtil::LoadGameData(), GameData::MakeText()) << "what was paid for is safe at once";
    CloseAndGoOn();
    EXPECT_EQ(Character::Instance()->GetTransform().Position().x, 2) << "shoots from where it stood";
    EXPECT_EQ(Run_().reflactCnt, rebounds);
    EXPECT_EQ(PropsManager::Instance()->GetRT(PropTypeNew::SightingLine).totalCnt, 1);
    EXPECT_EQ(PropsManager::Instance()->GetCost(PropsType::FinalSkill), price);
    EXPECT_TRUE(LevelManager::Instance()->GetLevel<Level1>()->portalList[0]->mouth->exit);
    EXPECT_EQ(ElementManager::Instance()->usedElement, ElementType::Fire) << "its balls burn";
    EXPECT_TRUE(LevelManager::Instance()->CurBaseLevel()->warningSprite->GetObject().IsActive());
    Shoot(1);
    Step(3);
    Balls().CollectAllBalls();
    Until(StateName::Idle);
    EXPECT_EQ(Character::Instance()->GetTransform().Position().x, 2) << "no ball has landed anywhere else";
}

TEST_F(Resume, ACharacterThatHasGrownLacksAsMuchHealthAsBefore) {
    constexpr int PADDED_SHELL = 1002;  // a chip that gives health
    for (int lost : {0, 30}) {
        const int full = Character::maxPlayerHealth;
        Character::Instance()->SetPlayerHealth(full - lost);
        GameData left = GameData::OfRunningBattle();
        ArchiveUtil::Chip().UpgradeOrGetNewChip(PADDED_SHELL);
        Game().InitAllInstance(&left);
        ASSERT_GT(Character::maxPlayerHealth, full);
        EXPECT_EQ(Character::maxPlayerHealth - Character::Instance()->PlayerHealth(), lost);
    }
}

TEST_F(Resume, WhatARoundGivesIsKept) {
    Begin("MainLine_2_1");
    Game().SetCurrentRounds(3);  // in this round the level introduces the evolution, and fills the energy for it
    SettleOnce();
    ASSERT_TRUE(Character::Instance()->IsEnergyFull());
    auto left = GameData::Load();
    ASSERT_TRUE(left);
    EXPECT_EQ(left->energy, Character::Instance()->EvolutionEnergy());
}

TEST_F(Resume, CoinsThatLieOnTheFieldAreCollectedLater) {
    Game().SetCurrentRounds(5);
    Put(BrickType::SimpleBrick, 3, 3, 1000);
    CoinManager::Instance()->CreateCoinOnPresent({1, 1}, false);  // the chest that dropped this coin is gone
    CloseAndGoOn();
    int before = ItemUtil::Count(ItemType::Coin);
    Shoot(1);
    Until(StateName::Idle, 20);
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin) - before, 10);
}

TEST_F(Resume, APickThatWasPaidForIsOfferedAgain) {
    Questions panels;  // lets the choice of a buff open, but never chooses one
    Game().SetCurrentRounds(5);
    UseFree(PropTypeNew::LegendBuffs);
    Step();
    auto left = GameData::Load();
    ASSERT_TRUE(left);
    Game().InitAllInstance(&*left);
    EXPECT_EQ(Game().ChooseSkillCount(), 1);
    EXPECT_EQ(PropsManager::Instance()->GetRT(PropTypeNew::LegendBuffs).totalCnt, 1);
}

TEST_F(Resume, APowerUpIsSavedTogetherWithItsPrice) {
    ASSERT_EQ(Game().CurrentRounds(), 1) << "else the battle is saved in any case";
    Put(BrickType::SimpleBrick, 8, 4, 1000);
    SettleOnce();
    Settle();
    UseFree(PropTypeNew::GetProp);
    Step(2);
    ASSERT_FALSE(Game().allSettlementComplete()) << "what it brings is still on its way";
    auto left = GameData::Load();
    ASSERT_TRUE(left);
    EXPECT_EQ(left->props.slots[static_cast<size_t>(PropTypeNew::GetProp)].usedCnt, 1);
    Settle();
    EXPECT_EQ(ArchiveUtil::LoadGameData(), GameData::MakeText());
}

TEST_F(Resume, BricksThatAPowerUpKillsStayDead) {
    Game().SetCurrentRounds(5);
    auto closeWhileTheyDie = [this] {
        UseFree(PropTypeNew::ClearBricks);
        Step();
        auto left = GameData::Load();
        ASSERT_TRUE(left);
        Game().InitAllInstance(&*left);
    };
    Put(BrickType::SlimeBrick, 8, 2, 40);
    Put(BrickType::BonusSlimeBrick, 8, 6, 40);
    Put(BrickType::EliteBrick, 9, 4, 50);
    closeWhileTheyDie();
    EXPECT_EQ(CoinManager::Instance()->CoinsOnField(), CoinManager::Instance()->perCoinCount / 3) << "the golden slime drops its coins once";
    UntilTrue([this] { return Game().ChooseSkillCount() == 1; }, 10);  // for the elite brick
    Settle();
    ASSERT_EQ(Field().Bricks().size(), 4u);
    for (const BaseBrick* slime : Field().Bricks()) EXPECT_EQ(slime->Hp(), 20) << "the slimes have split";
}

TEST_F(Resume, ABossThatWasDyingDoesNotWinWhileAnotherOneStands) {
    BrickInfo info(BrickType::TreeBossBrick, 4, 2, 10);
    info.isFinalBoss = true;
    BaseBrick& dying = Put(info);
    Put(BrickType::CactusBossBrick, 4, 6, 10);
    HitContext hit = Hit(dying);
    dying.SetDamage(1000, hit, 1);
    GameData left = GameData::OfRunningBattle();
    Game().InitAllInstance(&left);
    Run(3);
    ASSERT_EQ(Field().Bricks().size(), 1u);
    EXPECT_FALSE(Game().isVictory());
    BaseBrick& last = *Field().Bricks().front();
    hit = Hit(last);
    last.SetDamage(1000, hit, 1);
    EXPECT_TRUE(Game().isVictory());
}

TEST_F(Resume, ABattleThatAPowerUpHasWonIsOver) {
    Game().SetCurrentRounds(5);
    Put(BrickType::EliteBrick, 9, 1, 50);  // brings a pick, which is saved in a battle that goes on
    Put(BrickType::VictoryBrick, 9, 4, 50);
    UseFree(PropTypeNew::ClearBricks);
    EXPECT_TRUE(Game().isVictory());
    Run(4);
    EXPECT_FALSE(ArchiveUtil::LoadGameData());
}

TEST_F(Resume, AnEvolutionThatWasPaidForHasItsElement) {
    Game().SetCurrentRounds(5);
    ItemUtil::Get(ItemType::Coin, 1000);
    PropsManager::SetUsed(PropsType::Evolution, true);
    PropsManager::Instance()->Use(PropsType::Evolution);
    Step();
    auto left = GameData::Load();
    ASSERT_TRUE(left);
    Game().InitAllInstance(&*left);
    EXPECT_TRUE(Character::Instance()->IsEvolutionState());
    EXPECT_EQ(ElementManager::Instance()->usedElement, ElementType::Thunder);
}

TEST_F(Resume, AShotThatIsRepeatedPaysItsCoinsOnce) {
    const GameData left = GameData::OfRunningBattle();
    auto earn = [](int coins) {
        const int before = ItemUtil::Count(ItemType::Coin);
        CoinManager::Instance()->CreateCoinOnPresent(1, coins, {});
        CoinManager::Instance()->Pay();
        return ItemUtil::Count(ItemType::Coin) - before;
    };
    EXPECT_EQ(earn(30), 30);
    const PlayerData own = ArchiveUtil::PlayerData();
    Game().InitAllInstance();
    EXPECT_EQ(earn(100), 100) << "another account's battle on this device";
    ArchiveUtil::PlayerData() = own;
    Game().InitAllInstance(&left);  // the game was closed before the next turn
    EXPECT_EQ(earn(20), 0);
    EXPECT_EQ(earn(25), 15);
    Game().InitAllInstance();
    EXPECT_EQ(earn(5), 5) << "another battle";
}

TEST_F(Resume, WhatALevelGivesIsGivenOnce) {
    for (int challenge = 0; challenge < static_cast<int>(SceneController::GetLevels(LevelType::Challenge).size()); ++challenge) {
        Begin(LevelType::Challenge, challenge);
        CloseAndGoOn();  // the snapshots that this compares contain the buffs
    }
}

TEST_F(Resume, WhatTheBoardGivesIsGivenOnceAndBeginsNoLine) {
    for (const auto& node : Tb::Inst().CircuitBoardTb.DataList()) ArchiveUtil::CircuitBoard().UnlockNode(node.Id);
    Begin("MainLine_1_5");
    const float chance = Run_().fireBall.triggerProbability;
    ASSERT_GT(chance, Tb::buffTb().global.fireBall.triggerProbability);
    EXPECT_EQ(BuffManager::Instance()->TagLevel(Classify::Fire), 0) << "fire marbles are offered like any others";
    CloseAndGoOn();
    EXPECT_FLOAT_EQ(Run_().fireBall.triggerProbability, chance);
}

TEST_F(Resume, AGoalCountsOn) {
    Begin("MainLine_1_4");
    for (int slime = 0; slime < 3; ++slime) StatisticsManager::Instance()->TriggerDestroyBrickEvent(BrickType::SlimeBrick);
    CloseAndGoOn();
    EXPECT_EQ(StatisticsManager::Instance()->CountOfBattle({.type = StatisticsType::Destroy, .brick = BrickType::SlimeBrick}), 3);
}

TEST_F(Resume, ALevelThatHasChangedIsNotOffered) {
    Begin("MainLine_1_3");
    GameData left = GameData::OfRunningBattle();
    ASSERT_TRUE(engine::WriteSafely("gamedata", engine::WriteJsonText(left)));
    EXPECT_TRUE(GameData::Load());
    left.levelVersion = 1;  // an older version of the level, with its boss elsewhere
    ASSERT_TRUE(engine::WriteSafely("gamedata", engine::WriteJsonText(left)));
    EXPECT_FALSE(GameData::Load());
    EXPECT_FALSE(ArchiveUtil::LoadGameData()) << "it isn't asked for again";
}

TEST_F(Resume, TheClosingKeepsItsSky) {
    Begin(SceneController::GetLevels(LevelType::MainLine).back().name);
    Shoot(20, 10);
    UntilTrue([] { return LevelManager::Instance()->curLayerCount == 2; }, 20);
    Until(StateName::Idle, 10);
    Run(3);
    float sky = LevelManager::Instance()->GetLevel<Level4>()->dawn->color.a;
    EXPECT_GT(sky, 0);
    CloseAndGoOn();
    EXPECT_FLOAT_EQ(LevelManager::Instance()->GetLevel<Level4>()->dawn->color.a, sky);
}

TEST_F(Resume, AnEndlessRunStaysOnItsDay) {
    Begin(LevelType::Endless, 0);
    Layout().run.endlessGroupCntRT = 6;
    Layout().run.endlessSeedRT = 77;  // the seed of another day, as if the run had begun then
    CloseAndGoOn();
    EXPECT_EQ(Layout().run.endlessSeedRT, 77);
    EXPECT_EQ(Layout().run.endlessGroupCntRT, 6);
}

TEST_F(Resume, AfterTheFinalDefeatNothingIsLeft) {
    Game().SetCurrentRounds(5);
    StateMachine::Instance()->ChangeState(StateName::Idle);
    ASSERT_TRUE(ArchiveUtil::LoadGameData());
    Game().hasRevive = true;
    EventCenter::EventTrigger(GAME_OVER);
    EXPECT_FALSE(ArchiveUtil::LoadGameData());
}

TEST_F(Resume, TheHomeAsksOnceAndWaitsForOtherQuestions) {
    Questions panels;
    ASSERT_TRUE(engine::WriteSafely("gamedata", GameData::MakeText()));
    panels.isBusy = true;
    auto& home = engine::MakeObject("Home");
    home.Add<BattleOffer>();
    EXPECT_TRUE(BattleOffer::IsDue()) << "before the first frame, in which the home would announce new features";
    Run(1);
    EXPECT_TRUE(panels.asked.empty());
    EXPECT_TRUE(BattleOffer::IsDue());
    panels.isBusy = false;
    Run(1);
    ASSERT_EQ(panels.asked.size(), 1u);
    panels.isOpen = false;
    Run(1);
    ASSERT_EQ(panels.asked.size(), 2u) << "a record from the server has closed the question before the answer";
    EXPECT_TRUE(BattleOffer::IsDue());
    panels.isOpen = false;
    panels.asked[1]->onCancel();
    EXPECT_FALSE(ArchiveUtil::LoadGameData());
    Step(2);
    EXPECT_FALSE(BattleOffer::IsDue());
    ASSERT_TRUE(engine::WriteSafely("gamedata", GameData::MakeText()));
    home.Add<BattleOffer>();  // the player comes to the home once more
    EXPECT_FALSE(BattleOffer::IsDue());
    Run(1);
    EXPECT_EQ(panels.asked.size(), 2u);
}

TEST_F(Resume, TheHomeAsksWhenItIsKnownWhoPlays) {
    Questions panels;
    ASSERT_TRUE(engine::WriteSafely("gamedata", GameData::MakeText()));
    HttpConst::ip = "127.0.0.1";
    engine::MakeObject("Home").Add<BattleOffer>();
    Run(0.5f);
    EXPECT_TRUE(panels.asked.empty()) << "the login may bring another account";
    Run(1);
    EXPECT_EQ(panels.asked.size(), 1u) << "the server is away";
}

TEST_F(Resume, TheHomeOffersABattleThatTheLoginBrings) {
    Questions panels;
    HttpConst::ip = "127.0.0.1";
    engine::MakeObject("Home").Add<BattleOffer>();
    Run(0.5f);
    ASSERT_TRUE(engine::WriteSafely("gamedata", GameData::MakeText())) << "it belongs to another account";
    Run(1);
    EXPECT_EQ(panels.asked.size(), 1u);
}

TEST_F(Resume, WhatCannotGoOnIsReportedAndDeleted) {
    Questions panels;
    GameData gone = GameData::OfRunningBattle();
    gone.levelName = "MainLine_9_9";
    struct {
        std::string text;
        const char* problem;
    } cases[] = {{"{ \"round\": ", "gamedata"},
                 {R"({ "brickInfos": [{ "brickType": 777 }] })", "brickInfos[0].brickType"},
                 {engine::WriteJsonText(gone), "levelName: there is no level \"MainLine_9_9\""}};
    for (const auto& c : cases) {
        ASSERT_TRUE(engine::WriteSafely("gamedata", c.text));
        ExpectLog(c.problem);
        EXPECT_FALSE(GameData::Load());
        EXPECT_FALSE(ArchiveUtil::LoadGameData()) << c.problem;
    }
}
