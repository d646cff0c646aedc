#include "panels/meta/ChoosePanel.h"

#include "archive/PanelInfos.h"
#include "archive/SerializeUtil.h"
#include "core/PlatformPort.h"
#include "panels/GUIConst.h"
#include "panels/meta/PlayPanel.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class ChoosePanelTest : public test::HomeUiTest, public PlatformPort {
protected:
    ChoosePanelTest() { PlatformPort::Install(this); }
    ~ChoosePanelTest() override { PlatformPort::Install(nullptr); }
    bool HasLogin() override { return isLoggedIn; }
    void Login() override { hasAsked = true; }

    /// Opens the map as after a victory in the first level. `furthestSub` is the last level that the player has reached.
    ChoosePanel& WinFirstLevel(int furthestSub) {
        ArchiveUtil::SetMaxLevel(1, furthestSub);
        for (int sub = 1; sub < furthestSub; ++sub) ArchiveUtil::LevelVictory(LevelNumber::GetFullName(1, sub, LevelType::MainLine));
        SceneController::SelectLevel(LevelType::MainLine, 0);
        SceneController::NextLevel();
        return Open<ChoosePanel>(GUIConst::CHOOSE_PANEL, std::make_shared<ChoosePanelInfo>(true));
    }
    const std::vector<engine::Object*>& On(const char* root) {
        return Widget(std::string("ChoosePanel/map/ScrollLevels/View/Content/") + root).GetObject().Children();
    }
    Lumora::UButton& Level(size_t index) { return *On("ButtonRoot")[index]->Get<Lumora::UButton>(); }
    int OpenedLevel() {
        auto* popup = Panels().Get<PlayPanel>(GUIConst::PLAY_PANEL);
        return popup ? popup->Info<PlayInfo>()->index : -1;
    }
    static engine::Vector2 PlaceOf(const Lumora::UWidget& widget) { return widget.GetRectTransform()->AnchoredPosition().XY(); }

    bool isLoggedIn = true, hasAsked = false;
};

TEST_F(ChoosePanelTest, OneLevelHasNoWay) {
    SubLevel::RuntimeLoadConfig levels;
    levels.mainLine = {LevelNumber(1, 1, LevelType::MainLine)};
    ASSERT_TRUE(SerializeUtil::SaveZip("ConfigDatas/RuntimeLoad/One/RuntimeLoadConfig", levels));
    SceneController::TryPlan("ConfigDatas/RuntimeLoad/One");
    Open<ChoosePanel>(GUIConst::CHOOSE_PANEL);
    EXPECT_EQ(Widget("ChoosePanel/map/ScrollLevels/View/Content").RectSize().y, 800);
    EXPECT_EQ(On("ButtonRoot").size(), 1u);
    EXPECT_EQ(On("LujingRoot").size(), 0u);
    EXPECT_EQ(PlaceOf(Level(0)), engine::Vector2(-125, 300));
}

TEST_F(ChoosePanelTest, OpensWhatWasReached) {
    ArchiveUtil::SetMaxLevel(1, 2);
    Open<ChoosePanel>(GUIConst::CHOOSE_PANEL);
    Tap(Level(2));
    EXPECT_EQ(OpenedLevel(), -1);
    Tap(Level(1));
    EXPECT_EQ(OpenedLevel(), 1);
    Run(0.5f);
    Tap("PlayPanel/tankuangcommon/tongyong/CloseBtn");
    Tap("ChoosePanel/CommonBackBtn");
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL);
}

TEST_F(ChoosePanelTest, TovikWalksToANewLevel) {
    WinFirstLevel(2);
    auto& character = Widget("ChoosePanel/map/ScrollLevels/View/Content/CharacterRoot");
    EXPECT_EQ(PlaceOf(character), engine::Vector2(-125, 300));
    Tap(Level(0));
    Run(1.5f);
    EXPECT_EQ(OpenedLevel(), -1);
    EXPECT_EQ(PlaceOf(character), engine::Vector2(125, 600));
    Run(0.2f);
    EXPECT_EQ(OpenedLevel(), 1);
    EXPECT_FALSE(Widget("ChoosePanel/CommonBackBtn").IsVisible());
    Panels().GetUIIns(GUIConst::PLAY_PANEL)->Close();
    EXPECT_TRUE(Widget("ChoosePanel/CommonBackBtn").IsVisible());
}

TEST_F(ChoosePanelTest, AnOldLevelOpensAtOnce) {
    WinFirstLevel(3);
    EXPECT_EQ(OpenedLevel(), 1);
}

TEST_F(ChoosePanelTest, NobodyIsCaughtOnTheMap) {
    isLoggedIn = false;
    WinFirstLevel(2);
    Run(2);
    EXPECT_TRUE(hasAsked);
    EXPECT_EQ(OpenedLevel(), -1);
    isLoggedIn = true;
    Tap(Level(0));
    EXPECT_EQ(OpenedLevel(), 0);
    Panels().CloseUI(GUIConst::PLAY_PANEL);

    float before = Level(0).Position().y;
    Press(Widget("ChoosePanel/map/ScrollLevels"));
    for (float y : {-100.0f, -400.0f}) Move(Widget("ChoosePanel/map/ScrollLevels"), {0, y});
    Lift();
    EXPECT_LT(Level(0).Position().y, before);
    Tap("ChoosePanel/CommonBackBtn");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHOOSE_PANEL));
}

}  // namespace
