#include "panels/GameSettlement.h"

#include "archive/EventRecord.h"
#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "battle/StatisticsManager.h"
#include "battle/levels/Level4.h"
#include "core/EventConst.h"
#include "core/Language.h"
#include "core/PlatformPort.h"
#include "engine/scene/Time.h"
#include "panels/GUIConst.h"
#include "panels/battle/GamePanel.h"
#include "support/panels/GameUiTest.h"
#include "ui/controls/UButton.h"
#include "ui/widgets/GuideMgr.h"

using namespace Vantorel;

namespace {

class PauseTest : public test::BattleUiTest, PlatformPort {
protected:
    PauseTest() {
        PlatformPort::Install(this);
        Game().SetCurrentRounds(7);
        Step(2);
    }
    ~PauseTest() override { PlatformPort::Install(nullptr); }
    void LogBattleFinish(GameState state) override { finished = state; }

    void Pause() {
        Game().OnAppFocus(false);
        Step();
        ASSERT_TRUE(menu.IsShown());
        ASSERT_TRUE(Game().isPaused());
    }
    void Tap(const engine::Ref<engine::Object>& button) { BattleUiTest::Tap(*button->Get<Lumora::UWidget>()); }
    void Answer(const char* button) { BattleUiTest::Tap(std::string("CheckBox/ButtonLayout/") + button); }
    static int Stamina() { return ItemUtil::Count(ItemType::Vitality); }

    GameSettlement& menu = *engine::Copy(*engine::Load<engine::Template>("battle/pause"), &Panels().canvas->GetObject()).Get<GameSettlement>();
    GameState finished{};
};

TEST_F(PauseTest, WhoLooksAwayFindsTheMenuAndGoesOn) {
    Pause();
    double before = engine::Time::Now();
    Run(0.5f);
    EXPECT_EQ(engine::Time::Now(), before);
    EXPECT_EQ(menu.ContinueButtonObject->Get<Lumora::UWidget>()->ActualRenderOpacity(), 1);
    Tap(menu.ContinueButtonObject);
    EXPECT_FALSE(menu.IsShown());
    EXPECT_FALSE(Game().isPaused());
    EXPECT_EQ(Game().CurrentRounds(), 7);
}

TEST_F(PauseTest, BeginningAnewIsAskedAboutAndPaidFor) {
    int before = Stamina();
    Pause();
    Tap(menu.RetryButtonObject);
    EXPECT_FALSE(Game().isPaused()) << "the battle runs on behind the question";
    Answer("Cancel");
    EXPECT_EQ(Game().CurrentRounds(), 7);
    EXPECT_EQ(Stamina(), before);

    Pause();
    Tap(menu.RetryButtonObject);
    Answer("Ok");
    EXPECT_EQ(Game().CurrentRounds(), 1);
    EXPECT_EQ(Stamina(), before - 5);
    EXPECT_EQ(finished, GameState::Restart);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::GAME_PANEL);
}

TEST_F(PauseTest, TheFieldStaysDarkBetweenTheMenuAndTheQuestion) {
    Pause();
    Run(0.5f);
    Tap(menu.BackButtonObject);
    const auto& question = *Panels().TryGetUIIns(GUIConst::CHECK_BOX)->GetObject().Get<Lumora::UWidget>();
    for (int frame = 0; frame < 10; ++frame, Step()) EXPECT_EQ(question.ActualRenderOpacity(), 1) << frame;
}

TEST_F(PauseTest, ThePlayerLearnsThatARunDoesNotCountIfHeLeavesIt) {
    SceneController::SelectLevel(LevelType::Endless, 0);
    Pause();
    Tap(menu.BackButtonObject);
    EXPECT_EQ(Panels().GetUIIns(GUIConst::CHECK_BOX)->Info<CheckBoxInfo>()->content, Language::LeaveRun);
}

TEST_F(PauseTest, WithoutStaminaSomeIsOfferedAndTheBattleWaits) {
    ItemUtil::Use(ItemType::Vitality, Stamina() - 4);
    ItemUtil::Get(ItemType::Diamond, 500);
    Pause();
    Tap(menu.RetryButtonObject);
    Answer("Ok");
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::VITALITY_PANEL));
    EXPECT_TRUE(Game().isPaused());
    Run(0.7f);
    BattleUiTest::Tap("VitalityPanel/TanKuang1/button");
    Run(1);
    EXPECT_TRUE(Game().isPaused()) << "while it shows what was bought";
    BattleUiTest::Tap("RewardPanel/FullScreenButton");
    Step();
    EXPECT_FALSE(Game().isPaused());
    EXPECT_FALSE(menu.IsShown());
    EXPECT_EQ(Game().CurrentRounds(), 7);
    EXPECT_EQ(Stamina(), 64);
}

TEST_F(PauseTest, AnIntroductionGivesWayAndReturns) {
    auto isShown = [] { return !Lumora::GuideMgr::ActiveGuideID().empty(); };
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::CharacerSkill);
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::CharacterSkillUse);
    ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::CharacterSkillUse);
    auto& display = Open<GamePanel>(GUIConst::GAME_PANEL);
    Character::Instance()->QuickFull();
    Step();
    display.Idle();
    UntilTrue(isShown, 2);
    Pause();
    Step(2);  // as soon as the menu can be seen
    EXPECT_FALSE(isShown());
    Tap(menu.ContinueButtonObject);
    EXPECT_FALSE(Game().isPaused());
    UntilTrue(isShown, 2);

    Pause();
    Step(2);
    Tap(menu.BackButtonObject);
    Answer("Cancel");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHECK_BOX)) << "nothing lay over the question";
    UntilTrue(isShown, 2);
    Run(1);
    BattleUiTest::Tap(*display.skillButton->self);
    EXPECT_TRUE(Character::Instance()->IsEvolutionState());
}

TEST_F(PauseTest, ATouchInTheMiddleOfAVolleyLosesNothing) {
    auto& display = Open<GamePanel>(GUIConst::GAME_PANEL);
    LevelManager::Instance()->SwitchTemplate(2, 0);
    Run(3);
    Shoot(20, 20);
    Run(1.2f);
    EventCenter::EventTrigger(ON_SWITCH_BUTTON_ACTIVE, 0);  // starts the black hole of the third chapter
    for (int pause = 0; pause < 12; ++pause) {
        Run(0.15f);
        BattleUiTest::Tap(*display.pauseButton);
        ASSERT_TRUE(Game().isPaused());
        Tap(menu.ContinueButtonObject);
        for (const BaseBall* ball : Balls().Balls()) ASSERT_TRUE(std::abs(ball->Position().x) < 5 && std::abs(ball->Position().y) < 9) << pause;
    }
    Until(StateName::Idle);
    EXPECT_EQ(engine::Time::Scale(), 1);
}

TEST_F(PauseTest, APauseWithdrawsTheQuestionBeforeIt) {
    Pause();
    Tap(menu.RetryButtonObject);
    Pause();
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHECK_BOX));
    Tap(menu.BackButtonObject);
    Answer("Ok");
    EXPECT_EQ(finished, GameState::Back);
    EXPECT_EQ(Stamina(), 30) << "nothing began anew";
}

TEST_F(PauseTest, AVictoryWithdrawsTheQuestion) {
    Pause();
    Tap(menu.RetryButtonObject);
    EventCenter::EventTrigger(GAME_VICTORY);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHECK_BOX)) << "who answers yes would pay for a battle that he has won";
    Game().OnPauseButtonClick();
    Step();
    Tap(menu.BackButtonObject);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHECK_BOX)) << "who leaves would not see what he has won";
    UntilTrue([&] { return Panels().HasUIIns(GUIConst::ACCOUNT_PANEL); }, 3);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::ACCOUNT_PANEL);
}

TEST_F(PauseTest, ADefeatWithdrawsTheQuestion) {
    Pause();
    Tap(menu.RetryButtonObject);
    Game().GameOver();
    UntilTrue([&] { return Panels().HasUIIns(GUIConst::ACCOUNT_PANEL); }, 3);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHECK_BOX)) << "it would lie over the offer to revive";
}

TEST_F(PauseTest, TheFilmAtTheEndWithdrawsTheQuestion) {
    LevelManager::Instance()->SwitchTemplate(3, 0);
    Step(2);
    Pause();
    Tap(menu.RetryButtonObject);
    LevelManager::Instance()->GetLevel<Level4>()->nextLayer(Level4::LAYERS);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHECK_BOX)) << "who answers yes would pay for a battle in which nobody can aim";
}

TEST_F(PauseTest, WhoHasWonIsNotAskedToGoOn) {
    EventCenter::EventTrigger(GAME_VICTORY);
    Game().OnAppFocus(false);
    EXPECT_FALSE(menu.IsShown());
    EXPECT_FALSE(Game().isPaused());
}

TEST_F(PauseTest, AQuestionStaysAboveWhatTheBattleOpens) {
    Pause();
    Tap(menu.RetryButtonObject);
    Panels().OpenUI(GUIConst::REWARD_PANEL);
    Answer("Cancel");  // the question lies on top, so that it closes without an error
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::REWARD_PANEL);
}

/// For tests that load the scene of the battle themselves, as the game does.
class FreshBattleTest : public test::WithPanels<test::GameTest> {
protected:
    FreshBattleTest() { engine::MakeObject("Statistics").Add<StatisticsManager>(); }  // exists since the start of the app
    ~FreshBattleTest() override { EndEngine(); }
};

TEST_F(FreshBattleTest, WhoLooksAwayAtOnceSeesAllOfTheMenu) {
    EventRecord::EndFirstTeach();
    SaveUtil::OnAgreePrivacy();
    SceneController::SelectLevel(LevelType::MainLine, 0);
    engine::LoadScene("DemoScene");
    while (!GameManager::Instance()) Step();
    Run(0.3f);
    GameManager::Instance()->OnAppFocus(false);
    Run(0.5f);
    auto& goOn = *engine::FindObject("GameSettlement")->Get<GameSettlement>()->ContinueButtonObject->Get<Lumora::UWidget>();
    EXPECT_EQ(goOn.ActualRenderOpacity(), 1);
    Tap(goOn);
    EXPECT_FALSE(GameManager::Instance()->isPaused());
}

}  // namespace
