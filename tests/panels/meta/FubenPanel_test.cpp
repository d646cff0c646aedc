#include "panels/meta/FubenPanel.h"

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/ItemGroup.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "panels/FlyHint.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "panels/TabPanel.h"
#include "panels/meta/MapEntrance.h"
#include "panels/meta/MapSelectPanel.h"
#include "panels/meta/PlayPanel.h"
#include "panels/meta/RankPanel.h"
#include "support/archive/Account.h"
#include "support/archive/Features.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class FubenPanelTest : public test::HomeUiTest {
protected:
    static constexpr const char *CHALLENGES = "FubenPanel/LayoutBox/ModeEntrance1", *BONUS = "FubenPanel/LayoutBox/ModeEntrance2",
                                *ENDLESS = "FubenPanel/LayoutBox/ModeEntrance3";

    FubenPanel& OpenModes() {
        for (TabType tab : {TabType::Home, TabType::Fuben}) Panels().Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(tab);
        Run(0.4f);  // so that the next tap is no double tap
        return *Panels().Get<FubenPanel>(GUIConst::FUBEN_PANEL);
    }
    FubenPanel& OpenAllModes() {
        for (ExternalSystem mode : {ExternalSystem::ChallengeMode, ExternalSystem::BonusMode, ExternalSystem::EndlessMode})
            ArchiveUtil::UnlockSystemData().Unlock(mode);
        return OpenModes();
    }
    static int Stamina() { return ItemUtil::Count(ItemType::Vitality); }
};

TEST_F(FubenPanelTest, AModeOpensWithTheFirstVisitAfterItsCondition) {
    OpenModes();
    int stamina = Stamina();
    Tap(BONUS);
    EXPECT_FALSE(SceneController::IsChangingScene());
    EXPECT_EQ(Stamina(), stamina);
    EXPECT_EQ(Panels().canvas->GetObject().GetAllInChildren<FlyHint>().size(), 1u) << "it says what is missing";
    EXPECT_TRUE(Widget(std::string(BONUS) + "/lock").IsVisible());
    test::WinUntil(ExternalSystem::BonusMode);
    OpenModes();
    Tap(BONUS);
    EXPECT_TRUE(SceneController::IsChangingScene());
}

TEST_F(FubenPanelTest, ATapOnAModeThatPutsAwayABubbleStartsNothing) {
    OpenAllModes();
    auto& reward = *Widget(std::string(BONUS) + "/Rewards").GetObject().Children().back()->Get<Lumora::UButton>();
    Tap(reward);
    Run(0.4f);
    EXPECT_TRUE(reward.Tooltip().IsOpen());
    Tap(BONUS);
    EXPECT_FALSE(reward.Tooltip().IsOpen());
    EXPECT_FALSE(SceneController::IsChangingScene());
    Run(0.4f);
    Tap(BONUS);
    EXPECT_TRUE(SceneController::IsChangingScene());
}

// After a victory in one of the modes the player comes back to their tab. The tab unlocks the next mode before the home can introduce it.
TEST_F(FubenPanelTest, AModeThatOpensWithAVisitIsIntroducedLater) {
    test::WinUntil(ExternalSystem::ChallengeMode);
    OpenModes();
    EXPECT_TRUE(UnlockUtil::IsUnlock(ExternalSystem::ChallengeMode));
    EXPECT_TRUE(UnlockUtil::IsGuiding(ExternalSystem::ChallengeMode));
    EXPECT_FALSE(UnlockUtil::IsGuiding(ExternalSystem::EndlessMode));
}

TEST_F(FubenPanelTest, TheGoldRushCostsItsStamina) {
    OpenAllModes();
    auto isPriceRed = [this] { return Widget<Lumora::UText>(std::string(BONUS) + "/VitalityCost/Num").GetColor() == engine::Color(1, 0, 0, 1); };
    ItemUtil::Use(ItemType::Vitality, Stamina() - 4);
    Step();
    EXPECT_TRUE(isPriceRed());
    Tap(BONUS);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::VITALITY_PANEL);
    EXPECT_EQ(Stamina(), 4);
    Panels().CloseUI(GUIConst::VITALITY_PANEL);
    Step();
    ItemUtil::Get(ItemType::Vitality, 1);
    Step();
    EXPECT_FALSE(isPriceRed());
    Tap(BONUS);
    Step();
    EXPECT_FALSE(isPriceRed()) << "it has just been paid";
    EXPECT_EQ(Stamina(), 0);
    EXPECT_TRUE(SceneController::IsChangingScene());
    EXPECT_EQ(SceneController::CurrentLevelType(), LevelType::Bonus);
}

TEST_F(FubenPanelTest, TheOthersLeadToTheirScreens) {
    FubenPanel& modes = OpenAllModes();
    int stamina = Stamina();
    Tap(ENDLESS);
    EXPECT_EQ(dynamic_cast<RankPanelInfo&>(*Panels().GetUIIns(GUIConst::RANK_PANEL)->info).levelType, LevelType::Endless);
    Panels().CloseUI(GUIConst::RANK_PANEL);
    Step();
    Tap(CHALLENGES);
    Step();
    Tap("MapSelectPanel/BtnRank");
    EXPECT_EQ(dynamic_cast<RankPanelInfo&>(*Panels().GetUIIns(GUIConst::RANK_PANEL)->info).levelType, LevelType::Challenge);
    EXPECT_EQ(Stamina(), stamina);

    // The challenges show all kinds of rewards that their stages can give, without amounts. The gold rush shows how many coins it gives.
    auto shown = [](const ModeEntrance& entrance) {
        std::vector<std::pair<ItemType, std::string>> items;
        for (const auto& cell : entrance.rewards->Rewards()) items.emplace_back(cell->itemType, cell->Button().Title()->Text());
        return items;
    };
    using Items = std::vector<std::pair<ItemType, std::string>>;
    EXPECT_EQ(shown(*modes.entrances[0]), (Items{{ItemType::Diamond, ""}, {ItemType::NormalEgg, ""}}));
    EXPECT_EQ(shown(*modes.entrances[1]), (Items{{ItemType::Coin, "x" + std::to_string(Tb::Inst().AfkGainTb.CurrentAfkGain().CoinModeTotal)}}));
}

TEST_F(FubenPanelTest, ThePlusOfARankingLeadsToTheShop) {
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::Shop);
    OpenAllModes();
    Tap(CHALLENGES);
    Step();
    Tap("MapSelectPanel/BtnRank");
    Step();
    Tap("RankPanel/TopBar/Coins/Plus");
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::SHOP_PANEL);
    for (const char* panel : {GUIConst::MAP_SELECT_PANEL, GUIConst::RANK_PANEL})
        EXPECT_FALSE(Panels().HasUIIns(panel)) << "it would lie over the shop";
}

TEST_F(FubenPanelTest, AnIntroductionEndsAtItsMode) {
    GuideManager::Instance()->DoGuide(GuideConst::ENDLESS, 0, nullptr, 0);
    OpenAllModes();
    Run(1);
    EXPECT_TRUE(GuideManager::IsAnyGuiding());
    Tap(ENDLESS);
    EXPECT_TRUE(GuideManager::GuideKeyDone(GuideConst::ENDLESS));
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::RANK_PANEL);
}

TEST_F(FubenPanelTest, TimesAreShownInTheUnitsThatMatter) {
    SetTime(START / DAY * DAY + DAY - 3600);
    EXPECT_EQ(Widget<Lumora::UText>((OpenModes(), std::string(ENDLESS) + "/titledi2/Time")).Text(), "01H00M");
    int now = GameUtil::GetUtcSecondTimestamp();
    EXPECT_EQ(ModeEntrance::DeltaTimeDHMS(now + 59), "00M 59S");
    EXPECT_EQ(ModeEntrance::DeltaTimeDHMS(now + 3600), "01H 00M");
    EXPECT_EQ(ModeEntrance::DeltaTimeDHMS(now + 90061), "01D 01H 01M");
    EXPECT_EQ(ModeEntrance::DeltaTimeColonHMS(now + 90061), "25:01:01");
    EXPECT_EQ(ModeEntrance::DeltaTimeColonHMS(now + 360000), "99:59:59");
    EXPECT_EQ(ModeEntrance::DeltaTimeColonHMS(now - 5), "00:00:00");
}

TEST_F(FubenPanelTest, AChallengeShowsItsStarsAndWhatEachPays) {
    test::Account account;
    const auto& levels = SceneController::GetLevels(LevelType::Challenge);
    ArchiveUtil::LevelStars(LevelType::Challenge, levels[1].name, 2);
    auto& panel = Open<MapSelectPanel>(GUIConst::MAP_SELECT_PANEL);
    ASSERT_EQ(panel.entrances.size(), levels.size());
    EXPECT_EQ(panel.entrances[0]->CurrentPage("stars"), 0);
    EXPECT_EQ(panel.entrances[1]->CurrentPage("stars"), 2);

    auto& card = *panel.entrances[1]->GetObject().Get<MapEntrance>();
    std::vector<int> stars;
    std::vector<bool> received;
    for (const auto& cell : card.rewards) {
        stars.push_back(cell->CurrentPage("stars"));
        received.push_back(cell->GetObject().Get<RewardItemWithStar>()->rewardItem->GetObject().FindChild("Done")->IsActive());
    }
    EXPECT_EQ(stars, (std::vector<int>{1, 2, 3, 3}));
    EXPECT_EQ(received, (std::vector<bool>{true, true, false, false}));
    Tap(*card.startButton);
    const auto* start = Panels().GetUIIns(GUIConst::PLAY_PANEL)->Info<PlayInfo>();
    ASSERT_TRUE(start);
    EXPECT_EQ(start->level.name, levels[1].name);
}

}  // namespace
