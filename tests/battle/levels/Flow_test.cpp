// How levels begin, which bricks they bring in which round, and how one level or chapter follows another.

#include "archive/SceneController.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/RogueManager.h"
#include "battle/levels/SwitchBlocks.h"
#include "core/EventConst.h"
#include "engine/system/Files.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {
class Flow : public test::BattleTest {
protected:
    static BrickInfo Simple(int column) { return BrickInfo(BrickType::SimpleBrick, BrickInfo::ENTRY_ROW, column, 5.0f); }
};
}  // namespace

TEST_F(Flow, TeachingComesBeforeTheFirstLayerAndTheThiefOnce) {
    auto& layout = Layout();
    layout.run.isFirstLevelRT = layout.run.showFirstTeachRT = true;
    layout.run.roundOffsetRT = layout.run.emptyCntRT = 0;
    layout.bricksOnEmptyRT = {{Simple(1)}, {Simple(2)}};
    layout.allBricksRT = {{}, {Simple(3)}, {Simple(4)}, {Simple(5)}, {Simple(6)}};
    layout.victoryBricksRT = {BrickInfo(BrickType::VictoryBrick, 2, 4, 5.0f)};
    layout.levelLength = 2;
    auto columns = [&](int round) {
        std::string text;
        for (const BrickInfo& brick : layout.GetBrickInfo(round))
            text += brick.brickType == BrickType::VictoryBrick ? "V" : std::to_string(brick.col);
        return text;
    };
    EXPECT_EQ(columns(1), "1");
    EXPECT_EQ(columns(2), "2");
    EXPECT_EQ(columns(3), "3") << "the first regular layer";
    EXPECT_EQ(columns(4), "V");
    EXPECT_EQ(columns(5), "5") << "the level goes on until the thief is caught";
    EXPECT_EQ(columns(99), "") << "a battle may outlast its lists";
}

TEST_F(Flow, WhoIsInTroubleInTheFirstLevelIsHelpedTwice) {
    auto& layout = Layout();
    layout.run.isFirstLevelRT = true;
    layout.run.showFirstTeachRT = false;
    auto play = [&](int danger, float damage, size_t stars) {
        ASSERT_EQ(Field().CurrentDangerLevel(), danger);
        for (int round = 5; round < 9; ++round) layout.GetBrickInfo(round);
        EXPECT_EQ(Field().fakeDamage, damage) << "every hit counts more in danger " << danger;
        EXPECT_EQ(Field().starBricks.size(), stars) << danger;
    };
    play(0, 1, 0);
    for (int row : {4, 5})
        for (int col = 1; col <= 6; ++col) Put(BrickType::SimpleBrick, row, col);
    play(2, 2, 1);
    Put(BrickType::SimpleBrick, 9, 4);
    play(3, 3, 1);
    layout.OnEnterLevel();  // the level begins once more
    layout.run.showFirstTeachRT = false;
    play(3, 5, 2);
}

TEST_F(Flow, ALevelBeginsWithItsOwnPicksAndThoseOfAChip) {
    Layout().initSkillCnt = 2;
    Run_().initSkill = 1;
    Layout().OnEnterLevel();
    EXPECT_EQ(Game().ChooseSkillCount(), 3);
}

TEST_F(Flow, EveryGoalIsStillReachedWhenOneHasGotThrough) {
    int goals = 0;
    for (int level = 0; level < static_cast<int>(SceneController::GetLevels(LevelType::MainLine).size()); ++level) {
        SceneController::SelectLevel(LevelType::MainLine, level);
        Game().InitAllInstance();
        auto& layout = Layout();
        for (const StatisticQuery& goal : layout.victoryQueryListRT) {
            ++goals;
            bool hasGotThrough = false;
            for (int round = 1; round < layout.length && !layout.run.victoryBricksShowRT; ++round) {
                for (const BrickInfo& toy : layout.GetBrickInfo(round))
                    if (toy.brickType == goal.quest.brick && std::exchange(hasGotThrough, true))
                        StatisticsManager::Instance()->TriggerDestroyBrickEvent(toy.brickType);
                StatisticsManager::Instance()->RoundEnd();
            }
            EXPECT_TRUE(layout.run.victoryBricksShowRT) << layout.levelName << ": the thief comes";
        }
    }
    EXPECT_GT(goals, 5);
}

TEST_F(Flow, TheThiefComesAtOnceWhenTheLastWantedBrickHasBurnt) {
    Layout().victoryQueryListRT = {{.queryType = StatisticsManager::QueryType::Level,
                                    .quest = {.type = StatisticsType::Destroy, .brick = BrickType::SimpleBrick},
                                    .compare = CompareType::GreaterOrEqual,
                                    .result = 1}};
    Layout().victoryBricksRT = {BrickInfo(BrickType::VictoryBrick, 2, 3, 5.0f)};
    SettleOnce();
    EXPECT_TRUE(Field().Bricks().empty());
    Put(BrickType::SimpleBrick, 4, 4, 0.1f).AttachDebuff(DebuffType::Firing, 1);
    SettleOnce();
    ASSERT_EQ(Field().Bricks().size(), 1u);
    EXPECT_EQ(Field().Bricks()[0]->brickType(), BrickType::VictoryBrick);
}

TEST_F(Flow, RowsCloseTheirWeakestColumnFromALevelsRoundOn) {
    SceneController::SelectLevel(LevelType::MainLine, 11);  // level 1-12
    auto& layout = Layout();
    layout.run.roundOffsetRT = 2;  // rounds of teaching do not count
    EXPECT_EQ(layout.GetAdjustCnt(11), -1);
    EXPECT_EQ(layout.GetAdjustCnt(12), 1);
    EXPECT_EQ(layout.GetAdjustCnt(18), 1);
    EXPECT_EQ(layout.GetAdjustCnt(19), -1) << "from round 17 on, the level leaves lanes free";
}

TEST_F(Flow, ANewLevelHasItsNewChapterAtOnce) {
    auto* levels = LevelManager::Instance();
    engine::Ref<BaseLevel> before = levels->CurBaseLevel();
    levels->SwitchLevel();
    BaseLevel* now = levels->CurBaseLevel();
    EXPECT_FALSE(before);
    ASSERT_TRUE(now);
    Step(5);
    EXPECT_EQ(levels->CurBaseLevel(), now);
    EXPECT_EQ(BaseLevel::Instance(), now);
}

TEST_F(Flow, AVictoryBringsALastingBuffForTheNextLevel) {
    engine::SetFileText(engine::FileRoot::Content, "Data/Rogue/Frost.json",
                        R"({ "buff": { "kind": "SpecialBuff", "buffType": "PermanentBuff", "buff": { "iceBreak": true } } })");
    Layout().victoryBuffRT = {"Data/Rogue/Frost"};
    const std::string won = Layout().levelName;
    Game().AfterVictory();
    EXPECT_NE(Layout().levelName, won);
    EXPECT_TRUE(Rogue::RogueManager::Instance()->specialBuff.iceBreak);
}

TEST_F(Flow, ChaptersOfGeneratedLayersFollowOneAnother) {
    auto* levels = LevelManager::Instance();
    Game().gameMode = GameMode::EndlessMode;
    Game().InitAllInstance();
    EXPECT_FALSE(levels->GetNextLayer().empty());
    EXPECT_EQ(levels->currentLevelCount, 1);
    Game().AfterVictory();
    UntilTrue([&] { return levels->currentLevelCount == 2; }, 10);
    Until(StateName::Idle, 10);
    EXPECT_TRUE(Character::Instance()->GetObject().IsActive());
    EXPECT_TRUE(CameraManager::Instance()->Passes().postProcessList.empty());
}

TEST_F(Flow, TerrainAnswersToTheSwitchThatABallPresses) {
    engine::Object& hides = engine::MakeObject("Hides");
    auto& hidden = hides.Add<ButtonTerrian>();
    engine::Object& turns = engine::MakeObject("Turns");
    auto& turned = turns.Add<ButtonRotateTerrian>();
    hidden.ButtonType = 1;
    turned.ButtonType = 2;
    auto& lamp = Make(
        R"({ "layer": "Interactable", "position": [0, 0, 0], "components": { "CircleCollider": { "radius": 0.4, "isTrigger": true }, "FieldSwitch": { "ButtonType": 1 } } })");
    Shoot(1);
    UntilTrue([&] { return !hides.IsActive(); }, 5);
    EXPECT_NEAR(turns.GetTransform().LocalAngle(), 270, 0.01f) << "any other switch";
    EventCenter::EventTrigger(ON_SWITCH_BUTTON_ACTIVE, 2);
    EXPECT_TRUE(hides.IsActive());
    EXPECT_NEAR(turns.GetTransform().LocalAngle(), 0, 0.01f);
    Until(StateName::Idle);
    Shoot(1);
    Until(StateName::Idle);
    EXPECT_TRUE(hides.IsActive()) << "the switch rests";
    engine::Destroy(&lamp);
}
