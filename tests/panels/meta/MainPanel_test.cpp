#include "panels/meta/MainPanel.h"

#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "archive/SerializeUtil.h"
#include "archive/UnlockArchive.h"
#include "core/Language.h"
#include "core/ProjectSetting.h"
#include "engine/scene/Scene.h"
#include "panels/FlyHint.h"
#include "panels/GUIConst.h"
#include "panels/GuideManager.h"
#include "panels/RedDotConst.h"
#include "panels/RedDotManager.h"
#include "panels/TabPanel.h"
#include "panels/TopBar.h"
#include "support/archive/Features.h"
#include "support/panels/GameUiTest.h"
#include "support/ui/OnlyScreens.h"
#include "ui/widgets/GuideMgr.h"
#include "ui/widgets/RedDotMgr.h"

using namespace Vantorel;

namespace {

class MainPanelTest : public test::HomeUiTest {
protected:
    test::OnlyScreens only{Panels()};

    /// Wins battles until the condition of `feature` has come true. From now on the game has these panels, too (`OnlyScreens`).
    void Win(ExternalSystem feature, std::initializer_list<const char*> screens) {
        only.screens.insert(screens.begin(), screens.end());
        test::WinUntil(feature);
    }
    MainPanel& Home() { return *Panels().Get<MainPanel>(GUIConst::MAIN_PANEL); }
    bool IsShown(const std::string& door) { return Widget("MainPanel/BtnLayoutRight/" + door).IsVisible(); }
    const ChipUnboxInfo* Reveal() {
        const BasePanel* panel = Panels().TryGetUIIns(GUIConst::CHIP_UNBOX_PANEL);
        return panel ? panel->Info<ChipUnboxInfo>() : nullptr;
    }
};

TEST_F(MainPanelTest, LeadsToTheFurthestLevel) {
    auto shown = [this](int major, int sub) {
        ArchiveUtil::SetMaxLevel(major, sub);
        return Widget<Lumora::UText>("MainPanel/followzoom/xulie/diannao/num").Text();
    };
    const auto& levels = SceneController::GetLevels(LevelType::MainLine);
    for (int i = 0; i < 3; ++i) {
        if (i > 0) EXPECT_EQ(shown(1, i + 1), levels[static_cast<size_t>(i)].displayName);
        ArchiveUtil::LevelVictory(levels[static_cast<size_t>(i)].name);
    }
    EXPECT_EQ(shown(2, 1), "2-1") << "though the chapter before it has grown since";
    for (const LevelNumber& level : levels) ArchiveUtil::LevelVictory(level.name);
    EXPECT_EQ(shown(2, 2), "2-2");
    EXPECT_EQ(shown(99, 1), levels[levels.size() - 2].displayName) << "of another plan. The closing has been seen, and pays nothing";
}

TEST_F(MainPanelTest, ARecordFromTheServerOpensWhatItHadOpened) {
    PlayerData theirs;
    theirs.MaxMajorLevel = 2;
    for (const LevelNumber& level : SceneController::GetLevels(LevelType::MainLine))
        if (level.majorLevel == 1) theirs.metaData.levelVictory.Set(level.name, 1);
    for (ExternalSystem system : {ExternalSystem::Shop, ExternalSystem::AfkGain}) theirs.metaData.unlockArchive.unlockedSystem.Add(system);
    EXPECT_FALSE(IsShown("BtnAfk"));
    ArchiveUtil::ReplaceLocalSaving(theirs);
    Step();
    EXPECT_TRUE(IsShown("BtnAfk"));
    EXPECT_EQ(Widget<Lumora::UText>("MainPanel/followzoom/xulie/diannao/num").Text(), "2-1");
    Tap("TabPanel/Tabs/layout/Shop");
    EXPECT_EQ(SceneController::Instance()->launchTab, TabType::Shop);
}

// If panels that open by themselves counted as progress, a device on which nobody has played would ask which of two player records counts.
TEST_F(MainPanelTest, WhatOpensByItselfIsNoProgress) {
    SaveUtil::SetBool(SaveConst::keyEverEnterGame, true);
    test::OpenFeatures();
    int opened = 0;
    auto start = [&] {  // when the game starts, it shows no badge yet
        for (const char* badge : {RedDotConst::Signin, RedDotConst::ActivitySignin}) Lumora::RedDotMgr::LuaSetRedDot(false, badge);
        RedDotManager::CheckRedDot();
        engine::LoadScene("MenuScene");
        for (Run(2); Panels().GetCurrentPanel() != GUIConst::MAIN_PANEL; Run(2), ++opened) Panels().CloseUI(Panels().GetCurrentPanel());
    };
    for (int day = 1; day <= 3; ++day) {  // on the first day each feature opens its panel for the first time
        SetTime(START + day * DAY);
        const SaveHistory before = ArchiveUtil::PlayerData().metaData.history;
        opened = 0;
        start();
        EXPECT_GT(opened, 0);
        EXPECT_TRUE(before.Holds(ArchiveUtil::PlayerData().metaData.history)) << "day " << day;
    }
}

TEST_F(MainPanelTest, WithoutLevelsItsButtonsSaySo) {
    SubLevel::RuntimeLoadConfig nothing;
    nothing.timestamp = INT64_MAX;
    ASSERT_TRUE(SerializeUtil::SaveZip(SceneController::LoadPath() + "/RuntimeLoadConfig", nothing));
    SceneController::ReloadLevels();
    Panels().CloseUI(GUIConst::MAIN_PANEL);
    Panels().OpenUI(GUIConst::MAIN_PANEL);
    Step();
    EXPECT_EQ(Widget<Lumora::UText>("MainPanel/followzoom/xulie/diannao/num").Text(), "");
    for (const char* button : {"MainPanel/MissionBtn", "MainPanel/MissionGameBtn"}) {
        auto shown = [] { return Lumora::UWidget::RootCanvas()->GetObject().Children().size(); };
        size_t before = shown();
        Tap(button);
        EXPECT_EQ(shown(), before + 1) << button;
        EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL);
    }
}

TEST_F(MainPanelTest, FeaturesOpenOnTheDayTheirScreenExists) {
    Win(ExternalSystem::AfkGain, {});
    Home().RefreshBtnActive();
    EXPECT_FALSE(UnlockUtil::IsUnlock(ExternalSystem::AfkGain));
    EXPECT_FALSE(IsShown("BtnAfk"));
    Tap("TabPanel/Tabs/layout/Shop");
    EXPECT_EQ(SceneController::Instance()->launchTab, TabType::Home);

    Win(ExternalSystem::AfkGain, {GUIConst::OFFLINE_PANEL, GUIConst::SHOP_PANEL, GUIConst::CHIP_UNBOX_PANEL});
    Panels().CloseUI(GUIConst::MAIN_PANEL);
    Panels().OpenUI(GUIConst::MAIN_PANEL);
    Step();
    EXPECT_TRUE(IsShown("BtnAfk"));
    EXPECT_EQ(Widget("MainPanel/BtnLayoutRight/BtnAfk").AnchoredPosition().XY(), Widget("MainPanel/BtnLayoutRight/BtnRookieTask").OriginAnchoredPos())
        << "no hole above it";
    ASSERT_TRUE(Reveal());
    EXPECT_EQ(Language::GetTextByKey(Reveal()->unlock->NameKey), "Night pay");
    Panels().CloseUI(GUIConst::CHIP_UNBOX_PANEL);
    Panels().CheckUnlocks();
    ASSERT_TRUE(Reveal());
    EXPECT_EQ(Language::GetTextByKey(Reveal()->unlock->NameKey), "Shop");
    EXPECT_TRUE(UnlockUtil::IsGuiding(ExternalSystem::Shop)) << "and its introduction begins";
    EXPECT_EQ(Reveal()->unlock->FlyTarget, Panels().Get<TabPanel>(GUIConst::TAB_PANEL)->GetScreenPos(ExternalSystem::Shop));
}

TEST_F(MainPanelTest, OfTwoNewFeaturesOneIsRevealed) {
    Win(ExternalSystem::DailySignIn, {GUIConst::SIGNIN_PANEL, GUIConst::CHIP_UNBOX_PANEL});
    Panels().CloseUI(GUIConst::MAIN_PANEL);
    Panels().OpenUI(GUIConst::MAIN_PANEL);
    Step();
    EXPECT_TRUE(UnlockUtil::IsUnlock(ExternalSystem::DailySignIn));
    EXPECT_TRUE(UnlockUtil::IsUnlock(ExternalSystem::SevenDaySignIn));
    ASSERT_TRUE(Reveal());
    EXPECT_EQ(Language::GetTextByKey(Reveal()->unlock->NameKey), "Calendar");
    Panels().CloseUI(GUIConst::CHIP_UNBOX_PANEL);
    Home().RefreshBtnActive();
    EXPECT_FALSE(Reveal());
}

TEST_F(MainPanelTest, PopUpsWaitForTheirTurn) {
    Win(ExternalSystem::DailySignIn, {GUIConst::SIGNIN_PANEL, GUIConst::ROOKIE_TASK_PANEL});
    ArchiveUtil::SetBActivityData("OpenSevenDaySignin", true);  // that calendar opens by itself only from its second day on
    Panels().OpenFlyHint("Good night", false, 2);
    Home().RefreshBtnActive();
    Home().StartRefresh();  // may be called any number of times
    Run(1.9f);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL);
    Run(1.5f);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::SIGNIN_PANEL);
    EXPECT_EQ(Panels().GetUIIns(GUIConst::SIGNIN_PANEL)->Info<SigninInfo>()->mode, SigninMode::ActivitySignin);
    Run(2);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::ROOKIE_TASK_PANEL));
    Tap("SigninPanel/CommonCloseBtn");
    for (int frame = 0; frame < 70 && Panels().GetCurrentPanel() != GUIConst::ROOKIE_TASK_PANEL; ++frame) Step();
    EXPECT_EQ(Widget<Lumora::UText>("RookieTaskPanel/baoxiang/PointTxt").Text(), "0") << "filled when it is first drawn";
    Tap("RookieTaskPanel/CommonCloseBtn");
    Run(3);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL) << "each opens once by itself";

    ArchiveUtil::SetBActivityData("OpenActivitySignin", true);
    Tap("MainPanel/BtnLayoutRight/BtnActivitySignin");
    Run(1);
    Tap("SigninPanel/CommonCloseBtn");
    Run(3);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL) << "the player was faster";
}

TEST_F(MainPanelTest, ANewFeatureOpensItsPanelAfterItsAnnouncement) {
    test::OpenFeatures(ExternalSystem::DailyTask);
    for (const UnlockUtil::Activity& activity : UnlockUtil::AllActivitys()) ArchiveUtil::CheckFirstUnlockActivity(activity.name);
    test::WinUntil(ExternalSystem::DailyTask);
    auto comeHome = [this] {
        engine::LoadScene("MenuScene");
        Run(3);
        return Panels().GetCurrentPanel();
    };
    EXPECT_EQ(comeHome(), GUIConst::CHIP_UNBOX_PANEL);
    Tap("ChipUnboxPanel/CloseButton");
    Run(4);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::DAILY_TASK_PANEL);
    EXPECT_EQ(comeHome(), GUIConst::MAIN_PANEL);
}

TEST_F(MainPanelTest, WhoLeavesForABattleMeetsTheNextFeatureAfterIt) {
    test::WinUntil(ExternalSystem::Role);  // also opens the seven gifts, which are announced first
    engine::LoadScene("MenuScene");
    Run(1);
    ASSERT_TRUE(Reveal());
    Tap("ChipUnboxPanel/CloseButton");
    Run(0.8f);
    SceneController::LoadSceneForName("MenuScene", 0.5f);
    Run(0.4f);
    EXPECT_FALSE(Reveal()) << "the icon has arrived, but the screen is nearly white";
    EXPECT_FALSE(UnlockUtil::IsUnlock(ExternalSystem::Role));
    Run(1);
    EXPECT_TRUE(Reveal());
    EXPECT_TRUE(UnlockUtil::IsUnlock(ExternalSystem::Role));
}

TEST_F(MainPanelTest, WhoComesHomeLateMeetsThreeNewFeaturesAtATime) {
    test::WinUntil(ExternalSystem::EndlessMode);
    auto announcedInAVisit = [this] {
        engine::LoadScene("MenuScene");
        int count = 0;
        for (int i = 0; i < 20; ++i) {
            for (const auto& activity : UnlockUtil::AllActivitys())
                ArchiveUtil::CheckFirstUnlockActivity(activity.name);  // else their panels would open by themselves
            Run(1);
            if (Panels().HasUIIns(GUIConst::CHIP_UNBOX_PANEL)) {
                ++count;
                Tap("ChipUnboxPanel/CloseButton");
            } else {
                GuideManager::Instance()->FinishCurrentGuide();
                Home().RefreshBtnActive();
            }
        }
        return count;
    };
    EXPECT_EQ(announcedInAVisit(), 3);
    EventRecord::OnEggOpen(Rarity::Normal, 1);
    Home().RefreshBtnActive();
    EXPECT_TRUE(Reveal()) << "the chip from the first chest can be put on at once";
    Tap("ChipUnboxPanel/CloseButton");
    Run(4);
    GuideManager::Instance()->FinishCurrentGuide();
    for (const char* locked : {"TabPanel/Tabs/layout/Event", "SkinTabPanel/SourceLayout/Widget/grayBg/Tab3"}) {
        Tap("TabPanel/Tabs/layout/Skin");
        Run(1);
        Tap(locked);
        EXPECT_TRUE(Reveal()) << "who asks for one of the others needn't wait";
        Tap("ChipUnboxPanel/CloseButton");
        Run(0.3f);
        Tap(locked);
        EXPECT_TRUE(Panels().canvas->GetObject().GetAllInChildren<FlyHint>().empty()) << "it isn't called locked while its icon flies there";
        Run(4);
    }
    EXPECT_EQ(Lumora::GuideMgr::ActiveGuideID(), "CircuitNode") << "the board's tutorial begins";
    SceneController::Instance()->launchTab = TabType::Home;
    EXPECT_EQ(announcedInAVisit(), 3);
}

TEST_F(MainPanelTest, APanelThatThePlayerHasOpenedDoesNotOpenByItself) {
    test::OpenFeatures();
    for (const char* other : {"ActivitySignin", "RookieTask"}) ArchiveUtil::CheckFirstUnlockActivity(other);
    Home().RefreshBtnActive();
    Tap("MainPanel/BtnLayoutRight/BtnDailyTask");
    Run(1);
    Tap("DailyTaskPanel/CommonCloseBtn");
    Home().StartRefresh();
    Run(3);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL);
}

TEST_F(MainPanelTest, WhoGoesOnWithABattleIsShownTheCalendarAfterIt) {
    Win(ExternalSystem::DailySignIn, {GUIConst::SIGNIN_PANEL});
    test::OpenFeatures();
    for (const UnlockUtil::Activity& activity : UnlockUtil::AllActivitys()) ArchiveUtil::CheckFirstUnlockActivity(activity.name);
    ArchiveUtil::SetBActivityData("OpenActivitySignin", true);
    Home().StartRefresh();
    SceneController::LoadSceneForName("MenuScene", 2);
    Run(1.5f);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL) << "nobody could read it";
    Run(5);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::SIGNIN_PANEL);
}

TEST_F(MainPanelTest, WhatIsLockedDoesNotOpenByItself) {
    only.screens = {GUIConst::SIGNIN_PANEL};
    ArchiveUtil::SetBActivityData("OpenSevenDaySignin", true);
    Home().StartRefresh();
    Run(2.5f);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL);
}

TEST_F(MainPanelTest, TabsChangeThePanelAboveTheBar) {
    auto isPlusShown = [this] { return Widget("MainPanel/SafeArea/TopBar/Coins/Plus").IsVisible(); };
    Panels().CheckAllButton();
    EXPECT_FALSE(isPlusShown()) << "it leads to the shop";
    Win(ExternalSystem::Shop, {GUIConst::SHOP_PANEL});
    auto& tabs = *Panels().Get<TabPanel>(GUIConst::TAB_PANEL);
    tabs.CheckUnlockAndGuide();
    Panels().CheckAllButton();
    EXPECT_TRUE(isPlusShown());
    Tap("TabPanel/Tabs/layout/Shop");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::MAIN_PANEL));
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::SHOP_PANEL);
    EXPECT_EQ(SceneController::Instance()->launchTab, TabType::Shop) << "where a battle leads back to";
    Panels().OpenUI(GUIConst::SETUP_PANEL);
    PanelPort::Get().Tell(GUIConst::TAB_PANEL, PanelRequest::SwitchToHome);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL) << "another record has come";
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::SHOP_PANEL));
}

TEST_F(MainPanelTest, TheTopBarCountsWhatThePlayerHas) {
    auto text = [this](const char* part) { return Widget<Lumora::UText>(std::string("MainPanel/SafeArea/TopBar/") + part).Text(); };
    auto isTimeShown = [this] { return Widget("MainPanel/SafeArea/TopBar/Stamina/Time").IsVisible(); };
    EXPECT_FALSE(isTimeShown());
    ArchiveUtil::AddItem(ItemType::Diamond, 12345 - ItemUtil::Count(ItemType::Diamond));
    ArchiveUtil::SetCoinNumber(7);
    ItemUtil::Use(ItemType::Vitality, 5);
    SetTime(START + 100);
    Step();
    EXPECT_EQ(text("Gems/Count"), "12.3K");
    EXPECT_EQ(text("Coins/Count"), "7");
    EXPECT_EQ(text("Stamina/Count"), "25/30");
    EXPECT_TRUE(isTimeShown());
    EXPECT_EQ(text("Stamina/Time"), "03:20");

    ProjectSetting::Get().defaultUnlockAll = true;
    Tap("MainPanel/SafeArea/TopBar/Stamina/Plus");
    ProjectSetting::Get().defaultUnlockAll = false;
    EXPECT_EQ(text("Stamina/Count"), "35/30") << "a gift for developers";
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL);
    only.screens.insert(GUIConst::VITALITY_PANEL);
    Tap("MainPanel/SafeArea/TopBar/Stamina/Plus");
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::VITALITY_PANEL);
}

}  // namespace
