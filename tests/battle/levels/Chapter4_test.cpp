// The closing chapter: each shot destroys all bricks of the field. After the last layer the menu opens.

#include "archive/ArchiveUtil.h"
#include "archive/GameLanguage.h"
#include "archive/SceneController.h"
#include "battle/combat/CameraManager.h"
#include "battle/levels/Level4.h"
#include "core/EventConst.h"
#include "core/Language.h"
#include "core/PanelPort.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/text/TextRenderer.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

namespace {

/// Pretends to open every panel.
struct Screens : PanelPort {
    Screens() { Install(this); }
    ~Screens() override { Install(nullptr); }
    bool OpenUI(std::string_view, std::shared_ptr<BaseInfo>) override { return true; }
};

class Chapter4 : public test::BattleTest {
protected:
    Chapter4() {
        engine::MakeObject("SceneController").Add<SceneController>();
        LevelManager::Instance()->SwitchTemplate(3, 0);
        LevelManager::Instance()->curLayerCount = 0;
        Step(2);
        Field().BrickNextLine();
        Run(2);
    }
    Level4& Level() { return *LevelManager::Instance()->GetLevel<Level4>(); }
};

}  // namespace

TEST_F(Chapter4, OneHitRunsThroughTheFieldAndEachBrickDiesOnce) {
    ASSERT_EQ(Field().Bricks().size(), 49u);
    int deaths = 0;
    EventCenter::AddEventListener(DESTROY_BRICK, engine::Callback<BaseBrick*>([&deaths](BaseBrick*) { ++deaths; }));
    Shoot(20, 10);
    UntilTrue([this] { return Field().Bricks().empty(); }, 6);
    EXPECT_EQ(deaths, 49);
    Until(StateName::Idle, 10);
    EXPECT_EQ(Field().Bricks().size(), 49u) << "the next layer";
    EXPECT_EQ(LevelManager::Instance()->curLayerCount, 2);
}

TEST_F(Chapter4, TheViewOpensLikeAnOldScreenUnlessThePlayerComesFromTheMenu) {
    using enum PostProcessEnum;
    const MainCameraRender& passes = CameraManager::Instance()->Passes();
    EXPECT_FALSE(passes.Has(ThreeLevelEnd)) << "the screen is on by now";
    LevelManager::Instance()->SwitchTemplate(3, 0);
    EXPECT_TRUE(passes.Has(ThreeLevelEnd)) << "the dark screen covers the field from its first frame on";
    CameraManager::Instance()->OpenView();
    EXPECT_FALSE(passes.Has(ThreeLevelEnd));
}

TEST_F(Chapter4, NothingHurtsThere) {
    int health = Character::Instance()->PlayerHealth();
    for (int row = 0; row < 5; ++row) {
        Field().BrickNextLine();
        Run(1);
    }
    EXPECT_EQ(Field().GetNearestDistance(), 0);
    EXPECT_EQ(Character::Instance()->PlayerHealth(), health);
}

TEST_F(Chapter4, NoPowerIsOfferedThere) {
    Run_().initSkill = 1;  // as with the chip "Early bird"
    Layout().OnEnterLevel();
    Run(1);
    EXPECT_EQ(Game().ChooseSkillCount(), 0);
}

TEST_F(Chapter4, ABoardAppearsWithTheShot) {
    engine::SpriteRenderer& board = *Level().nameList[0]->Get<engine::SpriteRenderer>();
    EXPECT_TRUE(board.GetObject().IsActive());
    EXPECT_EQ(board.color.a, 0);
    EventCenter::EventTrigger(START_SHOOT);
    Run(0.15f);
    EXPECT_EQ(board.color.a, 0);
    Run(1);
    EXPECT_NEAR(board.color.a, 0.5f, 0.1f);
}

TEST_F(Chapter4, TheTextsFitOnTheirBoardsInEachLanguage) {
    constexpr float FRAME = 5.1f;  // width inside the frame that is drawn on the boards
    for (const std::string& language : Language::Texts().Locales()) {
        ASSERT_TRUE(GameLanguage::Speak(language));
        for (auto& board : Level().nameList) {
            board->SetActive(true);
            auto* text = board->GetInChildren<engine::TextRenderer>();
            EXPECT_LT(text->TextSize().x, FRAME) << text->Text();
        }
    }
}

TEST_F(Chapter4, ARestartBeforeTheFilmBeginsANewBattle) {
    Level().nextLayer(Level4::LAYERS);
    Game().InitAllInstance();
    Until(StateName::Idle, 10);
}

TEST_F(Chapter4, BehindTheLastLayerTheMenuComesAndNothingIsLeftToGoOnWith) {
    engine::SetFileText(engine::FileRoot::Content, "scenes/MenuScene.json", R"({ "objects": [ { "name": "Menu" } ] })");
    ArchiveUtil::SaveGameData();
    const std::string& closing = SceneController::CurrentLevel().name;
    int seen = ArchiveUtil::LevelVictoryCount(closing);
    for (int layer = 2; layer <= 7; ++layer) {
        Shoot(20, 10);
        UntilTrue([&] { return LevelManager::Instance()->curLayerCount == layer; }, 20);
        if (layer < 7) Until(StateName::Idle, 20);
    }
    Run(3);
    EXPECT_TRUE(Field().Bricks().empty());
    EXPECT_NE(State(), StateName::Idle) << "nobody aims any more";
    EXPECT_FALSE(ArchiveUtil::LoadGameData());
    EXPECT_FALSE(Game().isVictory());
    EXPECT_EQ(ArchiveUtil::LevelVictoryCount(closing), seen + 1) << "the menu leads on";
    Screens screens;
    Game().OnAppPaused(true);
    EXPECT_FALSE(Game().isPaused()) << "nothing would end the pause";
    UntilTrue([] { return engine::FindObject("Menu") != nullptr; }, 16);
}
