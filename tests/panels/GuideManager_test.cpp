#include "panels/GuideManager.h"

#include <gmock/gmock.h>

#include "archive/PanelInfos.h"
#include "archive/UnlockArchive.h"
#include "core/PlatformPort.h"
#include "engine/scene/Assets.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/TabPanel.h"
#include "support/archive/Features.h"
#include "support/panels/GameUiTest.h"
#include "support/ui/OnlyScreens.h"
#include "ui/widgets/GuideMgr.h"

using namespace Vantorel;
using Lumora::GuideMgr;
using testing::ElementsAre;

namespace {

class GuideManagerTest : public test::HomeUiTest, public PlatformPort {
protected:
    GuideManagerTest() {
        PlatformPort::Install(this);
        ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::Shop);
        ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::Shop);
    }
    ~GuideManagerTest() override { PlatformPort::Install(nullptr); }
    void Track(std::string_view event) override { events.emplace_back(event); }

    GuideManager& Guides() { return *GuideManager::Instance(); }
    Lumora::UButton& MakeButton(float y) {
        engine::Object& object = engine::Copy(*engine::Load<engine::Template>("ui/button"), &Panels().GetUIIns(GUIConst::TAB_PANEL)->GetObject());
        dynamic_cast<engine::RectTransform&>(object.GetTransform()).SetAnchoredPosition({0, y});
        return *object.Get<Lumora::UButton>();
    }
    bool IsShopIntroduced() { return !UnlockUtil::IsGuiding(ExternalSystem::Shop) && GuideManager::GuideKeyDone(GuideConst::CHEST); }

    std::vector<std::string> events;
    Lumora::UButton &tab = MakeButton(-200), &chest = MakeButton(300);
    static constexpr float WAIT = 0.4f, SHRINK = 0.6f;
};

TEST_F(GuideManagerTest, EndsWithItsLastButton) {
    int taps = 0;
    auto count = [&](Lumora::UContent*, Lumora::FPointerEventData&) { ++taps; };
    tab.onClick.AddListener(count);
    tab.SetInteractable(false);

    Guides().DoGuide(GuideConst::CHEST, 0, &tab, WAIT);
    Tap(chest);
    EXPECT_TRUE(GuideManager::IsAnyGuiding());
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::MASK_PANEL));
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "");
    Run(WAIT + SHRINK);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "ShopTab");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::MASK_PANEL));
    Tap(chest);  // the guide darkens the chest, which therefore takes no touch
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "ShopTab");
    Tap(tab);
    EXPECT_EQ(taps, 1);
    EXPECT_FALSE(GuideManager::IsAnyGuiding());
    EXPECT_TRUE(GuideManager::GuideKeyRunning(GuideConst::CHEST));

    Guides().DoGuide(GuideConst::CHEST, 1, &chest, WAIT);
    chest.onClick.AddListener([&](Lumora::UContent*, Lumora::FPointerEventData&) { chest.DestroySafely(); });
    Run(WAIT + SHRINK);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "RareEgg");
    EXPECT_FALSE(IsShopIntroduced());
    Tap(chest);
    EXPECT_TRUE(IsShopIntroduced());
    EXPECT_FALSE(GuideManager::IsAnyGuiding());
    EXPECT_THAT(events, ElementsAre("guide_start_Chest", "guide_end_Chest"));
    Run(4);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::SKIP_GUIDE_PANEL));
}

// A click may open the screen with the next button. That screen asks for its own step before the guide hears of the click.
TEST_F(GuideManagerTest, TheNextStepMayComeWithTheClick) {
    tab.onClick.AddListener([&](Lumora::UContent*, Lumora::FPointerEventData&) { Guides().DoGuide(GuideConst::CHEST, 1, &chest, WAIT); });
    Guides().DoGuide(GuideConst::CHEST, 0, &tab, WAIT);
    Run(WAIT + SHRINK);
    Tap(tab);
    EXPECT_FALSE(IsShopIntroduced());
    Run(WAIT + SHRINK);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "RareEgg");
    Tap(chest);
    EXPECT_TRUE(IsShopIntroduced());
}

TEST_F(GuideManagerTest, AskingAgainChangesNothing) {
    Guides().DoGuide(GuideConst::CHEST, 0, &tab, WAIT);
    Run(WAIT / 2);
    Guides().DoGuide(GuideConst::CHEST, 0, &tab, WAIT);
    Run(WAIT / 2 + 0.05f);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "ShopTab");
    Guides().DoGuide(GuideConst::CHEST, 1, &chest, WAIT);
    Guides().DoGuide(GuideConst::CHEST, 0, &tab, WAIT);
    Guides().DoGuide(GuideConst::BONUS, 0, &tab, WAIT);  // does nothing: there is only one tutorial at a time
    Run(WAIT + SHRINK);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "RareEgg");
    Guides().DoGuide(GuideConst::CHEST, 0, &tab, WAIT);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "RareEgg");

    // The panel with the button closes before the player can press the button. The tutorial begins again.
    chest.DestroySafely();
    Step();
    EXPECT_FALSE(GuideManager::IsAnyGuiding());
    Guides().DoGuide(GuideConst::CHEST, 0, &tab, WAIT);
    Run(WAIT + SHRINK);
    Tap(tab);
    EXPECT_FALSE(IsShopIntroduced());
}

TEST_F(GuideManagerTest, WhoWaitsMaySkip) {
    Guides().DoGuide(GuideConst::CHEST, 0, &tab, WAIT);
    Run(WAIT + 2.9f);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::SKIP_GUIDE_PANEL));
    Run(0.2f);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL);  // the skip panel does not count as the top panel
    Tap("SkipGuidePanel/SkipButton");
    EXPECT_TRUE(IsShopIntroduced());
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::SKIP_GUIDE_PANEL));
    EXPECT_FALSE(GuideManager::IsAnyGuiding());
    Tap(tab);
    Guides().FinishCurrentGuide();
    EXPECT_THAT(events, ElementsAre("guide_start_Chest", "guide_end_Chest"));
}

TEST_F(GuideManagerTest, FeaturesWithoutStepsAreJustSeen) {
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::Skin);
    ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::Skin);
    Guides().DoGuide(GuideConst::SKIN, 0, &tab, WAIT);
    EXPECT_FALSE(GuideManager::GuideKeyRunning(GuideConst::SKIN));
    EXPECT_TRUE(GuideManager::GuideKeyDone(GuideConst::SKIN));
    EXPECT_FALSE(UnlockUtil::IsGuiding(ExternalSystem::Skin));
}

TEST_F(GuideManagerTest, NothingToPointAtCanBeSkipped) {
    Guides().DoGuide(GuideConst::CHIP, 1, nullptr, WAIT);
    Run(WAIT + 3.1f);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "");
    Tap("SkipGuidePanel/SkipButton");
    EXPECT_TRUE(GuideManager::GuideKeyDone(GuideConst::CHIP));
}

TEST_F(GuideManagerTest, TheTabBarBeginsWhatIsDue) {
    auto& tabs = *Panels().Get<TabPanel>(GUIConst::TAB_PANEL);
    for (int times = 0; times < 3; ++times) {  // as after several rewards: each of them makes the tab bar check this again
        tabs.CheckUnlockAndGuide();
        Run(WAIT + SHRINK);
        EXPECT_EQ(GuideMgr::ActiveGuideID(), "ShopTab");
    }
    Tap("TabPanel/Tabs/layout/Shop");
    EXPECT_FALSE(IsShopIntroduced());
    Guides().DoGuide(GuideConst::CHEST, 1, &chest, 0);
    tabs.CheckUnlockAndGuide();
    Run(SHRINK);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "RareEgg");
}

TEST_F(GuideManagerTest, TheNextOneWaitsForTheRewards) {
    test::OnlyScreens only{Panels()};
    only.screens = {GUIConst::SHOP_PANEL, GUIConst::FUBEN_PANEL, GUIConst::CHIP_UNBOX_PANEL};
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::BonusMode);
    ArchiveUtil::UnlockSystemData().StartGuide(ExternalSystem::BonusMode);
    Panels().CheckUnlocks();
    Run(WAIT + SHRINK);
    Tap("TabPanel/Tabs/layout/Shop");
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::SHOP_PANEL));

    Run(WAIT + SHRINK);
    Tap("ShopPanel/Mall/ScrollRect/View/Content/kaibaoxiang/RareEgg/Buy");
    EXPECT_TRUE(IsShopIntroduced());
    Run(2);
    EXPECT_FALSE(GuideManager::IsAnyGuiding());
    Tap("ChipUnboxPanel/CloseButton");
    Run(WAIT + SHRINK);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "FubenTab");
}

TEST_F(GuideManagerTest, LeadsOnFromATabThatIsOpenAlready) {
    auto& features = ArchiveUtil::UnlockSystemData();
    features.EndGuide(ExternalSystem::Shop);
    for (auto feature : {ExternalSystem::Role, ExternalSystem::Chip, ExternalSystem::Board, ExternalSystem::Mode, ExternalSystem::ChallengeMode})
        features.Unlock(feature);
    auto& tabs = *Panels().Get<TabPanel>(GUIConst::TAB_PANEL);
    auto begin = [&](const char* panel, ExternalSystem feature) {
        GuideManager::GoToPanel(panel);
        Run(1);
        features.StartGuide(feature);
        tabs.CheckUnlockAndGuide();
        Run(WAIT + SHRINK);
    };
    begin(GUIConst::CHIP_PANEL, ExternalSystem::Board);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "CircuitNode");
    Guides().FinishCurrentGuide();

    begin(GUIConst::FUBEN_PANEL, ExternalSystem::ChallengeMode);
    Run(1);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "Challenge");
}

// A tutorial may end while a panel covers the tabs. A finger that points at a tab would then seem to point at one of the panel's buttons.
TEST_F(GuideManagerTest, TheNextOneWaitsUntilItsTabCanBeSeen) {
    auto& features = ArchiveUtil::UnlockSystemData();
    features.EndGuide(ExternalSystem::Shop);
    for (auto feature : {ExternalSystem::Mode, ExternalSystem::ChallengeMode}) features.Unlock(feature);
    features.StartGuide(ExternalSystem::ChallengeMode);
    for (const char* above : {GUIConst::RANK_PANEL, GUIConst::TALENT_PANEL}) {
        GuideManager::GoToPanel(above);
        Panels().CheckUnlocks();
        Run(WAIT + SHRINK);
        EXPECT_FALSE(GuideManager::IsAnyGuiding()) << above;
        Panels().CloseUI(above);
    }
    Run(WAIT + SHRINK);
    EXPECT_TRUE(GuideManager::IsAnyGuiding());
}

TEST_F(GuideManagerTest, GivesWayToWhatComesOverItsButton) {
    auto& tabs = *Panels().Get<TabPanel>(GUIConst::TAB_PANEL);
    Panels().OpenUI(GUIConst::CHECK_BOX)->Init(std::make_shared<CheckBoxInfo>());
    tabs.CheckUnlockAndGuide();
    Run(WAIT + SHRINK);
    EXPECT_FALSE(GuideManager::IsAnyGuiding());
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::CHECK_BOX)) << "nobody would ask again";
    Panels().CloseUI(GUIConst::CHECK_BOX);
    Run(WAIT + SHRINK);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "ShopTab");

    Panels().OpenUI(GUIConst::RANK_PANEL);
    Run(4);
    EXPECT_FALSE(GuideManager::IsAnyGuiding());
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::SKIP_GUIDE_PANEL));
    Panels().CloseUI(GUIConst::RANK_PANEL);
    Run(WAIT + SHRINK);
    Tap("TabPanel/Tabs/layout/Shop");
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::SHOP_PANEL));
}

// A tutorial that never ends would block all others. It ends when another player record is loaded, and when its scene closes.
TEST_F(GuideManagerTest, EndsWithItsHomeAndItsRecord) {
    auto& features = ArchiveUtil::UnlockSystemData();
    for (auto feature : {ExternalSystem::Mode, ExternalSystem::ChallengeMode, ExternalSystem::BonusMode}) features.Unlock(feature);
    Panels().CheckUnlocks();
    Run(WAIT + SHRINK);
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "ShopTab");
    features.EndGuide(ExternalSystem::Shop);  // as if the player record of another account had been loaded
    features.StartGuide(ExternalSystem::ChallengeMode);
    PanelPort::Get().Tell(GUIConst::TAB_PANEL, PanelRequest::SwitchToHome);
    Run(WAIT + SHRINK);
    EXPECT_TRUE(GuideManager::GuideKeyRunning(GuideConst::CHALLENGE));

    features.StartGuide(ExternalSystem::BonusMode);
    engine::LoadScene("MenuScene");
    Run(1 + WAIT + SHRINK);
    EXPECT_TRUE(GuideManager::GuideKeyRunning(GuideConst::BONUS));
    EXPECT_EQ(GuideMgr::ActiveGuideID(), "FubenTab");
}

// The board and the character's tab, which leads to it, open after the same victory. The tab comes first: the board's tutorial points at it.
TEST_F(GuideManagerTest, NobodyIsLedToALockedTab) {
    test::OnlyScreens only{Panels()};
    only.screens = {GUIConst::SKIN_TAB_PANEL, GUIConst::CIRCUIT_PANEL, GUIConst::CHIP_UNBOX_PANEL};
    ArchiveUtil::UnlockSystemData().EndGuide(ExternalSystem::Shop);
    test::WinUntil(ExternalSystem::Board);
    auto& tabs = *Panels().Get<TabPanel>(GUIConst::TAB_PANEL);
    tabs.CheckUnlockAndGuide();
    EXPECT_TRUE(UnlockUtil::IsUnlock(ExternalSystem::Role));
    EXPECT_FALSE(UnlockUtil::IsUnlock(ExternalSystem::Board));
    tabs.CheckUnlockAndGuide();
    EXPECT_TRUE(UnlockUtil::IsUnlock(ExternalSystem::Board));
}

TEST_F(GuideManagerTest, LeadsToAPanelOverThoseBeforeIt) {
    GuideManager::GoToPanel(GUIConst::CHOOSE_PANEL);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::CHOOSE_PANEL);
    Panels().OpenUI(GUIConst::VITALITY_PANEL);
    PanelPort::Get().GoToPanel(GUIConst::MAIN_PANEL);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::MAIN_PANEL);
    Panels().OpenUI(GUIConst::VITALITY_PANEL);
    GuideManager::GoToPanel(GUIConst::SHOP_PANEL);  // another tab: what lies over the open one closes first
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::SHOP_PANEL);
    GuideManager::GoToPanel(GUIConst::CHOOSE_PANEL);
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::MAIN_PANEL));
    for (const std::string& tab : GUIConst::skinTabPanels()) {
        GuideManager::GoToPanel(GUIConst::MAIN_PANEL);
        GuideManager::GoToPanel(tab);
        EXPECT_EQ(Panels().GetCurrentPanel(), tab);
    }
}

TEST_F(GuideManagerTest, PointsAtTheTabThatHoldsTheFeature) {
    const auto& tabs = *Panels().Get<TabPanel>(GUIConst::TAB_PANEL);
    auto expectAt = [&](ExternalSystem tab, const std::vector<ExternalSystem>& features) {
        for (ExternalSystem feature : features) EXPECT_EQ(tabs.GetScreenPos(feature), tabs.GetScreenPos(tab)) << engine::NameOf(feature);
    };
    expectAt(ExternalSystem::Role, UnlockUtil::AllCharacters());
    expectAt(ExternalSystem::Mode, UnlockUtil::AllGameMode());
}

}  // namespace
