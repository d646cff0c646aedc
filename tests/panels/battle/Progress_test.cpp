// How far a level has come, and what is left to do.
#include "archive/SceneController.h"
#include "battle/GameData.h"
#include "battle/levels/BaseLevel.h"
#include "core/EventConst.h"
#include "panels/GUIConst.h"
#include "panels/battle/ProcessSlider.h"
#include "panels/battle/RemainGrid.h"
#include "support/panels/GameUiTest.h"
#include "ui/drawables/UBaseText.h"

using namespace Vantorel;

namespace {

class ProgressTest : public test::BattleUiTest {
protected:
    ProgressTest() {
        Game().InitAllInstance();
        Until(StateName::Idle);
    }
    template <class T>
    T& Part() {
        return *Panels().TryGetUIIns(GUIConst::GAME_PANEL)->GetObject().GetInChildren<T>(engine::Inactive::Included);
    }
    float Shown() {
        Part<ProcessSlider>().UpdateSlider();
        Run(1.1f);
        return Part<ProcessSlider>().Shown();
    }
    std::string Left() {
        std::string text;
        for (const Lumora::UComponent* cell : Part<RemainGrid>().bg->GetObject().GetAllInChildren<Lumora::UComponent>())
            text += cell->Title()->Text() + " ";
        return text;
    }
};

}  // namespace

TEST_F(ProgressTest, TheBarRunsAhead) {
    Layout().levelLength = 11;
    LevelManager::Instance()->curLayerCount = 6;
    EXPECT_NEAR(Shown(), 0.595f, 0.001f) << "half way";
    LevelManager::Instance()->curLayerCount = 40;
    EXPECT_EQ(Shown(), 1);

    Layout().hasBoss = true;
    BaseLevel::Instance()->stageSwitchRound = 20;
    Game().SetCurrentRounds(25);
    EXPECT_NEAR(Shown(), 0.806f, 0.001f) << "the boss has not come yet";
}

TEST_F(ProgressTest, TheBarEndsInTheFaceOfTheBossThatComes) {
    auto face = [this] {
        Part<ProcessSlider>().Init();
        return Part<ProcessSlider>().bossIcon->GetSprite();
    };
    Layout().hasBoss = true;
    EXPECT_EQ(face(), engine::Load<engine::Sprite>("bosses/valve_whole"));
    Layout().hasBoss = false;
    BrickInfo mole(BrickType::DishuBossBrick, 6, 1, 0, 0);
    mole.finalHp = 100;
    mole.isFinalBoss = true;
    Layout().allEventsRT.assign(12, {});
    Layout().allEventsRT[11] = {mole};
    EXPECT_EQ(face(), engine::Load<engine::Sprite>("bosses/mole"));
    Game().SetCurrentRounds(6);
    EXPECT_NEAR(Shown(), std::pow(0.375f, 0.75f), 0.001f) << "half way to the mole";
}

TEST_F(ProgressTest, ABattleThatWasLeftTellsHowHurtItsBossIs) {
    constexpr float ENTRANCE = 8;
    for (const char* level : {"MainLine_1_12", "MainLine_2_12", "MainLine_3_12"}) {
        auto place = SceneController::FindLevel(level);
        SceneController::SelectLevel(place->first, place->second);
        Game().InitAllInstance();
        Until(StateName::Idle);
        Game().SetCurrentRounds(25);
        SettleOnce();
        Run(ENTRANCE);
        GameData left = GameData::OfRunningBattle();
        for (auto [name, boss] : LevelRecord(left.chapter).bosses) {
            boss.hp /= 2;
            left.chapter.bosses.Set(name, boss);
        }
        Game().InitAllInstance(&left);
        Run(ENTRANCE);
        EXPECT_NEAR(Part<ProcessSlider>().Shown(), std::pow(0.875f, 0.75f), 0.01f) << level;
    }
}

TEST_F(ProgressTest, ABossStaysTheGoalHoweverLongItTakes) {
    auto place = SceneController::FindLevel("MainLine_1_12");
    SceneController::SelectLevel(place->first, place->second);
    Game().InitAllInstance();
    Layout().GetBrickInfo(Layout().levelLength);
    Shown();
    EXPECT_TRUE(Part<ProcessSlider>().GetObject().IsActive());
    PanelPort::Get().Tell("RemainGrid", PanelRequest::Refresh);
    EXPECT_FALSE(Part<RemainGrid>().GetObject().IsActive()) << "no thief comes";
}

TEST_F(ProgressTest, ATotalIsToldWhereRoundsDecide) {
    Layout().levelLength = 20;
    Layout().victoryBricksRT = {BrickInfo(BrickType::VictoryBrick, 4, 1, 0, 0)};
    EXPECT_EQ(Game().GetLevelShowTemp(), "1/20");
    Game().SetCurrentRounds(21);
    EXPECT_EQ(Game().GetLevelShowTemp(), "21") << "the thief is still there";
    Game().SetCurrentRounds(3);
    Layout().victoryBricksRT.clear();
    EXPECT_EQ(Game().GetLevelShowTemp(), "3") << "a boss decides";
    Layout().levelState = LevelState::bonus;
    Game().SetCurrentRounds(21);
    EXPECT_EQ(Game().GetLevelShowTemp(), "20/20") << "won by holding out";
    Game().SetCurrentRounds(18);
    PanelPort::Get().Tell("RemainGrid", PanelRequest::Refresh);
    EXPECT_EQ(Left(), "Rounds left x3 ");
    Game().OnShootingEnd();
    StatisticsManager::Instance()->RoundEnd();
    EXPECT_EQ(Left(), "Rounds left x2 ");
}

TEST_F(ProgressTest, CellsCountWhatIsMissing) {
    Layout().victoryQueryListRT = {{.queryType = StatisticsManager::QueryType::Level,
                                    .quest = {.type = StatisticsType::Destroy, .brick = BrickType::SimpleBrick},
                                    .compare = CompareType::GreaterOrEqual,
                                    .result = 3}};
    PanelPort::Get().Tell("RemainGrid", PanelRequest::Refresh);
    Step();
    EXPECT_EQ(Left(), "x3 ");
    EventCenter::EventTrigger(DESTROY_BRICK, &BattleTest::Put(BrickType::SimpleBrick, 3, 3));
    Step();
    EXPECT_EQ(Left(), "x2 ");
    PanelPort::Get().Tell("RemainGrid", PanelRequest::Refresh);  // as when a boss has entered
    Run(1.1f);
    EXPECT_EQ(Left(), "x2 ");
    Shown();
    EXPECT_FALSE(Part<ProcessSlider>().GetObject().IsActive()) << "rounds alone don't win it";
}
