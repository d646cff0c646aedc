#include "panels/UIManager.h"

#include <gtest/gtest.h>

#include "archive/ArchiveUtil.h"
#include "archive/PanelInfos.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/system/Files.h"
#include "panels/FlyHint.h"
#include "panels/GUIConst.h"
#include "panels/UIResLoader.h"
#include "support/panels/GameUiTest.h"
#include "ui/controls/UButton.h"

using namespace Vantorel;

namespace {

/// A panel with one button, which closes it.
class TestPanel final : public BasePanel {
public:
    void OnCreated() override {
        BasePanel::OnCreated();
        Bind(close, "Close");
        Note("created");
    }
    void Init(std::shared_ptr<BaseInfo> given) override {
        BasePanel::Init(std::move(given));
        Note("init");
        if (hidesInInit) HideSelf();
    }
    void OnFirstFrame() override {
        Note("first frame");
        close->onClick.AddListener(this, &BasePanel::OnCloseClick);
    }
    void BeforeClose() override { Note("closed"); }
    void OnRequest(PanelRequest request) override { Note(request == PanelRequest::Refresh ? "refresh" : "other"); }

    engine::Ref<Lumora::UButton> close;
    inline static bool hidesInInit = false;
    inline static std::string notes;

private:
    static void Note(const char* what) { notes += std::string(notes.empty() ? "" : ", ") + what; }
};

/// Gives the game a panel for a row of the panel table that has none.
class UIManagerTest : public test::HomeUiTest {
protected:
    static constexpr const char *A = GUIConst::GIFT_PACK_PANEL, *B = GUIConst::AGE_PANEL;

    UIManagerTest() {
        const PanelInfo& row = *GUIConst::Find(A);
        engine::SetFileText(engine::FileRoot::Content, "templates/" + row.TemplatePath() + ".json",
                            R"({ "template": "ui/card", "rect": { "size": [900, 1000] } })");
        if (!engine::FindComponentClass(row.component)) {
            auto* kind = new engine::ComponentClass(engine::ClassOf<TestPanel>());  // lives as long as the program
            kind->name = row.component;
            engine::RegisterComponentClass(*kind);
        }
        TestPanel::notes.clear();
        TestPanel::hidesInInit = false;
    }
    PanelPort& Port() { return PanelPort::Get(); }
};

TEST_F(UIManagerTest, AButtonClosesItsPanel) {
    auto info = std::make_shared<BaseInfo>();
    EXPECT_TRUE(Port().OpenUI(A, info));
    EXPECT_EQ(Panels().GetUIIns(A)->info, info);
    Step();
    EXPECT_TRUE(Port().IsActive(A));
    Port().Tell(A, PanelRequest::Refresh);
    Tap("GiftPackPanel/Close");
    EXPECT_FALSE(Port().HasUIIns(A));
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL);
    EXPECT_EQ(TestPanel::notes, "created, init, first frame, refresh, closed");
    Port().CloseUI(A);  // does nothing: the rules may close a panel that is gone
}

TEST_F(UIManagerTest, AnOpenPanelIsOnlyShownAgain) {
    BasePanel* panel = Panels().OpenUI(A);
    panel->HideSelf();
    EXPECT_FALSE(panel->IsActive());
    EXPECT_EQ(Panels().OpenUI(A), panel);
    EXPECT_TRUE(panel->IsActive());
    EXPECT_EQ(TestPanel::notes, "created");
    EXPECT_EQ(ArchiveUtil::Record().Query("EnterUI_GiftPackPanel").Query(RecTime::Global, RecVal::Sum), 2);
}

TEST_F(UIManagerTest, NoBubbleLiesOverAPanelThatOpensByItself) {
    Lumora::ButtonTooltip& bubble = Widget<Lumora::UButton>("MainPanel/MissionBtn").Tooltip();
    bubble.Open();
    Step();
    Panels().OpenUI(GUIConst::GAME_TISHI_PANEL);
    EXPECT_TRUE(bubble.IsOpen()) << "banners pass below";
    Panels().OpenUI(A);
    EXPECT_FALSE(bubble.IsOpen());
}

TEST_F(UIManagerTest, RulesHearWhenThereIsNothingToSee) {
    TestPanel::hidesInInit = true;
    EXPECT_FALSE(Port().OpenUI(A, nullptr));
    EXPECT_FALSE(Port().OpenUI("ProgressSlider", nullptr));
    EXPECT_FALSE(Port().HasPanel("ProgressSlider"));
    EXPECT_TRUE(Port().HasPanel(A));
    ExpectLog("UI(Nothing) not exist!");
    EXPECT_EQ(Panels().OpenUI("Nothing"), nullptr);
}

TEST_F(UIManagerTest, PanelsAreClosedFromTheTop) {
    Panels().OpenUI(A);
    Panels().OpenUI(B);
    ExpectLog("UI栈未按顺序弹出");
    Panels().CloseUI(A);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL);
    EXPECT_TRUE(Panels().HasUIIns(B));
    Panels().CloseUI(B);

    Panels().OpenUI(A);
    Panels().OpenUI(B);
    engine::Destroy(&Panels().GetUIIns(B)->GetObject());  // destroyed by something else than the manager
    Panels().ClearHigherPanel(B);
    Panels().ClearHigherPanel(A);
    EXPECT_EQ(Panels().GetCurrentPanel(), A);
    EXPECT_TRUE(Panels().HasUIIns(A));
}

// As when the reward of an advert arrives late.
TEST_F(UIManagerTest, PanelsCloseAndOpenBelowAReward) {
    Panels().OpenUI(A);
    Panels().OpenUI(GUIConst::REWARD_PANEL);
    Panels().CloseUI(A);
    Panels().OpenUI(B);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::REWARD_PANEL);
    Panels().CloseUI(GUIConst::REWARD_PANEL);
    EXPECT_EQ(Panels().GetCurrentPanel(), B);
}

TEST_F(UIManagerTest, ResourcesAreKnownByTheirLoadId) {
    UIResLoader loader;
    auto coin = loader.LoadAssetSync<engine::Sprite>("icon", "Assets/Resources/icons/coin.png");
    ASSERT_TRUE(coin);
    EXPECT_EQ(loader.LoadAssetSync<engine::Sprite>("icon", "icons/gem"), coin);
    // Null, because "icon" is a sprite; the call counts as a user all the same.
    EXPECT_FALSE(loader.LoadAssetSync<engine::Template>("icon", "ui/close"));
    EXPECT_EQ(loader.UserCount("icon"), 3);
    loader.CancelLoading("icon");
    loader.UnloadAsset("icon", "");
    loader.UnloadAsset("icon", "icons/coin");
    EXPECT_EQ(loader.UserCount("icon"), 1);
    loader.UnloadAsset("icon", "icons/coin");
    EXPECT_EQ(loader.LoadAssetSync<engine::Sprite>("icon", "icons/gem")->Path(), "icons/gem");
}

TEST_F(UIManagerTest, ToastsGoByThemselves) {
    size_t before = Lumora::UWidget::RootCanvas()->GetObject().Children().size();
    Panels().OpenFlyHint("100176", true, 2);
    Port().OpenFlyHint("Good night", false, 2);
    engine::Tweens::SetScale(0);
    engine::Time::SetScale(0);  // as in a paused battle
    Run(2.3f);
    EXPECT_EQ(Lumora::UWidget::RootCanvas()->GetObject().Children().size(), before + 2);
    Run(0.1f);
    EXPECT_EQ(Lumora::UWidget::RootCanvas()->GetObject().Children().size(), before);
}

TEST_F(UIManagerTest, ALongToastStaysUntilItIsReadOrCovered) {
    auto count = [this] { return Panels().canvas->GetObject().GetAllInChildren<FlyHint>().size(); };
    constexpr const char* LONG = "Find upgrade parts in the shop and in gifts";
    Panels().OpenFlyHint(LONG, false, 2);
    Run(3.3f);
    EXPECT_EQ(count(), 1u);
    Run(0.7f);
    EXPECT_EQ(count(), 0u);

    Panels().OpenFlyHint(LONG, false, 2);
    Run(0.3f);
    Panels().OpenFlyHint("Good night", false, 2);
    Run(2.4f);
    EXPECT_EQ(count(), 0u) << "the long one would appear again";
}

TEST_F(UIManagerTest, AToastGivesWayToWhatWasWon) {
    Panels().OpenFlyHint("Good night", false, 5);
    Run(0.5f);
    auto won = std::make_shared<RewardInfo>();
    won->rewards.resize(1);
    won->rewards[0].Add(ItemType::Coin, 10);
    ASSERT_TRUE(Port().OpenUI(GUIConst::REWARD_PANEL, won));
    Run(0.7f);
    EXPECT_TRUE(Panels().canvas->GetObject().GetAllInChildren<FlyHint>().empty());
}

TEST_F(UIManagerTest, IconsFlyToThePurse) {
    engine::Vector2 purse = Panels().GetEndPos(ItemType::Coin);
    EXPECT_GT(purse.y, 1770);
    const auto& icons = Panels().effectCanvas->GetObject().Children();
    Panels().SpawnIcons(ItemType::Coin, 1, {540, 960});
    EXPECT_EQ(icons.size(), 0u);
    Run(0.95f);
    EXPECT_TRUE(Widget("MainPanel/SafeArea/TopBar/Coins").GetObject().Get<engine::ClipPlayer>()->IsPlaying()) << "and yet the purse has it";
    Panels().SpawnIcons(ItemType::Coin, 10, {540, 960});
    EXPECT_EQ(icons.size(), 5u);
    Run(0.95f);
    EXPECT_EQ(icons.size(), 5u);
    engine::Vector2 place = Panels().UI2ScreenPosition(icons[0]->GetTransform().Position());
    EXPECT_NEAR(place.x, purse.x, 60);
    EXPECT_NEAR(place.y, purse.y, 200);
    Run(0.1f);
    EXPECT_EQ(icons.size(), 0u);
    engine::DestroyNow(&Panels().GetUIIns(GUIConst::MAIN_PANEL)->GetObject());  // with it goes the bar that shows the gems
    EXPECT_EQ(Panels().GetEndPos(ItemType::Diamond), engine::Vector2(810, 1824));
}

}  // namespace
