// The display of a battle: it follows the turn, and never stops it.
#include "panels/battle/GamePanel.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "battle/GameData.h"
#include "battle/PropsManager.h"
#include "battle/levels/AutoPlay.h"
#include "core/Language.h"
#include "core/data/GlobalConfig.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/media/Sound.h"
#include "engine/system/Files.h"
#include "engine/system/Input.h"
#include "panels/CommonBubble.h"
#include "panels/FlyHint.h"
#include "panels/GUIConst.h"
#include "panels/battle/ComboComponent.h"
#include "panels/battle/SkillTooltip.h"
#include "support/panels/GameUiTest.h"
#include "ui/widgets/GuideMgr.h"

using namespace Vantorel;

namespace {

class GamePanelTest : public test::BattleUiTest {
protected:
    GamePanelTest() {
        ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::CharacterSkillUse);  // the skill was introduced already
        Game().InitAllInstance();
        Until(StateName::Idle);
        Layout().allBricksRT.clear();
        Step(2);
    }
    GamePanel& Display() { return *Panels().Get<GamePanel>(GUIConst::GAME_PANEL); }
    void SetEnergy(float share) {
        Character::Instance()->SetEvolutionEnergy(0);
        Character::Instance()->AddPercentEvolutionEnergy(share);
        Step();
    }
    static int CountOf(const std::string& sound) {
        auto played = engine::Sounds::TakePlayed();
        return static_cast<int>(std::ranges::count(played, sound));
    }
    static bool IsShown(const Lumora::UWidget& widget) { return widget.IsActiveAndEnabled() && widget.IsVisible(); }
};

}  // namespace

TEST_F(GamePanelTest, ItFollowsTheTurn) {
    Lumora::UButton &aid = *Display().propButtons.front()->self, &recall = *Display().recycleButton;
    EXPECT_TRUE(IsShown(aid));
    EXPECT_FALSE(IsShown(recall));
    for (int col = 1; col <= 7; ++col) BattleTest::Put(BrickType::SimpleBrick, 7, col, 9999);
    Shoot(40, 40);
    Run(0.5f);
    EXPECT_FALSE(IsShown(aid));
    EXPECT_FALSE(IsShown(recall)) << "not yet";
    UntilTrue([&] { return IsShown(recall); }, 10);
    Tap(recall);
    Until(StateName::Idle, 6);
    EXPECT_TRUE(IsShown(aid));
    Game().SetHideGameUI(true);
    for (StateName state : {StateName::Idle, StateName::Aiming}) {
        StateMachine::Instance()->ChangeState(state);
        Run(0.3f);
        EXPECT_FALSE(IsShown(aid)) << "the teaching has nothing beside the field";
        EXPECT_FALSE(IsShown(*Display().skillButton->self));
    }
}

TEST_F(GamePanelTest, OnATallScreenItStandsInTheMiddleOfTheRoomThatIsThere) {
    constexpr float HEIGHT = 2340, NOTCH = 90, FIELD = 810;  // `FIELD`: from the middle of the screen to the field's edge
    engine::Screen::SetSize({1080, static_cast<int>(HEIGHT)});
    engine::Screen::SetSafeArea(engine::Rect{0, 0, 1080, HEIGHT - NOTCH});
    Run(0.3f);
    EXPECT_NEAR(test::PlaceOnScreen(*Display().pauseButton).y, (HEIGHT / 2 + FIELD + HEIGHT - NOTCH) / 2, 2);
    EXPECT_NEAR(test::PlaceOnScreen(*Display().propButtons.front()->self).y, (HEIGHT / 2 - FIELD) / 2, 8);
    engine::Screen::SetSafeArea(std::nullopt);
}

TEST_F(GamePanelTest, APressBesideThePauseButtonIsNoShot) {
    constexpr engine::Vector2 BESIDE{100, 40}, FIELD{400, -800};
    for (int height : {1920, 2520}) {
        engine::Screen::SetSize({1080, height});
        Run(0.3f);
        Press(*Display().pauseButton, BESIDE);
        Run(0.3f);
        EXPECT_EQ(StateMachine::Instance()->CurrentState(), StateName::Idle) << height;
        Lift();
        Press(*Display().pauseButton, FIELD);
        Move(*Display().pauseButton, BESIDE);
        Run(0.3f);
        EXPECT_EQ(StateMachine::Instance()->CurrentState(), StateName::Aiming) << "an aim that has begun on the field may go there";
        InputManager::Instance()->OnAppFocus(false);  // drops the aim
        Lift();
        Until(StateName::Idle);
    }
}

TEST_F(GamePanelTest, ItIsHeadedByTheLevelOrTheMode) {
    auto head = [this](LevelType type, int index) {
        SceneController::SelectLevel(type, index);
        Display().Init(nullptr);
        return Display().levelTitle->Text();
    };
    EXPECT_EQ(head(LevelType::MainLine, 4), "1-5");
    for (LevelType mode : {LevelType::Challenge, LevelType::Endless, LevelType::Bonus})
        EXPECT_EQ(head(mode, 0), SceneController::GetLevels(mode)[0].Title());
}

TEST_F(GamePanelTest, TheClosingIsAQuietPicture) {
    SceneController::SelectLevel(LevelType::MainLine, static_cast<int>(SceneController::GetLevels(LevelType::MainLine).size()) - 1);
    Game().InitAllInstance();
    Until(StateName::Idle);
    auto expectQuiet = [this] {
        EXPECT_EQ(Display().levelTitle->ActualRenderOpacity(), 0);
        EXPECT_FALSE(IsShown(*Display().recycleButton));
        EXPECT_FALSE(IsShown(*Display().skillButton->self));
    };
    Run(0.3f);
    expectQuiet();
    Shoot(40, 20);
    UntilTrue([] { return BallManager::Instance()->CanRecycle(); }, 10);
    Step(2);
    expectQuiet();
}

TEST_F(GamePanelTest, PortalsAreOfferedWhereThereAreSomeAndWouldOpen) {
    ArchiveUtil::UnlockProp(PropsType::FinalSkill);
    ItemUtil::Get(ItemType::Coin, 1000);
    for (const char* name : {"MainLine_1_8", "MainLine_2_5", "MainLine_3_5"}) {
        auto [type, index] = *SceneController::FindLevel(name);
        SceneController::SelectLevel(type, index);
        Game().InitAllInstance();
        Until(StateName::Idle);
        Run(0.5f);
        auto& buttons = Display().coinPropButtons;
        Lumora::UButton& portals = *(*std::ranges::find(buttons, PropsType::FinalSkill, [](const auto& button) { return button->prop; }))->self;
        EXPECT_EQ(IsShown(portals), index < 12) << name;
        if (!IsShown(portals)) continue;
        int coins = ItemUtil::Count(ItemType::Coin);
        Tap(portals);
        EXPECT_LT(ItemUtil::Count(ItemType::Coin), coins);
        StatisticsManager::Instance()->RoundEnd();  // the power-up can be used once a round
        Run(1);
        EXPECT_FALSE(portals.Interactable()) << "they are open";
        Tap(portals);
        EXPECT_FALSE(Panels().canvas->GetObject().GetAllInChildren<FlyHint>().empty()) << "and it says so";
    }
}

TEST_F(GamePanelTest, FullIsHeardOnceAFilling) {
    const std::string& full = DataManager::global().skillFull.path;
    engine::Sounds::TakePlayed();
    SetEnergy(1);
    for (int i = 0; i < 5; ++i) Display().Refresh();
    EXPECT_EQ(CountOf(full), 1);
    SetEnergy(0.4f);
    EXPECT_FLOAT_EQ(Display().skillButton->progress->FillAmount(), Character::Instance()->EvolutionEnergyRate());
    SetEnergy(1);
    EXPECT_EQ(CountOf(full), 1);
}

TEST_F(GamePanelTest, AFullEnergyBeatsAgainWhenTheDisplayReturns) {
    SetEnergy(1);
    Display().HideAll();
    Run(0.3f);
    Display().Idle();
    Step(2);
    EXPECT_TRUE(Display().skillButton->GetObject().Get<engine::ClipPlayer>()->IsPlaying("full"));
}

TEST_F(GamePanelTest, OnlyWhoseTurnItIsMayPress) {
    SetEnergy(1);
    auto hold = Field().remainEvent.Take();
    Tap(*Display().skillButton->self);
    EXPECT_TRUE(Character::Instance()->IsEnergyFull());
    EXPECT_EQ(test::NewestToast(), "Use it before your next shot");
    hold.reset();
    Tap(*Display().skillButton->self);
    EXPECT_FALSE(Character::Instance()->IsEnergyFull());
    EXPECT_TRUE(Character::Instance()->IsEvolutionState());
}

TEST_F(GamePanelTest, APowerUpLooksReadyOnlyWhileItCanBePaid) {
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::SightingLine);
    Game().InitAllInstance();
    Until(StateName::Idle);
    auto& buttons = Display().propButtons;
    PropButton& line = **std::ranges::find(buttons, PropTypeNew::SightingLine, [](const auto& button) { return button->prop; });
    const int gems = ItemUtil::Count(ItemType::Diamond), price = PropsManager::PropCost(PropTypeNew::SightingLine);
    ItemUtil::Use(ItemType::Diamond, gems);
    ItemUtil::Get(ItemType::Diamond, price - 1);
    Display().Refresh();
    EXPECT_EQ(line.self->CurrentPage("state"), PropButton::TOO_DEAR);
    ItemUtil::Get(ItemType::Diamond, 1);
    Display().Refresh();
    EXPECT_EQ(line.self->CurrentPage("state"), static_cast<int>(PropState::coin));

    Lumora::UButton& star = *Display().coinPropButtons.front()->self;
    ItemUtil::Use(ItemType::Coin, ItemUtil::Count(ItemType::Coin));
    Display().Refresh();
    EXPECT_EQ(star.CurrentPage("state"), PropButton::TOO_DEAR);
    ItemUtil::Get(ItemType::Coin, 1000);
    Display().Refresh();
    EXPECT_EQ(star.CurrentPage("state"), static_cast<int>(PropState::coin));
}

TEST_F(GamePanelTest, ADoubleClickPaysForOneAid) {
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::SightingLine);
    ItemUtil::Get(ItemType::Diamond, 1000);
    Game().InitAllInstance();
    Until(StateName::Idle);
    Run(0.5f);
    auto& buttons = Display().propButtons;
    Lumora::UButton& line = *(*std::ranges::find(buttons, PropTypeNew::SightingLine, [](const auto& button) { return button->prop; }))->self;
    const int gems = ItemUtil::Count(ItemType::Diamond), price = PropsManager::PropCost(PropTypeNew::SightingLine);
    Tap(line);
    Tap(line);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), gems - price);
    Run(1);
    Tap(line);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), gems - 2 * price) << "now it is wanted";
}

TEST_F(GamePanelTest, WhoKeepsPressingWhereTheBallsWereRecalledBuysNothing) {
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::SightingLine);
    ItemUtil::Get(ItemType::Diamond, 1000);
    Game().InitAllInstance();
    Until(StateName::Idle);
    for (int col = 1; col <= 7; ++col) BattleTest::Put(BrickType::SimpleBrick, 7, col, 9999);
    auto& recall = *Display().recycleButton;
    auto& aid = *Display().propButtons.front()->self;
    const int gems = ItemUtil::Count(ItemType::Diamond);
    Shoot(40, 40);
    UntilTrue([&] { return IsShown(recall); }, 10);
    Tap(recall);
    for (bool wasTurn = false; !wasTurn;) {
        Run(0.4f);
        wasTurn = State() == StateName::Idle;
        Tap(aid);
    }
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), gems);
    SetEnergy(1);
    Tap(*Display().skillButton->self);
    EXPECT_TRUE(Character::Instance()->IsEvolutionState()) << "the button beside them works at once";
    Run(4);
    Tap(aid);
    EXPECT_LT(ItemUtil::Count(ItemType::Diamond), gems) << "now it is wanted";
}

TEST_F(GamePanelTest, APressThatBelongsToARecallEndsNoTutorial) {
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::SightingLine);
    Game().InitAllInstance();
    Until(StateName::Idle);
    for (int col = 1; col <= 7; ++col) BattleTest::Put(BrickType::SimpleBrick, 7, col, 9999);
    auto& aid = *Display().propButtons.front()->self;
    Shoot(40, 40);
    UntilTrue([&] { return IsShown(*Display().recycleButton); }, 10);
    ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::SightingLine);
    Tap(*Display().recycleButton);
    for (int press = 0; press < 40 && UnlockUtil::IsGuiding(ExternalSystem::SightingLine); ++press) {
        Run(0.3f);
        Tap(aid);
    }
    EXPECT_FALSE(UnlockUtil::IsGuiding(ExternalSystem::SightingLine));
    EXPECT_EQ(PropsManager::Instance()->UsesInBattle(), 1) << "the press that ended the tutorial counts";
}

TEST_F(GamePanelTest, HoldingOrHoveringAPowerUpExplainsItAndBuysNothing) {
    for (ExternalSystem slot : {ExternalSystem::SightingLine, ExternalSystem::LegendBuffs, ExternalSystem::ClearBricks})
        ArchiveUtil::UnlockSystemData().Unlock(slot);
    for (PropsType prop : {PropsType::Star, PropsType::FinalSkill}) ArchiveUtil::UnlockProp(prop);
    auto [type, index] = *SceneController::FindLevel("MainLine_1_8");
    SceneController::SelectLevel(type, index);
    Game().InitAllInstance();
    Until(StateName::Idle);
    Run(0.5f);
    auto explained = [this] {
        std::string texts;
        for (CommonBubble* bubble : Panels().canvas->GetObject().GetAllInChildren<CommonBubble>())
            texts += bubble->GetObject().FindChild("Title")->Get<Lumora::UText>()->Text();
        return texts;
    };
    const std::pair<const char*, const char*> POWER_UPS[] = {{"AimLine", "item_500101_text"},
                                                             {"Cards", "item_500102_text"},
                                                             {"Broom", "item_500103_text"},
                                                             {"Star", "item_500104_text"},
                                                             {"Portals", "prop_pipes_text"}};
    constexpr engine::Vector2 FIELD{540, 960};
    for (int money : {0, 1000}) {  // a power-up that is too expensive is grey, and explains itself, too
        for (ItemType purse : {ItemType::Coin, ItemType::Diamond}) {
            ItemUtil::Use(purse, ItemUtil::Count(purse));
            ItemUtil::Get(purse, money);
        }
        Display().Refresh();
        EXPECT_EQ(Widget<Lumora::UButton>("GamePanel/Shelf/Free/Star").Interactable(), money > 0);
        for (const auto& [name, key] : POWER_UPS) {
            SCOPED_TRACE(name);
            auto& button = Widget<Lumora::UButton>(std::string("GamePanel/Shelf/Free/") + name);
            ASSERT_TRUE(IsShown(button));
            Press(button);
            Run(0.6f);
            EXPECT_EQ(explained(), Language::GetTextByKey(key));
            Lift();
            Run(0.4f);
            EXPECT_EQ(explained(), "");

            engine::Input::FeedMouse(test::PlaceOnScreen(button));
            Run(0.6f);
            EXPECT_EQ(explained(), Language::GetTextByKey(key));
            button.SetActive(false);
            Run(0.4f);
            button.SetActive(true);
            Run(0.6f);
            EXPECT_EQ(explained(), "") << "it has appeared below a resting mouse, as after a recall of the balls";
            engine::Input::FeedMouse(FIELD);
            Run(0.4f);
            EXPECT_EQ(explained(), "");
        }
        EXPECT_EQ(PropsManager::Instance()->UsesInBattle(), 0);
        EXPECT_EQ(ItemUtil::Count(ItemType::Coin), money);
        EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), money);
    }
    engine::Input::FeedMouse(test::PlaceOnScreen(Widget("GamePanel/Shelf/Free/Star")));
    Run(0.6f);
    for (bool isDown : {true, false}) {
        engine::Input::FeedMouseButton(0, isDown);
        Step();
    }
    EXPECT_LT(ItemUtil::Count(ItemType::Coin), 1000) << "a click buys, also below the open explanation";
    engine::Input::FeedMouse(FIELD);
    Run(1);
    Touch(engine::TouchPhase::Began, FIELD);
    Step();
    Touch(engine::TouchPhase::Moved, test::PlaceOnScreen(Widget("GamePanel/Shelf/Free/Star")));
    Run(0.6f);
    EXPECT_EQ(explained(), "") << "the player aims";
}

TEST_F(GamePanelTest, ANewPowerUpForCoinsExplainsItselfOnce) {
    auto& star = Widget<Lumora::UButton>("GamePanel/Shelf/Free/Star");
    ArchiveUtil::UnlockProp(PropsType::Star);
    for (bool isIntroduced : {true, false}) {
        if (isIntroduced) PropsManager::Instance()->TryShowGuide(PropsType::Star);
        Display().Refresh();
        Run(1);
        EXPECT_EQ(star.Tooltip().IsOpen(), isIntroduced);
        Shoot(1);
        Run(0.5f);
        EXPECT_FALSE(star.Tooltip().IsOpen());
        Until(StateName::Idle);
    }
}

TEST_F(GamePanelTest, AStarCostsNoGemsBeforeItsTutorial) {
    constexpr const char *FOR_COINS = "GamePanel/Shelf/Free/Star", *FOR_GEMS = "GamePanel/Shelf/Free/Gift";
    ArchiveUtil::UnlockProp(PropsType::Star);
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::GetProp);
    ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::GetProp);
    ItemUtil::Get(ItemType::Diamond, 1000);
    const int gems = ItemUtil::Count(ItemType::Diamond);
    Game().InitAllInstance();
    Until(StateName::Idle);
    Run(0.5f);
    EXPECT_FALSE(IsShown(Widget(FOR_GEMS)));
    Tap(FOR_COINS);
    EXPECT_EQ(PropsManager::Instance()->UsesInBattle(), 1);

    for (int row = 7; row <= 9; ++row)
        for (int col = 1; col <= 7; ++col) BattleTest::Put(BrickType::SimpleBrick, row, col, 9);
    Display().Idle();
    UntilTrue([] { return !Lumora::GuideMgr::ActiveGuideID().empty(); }, 5);
    Run(1);
    EXPECT_FALSE(IsShown(Widget(FOR_COINS)));
    Tap(FOR_GEMS);
    EXPECT_EQ(PropsManager::Instance()->UsesInBattle(), 2);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), gems) << "the tutorial is free";
}

TEST_F(GamePanelTest, ASlowPressOnAPowerUpInItsTutorialCounts) {
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::SightingLine);
    ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::SightingLine);
    Game().InitAllInstance();
    UntilTrue([] { return !Lumora::GuideMgr::ActiveGuideID().empty(); }, 5);
    Run(1);
    Press(Widget("GamePanel/Shelf/Free/AimLine"));
    Run(1);
    Lift();
    EXPECT_EQ(PropsManager::Instance()->UsesInBattle(), 1);
}

TEST_F(GamePanelTest, TheChosenSkillIsTheOneThatComes) {
    for (CharacterSkill skill : {CharacterSkill::ElementIce, CharacterSkill::ElementWind}) ArchiveUtil::Skill().UnlockSkill(skill);
    ArchiveUtil::Skill().SelectSkill(CharacterSkill::ElementIce);
    SetEnergy(1);
    Tap(*Display().skillButton->self);
    UntilTrue([] { return Character::Instance()->Element() != ElementType::None; }, 5);
    EXPECT_EQ(Character::Instance()->Element(), ElementType::Ice);
}

TEST_F(GamePanelTest, AGuideCannotStopTheTurn) {
    constexpr ExternalSystem USE = ExternalSystem::CharacterSkillUse;
    auto isWaiting = [] { return !Lumora::GuideMgr::ActiveGuideID().empty(); };
    SetEnergy(1);
    ArchiveUtil::UnlockSystemData().StartGuide(USE);
    Display().Idle();
    UntilTrue(isWaiting, 2);
    EXPECT_EQ(Field().remainEvent.n(), 1);
    Display().Idle();  // as after the player has called the balls back
    Step(5);
    EXPECT_EQ(Field().remainEvent.n(), 1) << "one guide at a time";
    Run(1);
    Tap(*Display().skillButton->self);
    EXPECT_FALSE(UnlockUtil::IsGuiding(USE));
    EXPECT_TRUE(Character::Instance()->IsEvolutionState()) << "and the press counts";
    Step(2);
    EXPECT_EQ(Field().remainEvent.n(), 0);

    UntilTrue([&] { return Game().allSettlementComplete(); }, 10);
    Character::Instance()->QuickFull();
    Step();
    ArchiveUtil::UnlockSystemData().StartGuide(USE);
    Display().Idle();
    UntilTrue(isWaiting, 2);
    Lumora::GuideMgr::CloseActiveGuide();
    Step(2);
    EXPECT_EQ(Field().remainEvent.n(), 0) << "skipped";
}

TEST_F(GamePanelTest, WhoHasFoundTheSkillByHimselfIsNotShownIt) {
    SetEnergy(1);
    ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::CharacterSkillUse);
    Tap(*Display().skillButton->self);
    EXPECT_TRUE(Character::Instance()->IsEvolutionState());
    EXPECT_FALSE(UnlockUtil::IsGuiding(ExternalSystem::CharacterSkillUse));
}

TEST_F(GamePanelTest, AnIntroductionIsStillDueWhenTheBattleGoesOn) {
    for (int row = 7; row <= 9; ++row)
        // So many bricks that the power-up against full fields is introduced.
        for (int col = 1; col <= 7; ++col) BattleTest::Put(BrickType::SimpleBrick, row, col, 9);
    ASSERT_TRUE(engine::WriteSafely("gamedata", GameData::MakeText()));
    auto left = GameData::Load();
    ASSERT_TRUE(left);
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::ClearBricks);
    ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::ClearBricks);
    Game().InitAllInstance(&*left);
    UntilTrue([] { return !Lumora::GuideMgr::ActiveGuideID().empty(); }, 3);
    EXPECT_EQ(PropsManager::Instance()->GetRT(PropTypeNew::ClearBricks).CheckState(), PropState::free);
}

TEST_F(GamePanelTest, TheAutomaticPlayerIsShownNoGuide) {
    SetEnergy(1);
    ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::CharacterSkillUse);
    AutoTestGame::isAuto = true;
    Display().Idle();
    Step(5);
    EXPECT_TRUE(Lumora::GuideMgr::ActiveGuideID().empty()) << "it would never press the button";
}

TEST_F(GamePanelTest, ABuffHasOneIconThatTellsOfTheFirstPick) {
    Display().AddBuff({101, 0, 1});
    Lumora::UButton* icon = Display().iconGrid->GetIcon({101});
    Display().AddBuff({101, 2, 1});
    Step(2);
    EXPECT_EQ(Display().iconGrid->layoutParent->GetChildren().size(), 1u);
    Tap(*icon);
    Run(0.3f);
    auto bubbles = Panels().canvas->GetObject().GetAllInChildren<SkillTooltip>();
    ASSERT_EQ(bubbles.size(), 1u);
    EXPECT_EQ(bubbles[0]->name->Text(), Language::GetTextByKey("buff_101_name"));
    EXPECT_EQ(bubbles[0]->detail->Text(), BuffData(101, 0, 1).description().Detail());
    Tap(*bubbles[0]->button);
    Run(0.4f);
    EXPECT_TRUE(Panels().canvas->GetObject().GetAllInChildren<SkillTooltip>().empty()) << "a tap sends it away";
    Tap(*icon);
    EXPECT_EQ(Panels().canvas->GetObject().GetAllInChildren<SkillTooltip>().size(), 1u) << "and the next one brings it back";
    Panels().OpenUI(GUIConst::CHOOSE_SKILL_PANEL);
    Run(0.4f);
    EXPECT_TRUE(Panels().canvas->GetObject().GetAllInChildren<SkillTooltip>().empty()) << "a pick has the screen for itself";
    icon->Tooltip().Open();
    Display().HideAll();
    EXPECT_FALSE(icon->Tooltip().IsOpen()) << "nor does it stay alone when all else goes";
    PanelPort::Get().Tell(GUIConst::GAME_PANEL, PanelRequest::ClearBuffs);
    EXPECT_EQ(Display().iconGrid->GetIcon({101}), nullptr);
}

TEST_F(GamePanelTest, APressThatClosesABubbleAimsOnlyWhereTheFingerDrags) {
    Display().AddBuff({101, 0, 1});
    Step();
    auto finger = [this](engine::TouchPhase phase, engine::Vector2 place) {
        Touch(phase, engine::Camera::Main()->WorldToScreen(place).XY());
        Step(3, 0.1f);  // long frames, as when much happens
    };
    for (Lumora::UButton* button : {Display().iconGrid->GetIcon({101}), Display().propButtons.front()->self.Get()}) {
        SCOPED_TRACE(button->GetObject().Name());
        auto closeBubble = [&] {
            button->Tooltip().Open();
            Run(0.4f);
            finger(engine::TouchPhase::Began, {});
            EXPECT_FALSE(button->Tooltip().IsOpen());
            EXPECT_EQ(State(), StateName::Idle);
        };
        closeBubble();
        finger(engine::TouchPhase::Moved, {1, 0});
        EXPECT_EQ(State(), StateName::Aiming);
        finger(engine::TouchPhase::Moved, {0, -6.5f});
        finger(engine::TouchPhase::Ended, {0, -6.5f});

        closeBubble();
        finger(engine::TouchPhase::Ended, {});
        finger(engine::TouchPhase::Began, {});
        EXPECT_EQ(State(), StateName::Aiming) << "the next one";
        finger(engine::TouchPhase::Moved, {0, -6.5f});
        finger(engine::TouchPhase::Ended, {0, -6.5f});
    }
}

TEST_F(GamePanelTest, ManyBuffsStandAboveThePipesAndEachTellsOfItself) {
    constexpr float PIPE = 960 + 385;
    constexpr int BUFFS[] = {101, 102, 103, 104, 105, 201, 202, 203, 204, 205, 211, 212, 213, 221, 222, 223};
    for (int id : BUFFS) Display().AddBuff({id, 0, 1});
    Run(0.5f);
    for (int id : BUFFS) {
        Lumora::UWidget& picture = *Display().iconGrid->GetIcon({id})->Icon();
        EXPECT_GT(test::PlaceOnScreen(picture).y - picture.RectSize().y / 2, PIPE) << id;
        Tap(picture);
        Run(0.3f);
        auto bubbles = Panels().canvas->GetObject().GetAllInChildren<SkillTooltip>();
        ASSERT_FALSE(bubbles.empty()) << id;
        EXPECT_EQ(bubbles.back()->name->Text(), BuffData(id, 0, 1).description().Name()) << id;
    }
}

TEST_F(GamePanelTest, ACombo) {
    BrickInfo boss(BrickType::TreeBossBrick, 9, 2, 1000);
    boss.scale = {3, 3, 1};
    BattleTest::Put(boss);
    for (int row : {8, 9}) BattleTest::Put(BrickType::SimpleBrick, row, 6, 1000);
    Shoot(1);
    auto reach = [&](int combo) {
        Game().SetCurrentCombo(combo);
        Step();
        return engine::Sounds::TakePlayed();
    };
    const std::string& rises = DataManager::global().comboNumberConfigs[1].comboEffectLoop.Audio.path;
    auto heard = [&](const std::vector<std::string>& played) { return std::ranges::count(played, rises); };
    reach(20);
    auto& combo = *Panels().Get<ComboComponent>(GUIConst::COMBO_COMPONENT);
    EXPECT_EQ(combo.comboText->Text(), "20");
    EXPECT_GT(combo.root->AnchoredPosition().x, 0) << "not over the boss, which covers more cells";
    EXPECT_EQ(heard(reach(120)), 1) << "two levels at once are one change";
    EXPECT_EQ(combo.root->CurrentPage("comboLevel"), 1);
    EXPECT_EQ(heard(reach(199)), 0);
    EXPECT_EQ(heard(reach(200)), 1) << "a new hundred";
    Run(1.9f);
    EXPECT_TRUE(combo.IsActive());
    Run(0.2f);
    EXPECT_FALSE(combo.IsActive());

    Game().InitAllInstance();
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::COMBO_COMPONENT)) << "a new battle counts from the start";
}

TEST_F(GamePanelTest, ANewLanguageReachesARunningBattle) {
    Panels().OpenFlyHint(Language::EnergyNotFullHint, true, 5);
    Open<BasePanel>(GUIConst::PAUSE_PANEL);
    test::ExpectWordsFollowTheLanguage();
}
