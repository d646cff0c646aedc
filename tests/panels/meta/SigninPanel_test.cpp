#include "panels/meta/SigninPanel.h"

#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "archive/tables/Tables.h"
#include "panels/GUIConst.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

enum Lock { AHEAD, CLAIMED, CLAIMABLE };

class SigninPanelTest : public test::HomeUiTest {
protected:
    SigninPanel& Open(SigninMode mode) { return test::HomeUiTest::Open<SigninPanel>(GUIConst::SIGNIN_PANEL, std::make_shared<SigninInfo>(mode)); }
    /// Returns the state of each day. Expects a button only on days that can be claimed.
    static std::vector<int> Locks(const SigninPanel& panel) {
        std::vector<int> locks;
        for (const auto& cell : panel.rewardCells) {
            locks.push_back(cell->CurrentPage("lock"));
            EXPECT_EQ(ClaimOf(panel, locks.size()).GetObject().IsActive(), locks.back() == CLAIMABLE) << "day " << locks.size();
        }
        return locks;
    }
    static Lumora::UButton& ClaimOf(const SigninPanel& panel, size_t day) {
        return *panel.rewardCells[day - 1]->GetChildWithPath<Lumora::UButton>("button1/CommonSmallBtn");
    }
    /// Clicks twice in one frame, as two fingers can.
    static void ClickTwice(Lumora::UButton& button) {
        Lumora::FPointerEventData tap;
        for (int finger = 0; finger < 2; ++finger) button.onClick.Invoke(&button, tap);
    }
    static SigninData& Record() { return ArchiveUtil::PlayerData().signin; }
};

TEST_F(SigninPanelTest, TheSevenGiftsWaitAndArePaidOnce) {
    Record().days = 3;
    Record().timestamp = START - 10 * DAY;
    SigninPanel& panel = Open(SigninMode::SevenDaysSignin);
    EXPECT_EQ(Locks(panel), (std::vector<int>{CLAIMED, CLAIMED, CLAIMED, CLAIMABLE, AHEAD, AHEAD, AHEAD}));
    int coins = ItemUtil::Count(ItemType::Coin);
    ClickTwice(ClaimOf(panel, 4));
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins + Tb::Inst().DaliyRewardsTb.Get(4).Rewards.Items.Get(ItemType::Coin));
    EXPECT_EQ(Record().days, 4);
    EXPECT_EQ(Locks(panel), (std::vector<int>{CLAIMED, CLAIMED, CLAIMED, CLAIMED, AHEAD, AHEAD, AHEAD}));
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::REWARD_PANEL);
}

TEST_F(SigninPanelTest, TheCalendarBeginsAnewAfterAWeek) {
    Record().activitySigninDays = 7;
    Record().activitySigninTimestamp = START - DAY;
    SigninPanel& panel = Open(SigninMode::ActivitySignin);
    EXPECT_EQ(Locks(panel), (std::vector<int>{CLAIMABLE, AHEAD, AHEAD, AHEAD, AHEAD, AHEAD, AHEAD}));
    int coins = ItemUtil::Count(ItemType::Coin);
    ClickTwice(ClaimOf(panel, 1));
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins + Tb::Inst().CumulativeRewardsTb.Get(1).Rewards.Items.Get(ItemType::Coin));
    EXPECT_EQ(Record().activitySigninDays, 8);
    EXPECT_EQ(Locks(panel), (std::vector<int>{CLAIMED, AHEAD, AHEAD, AHEAD, AHEAD, AHEAD, AHEAD}));
    SetTime(START + DAY);
    Run(1.1f);
    EXPECT_EQ(Locks(panel), (std::vector<int>{CLAIMED, CLAIMABLE, AHEAD, AHEAD, AHEAD, AHEAD, AHEAD})) << "it is open at midnight";
}

TEST_F(SigninPanelTest, AChestOpensWhenItIsReachedAndOnce) {
    Record().activitySigninDays = 3;
    Record().activitySigninTimestamp = START;
    SigninPanel& panel = Open(SigninMode::ActivitySignin);
    const auto& chests = panel.boxes->Boxes();
    ASSERT_EQ(chests.size(), Tb::Inst().BoxRewardsTb.DataList().size());
    int coins = ItemUtil::Count(ItemType::Coin);
    ClickTwice(*chests[1]->button);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::REWARD_PANEL));
    ClickTwice(*chests[0]->button);
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins + Tb::Inst().BoxRewardsTb.DataList()[0].Rewards.Items.Get(ItemType::Coin));
    EXPECT_EQ(chests[0]->component->CurrentPage("icon"), 0);
    Panels().CloseUI(GUIConst::REWARD_PANEL);
    Panels().CloseUI(GUIConst::SIGNIN_PANEL);
    ClickTwice(*Open(SigninMode::ActivitySignin).boxes->Boxes()[0]->button);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::REWARD_PANEL));
}

TEST(BoxBar, EachChestOwnsAnEqualShare) {
    EXPECT_FLOAT_EQ(BoxBar::ShareOf(20, {10, 30, 60}), 0.5f);
    EXPECT_FLOAT_EQ(BoxBar::ShareOf(5, {3, 7, 14}), 0.5f);
    EXPECT_FLOAT_EQ(BoxBar::ShareOf(0, {3, 7, 14}), 0);
    EXPECT_FLOAT_EQ(BoxBar::ShareOf(99, {3, 7, 14}), 1);
}

}  // namespace
