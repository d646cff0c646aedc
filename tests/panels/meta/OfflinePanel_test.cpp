#include "panels/meta/OfflinePanel.h"

#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "core/Language.h"
#include "panels/GUIConst.h"
#include "panels/meta/OfflineFastPanel.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class OfflinePanelTest : public test::HomeUiTest {
protected:
    static constexpr int HOUR = 3600;

    void BeAway(int seconds) {
        AfkData& afk = ArchiveUtil::afkData();
        afk.Init();
        afk.timestamp = afk.last_award_time = START - seconds;
        SetTime(START);
    }
    static int CoinsPerHour() { return Tb::Inst().AfkGainTb.CurrentAfkGain().CoinPerHour; }
};

TEST_F(OfflinePanelTest, PaysWhatItShowsUpToItsLimit) {
    BeAway(30 * HOUR);
    auto& panel = Open<OfflinePanel>(GUIConst::OFFLINE_PANEL);
    EXPECT_EQ(panel.offlineTime->Text(), Language::GetTextByKey("100195"));
    ItemBuffGroup shown = Tb::Inst().AfkGainTb.CurrentAfkGain().CurrentAward(12 * HOUR, ArchiveUtil::afkData().seed);
    EXPECT_EQ(panel.layout->Rewards().size(), shown.Items.size() + shown.Buffs.size());
    EXPECT_GE(shown.Items.Get(ItemType::Coin), 12 * CoinsPerHour());
    int coins = ItemUtil::Count(ItemType::Coin);
    std::vector<int> before;
    for (const auto& [item, count] : shown.Items) before.push_back(ItemUtil::Count(item));
    EXPECT_GT(before.size() + shown.Buffs.size(), 1u) << "more than coins";
    Tap("OfflinePanel/CommonBigBtn_2");
    for (const auto& [item, count] : shown.Items) {
        EXPECT_EQ(ItemUtil::Count(item), before.front() + count);
        before.erase(before.begin());
    }
    for (int chip : shown.Buffs) EXPECT_TRUE(ArchiveUtil::Chip().CheckContainChip(chip));
    EXPECT_EQ(panel.layout->Rewards().size(), 1u) << "what was taken is no longer there";

    Panels().CloseUI(GUIConst::REWARD_PANEL);
    Run(0.5f);
    Tap("OfflinePanel/CommonBigBtn_2");
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::CHECK_BOX)) << "the next pay takes a while";
    coins += shown.Items.Get(ItemType::Coin);
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins);

    Panels().CloseUI(GUIConst::CHECK_BOX);
    SetTime(START + HOUR / 3);
    Step();
    Tap("OfflinePanel/CommonBigBtn_2");
    int since = ItemUtil::Count(ItemType::Coin) - coins;
    EXPECT_GT(since, 0);
    EXPECT_LE(since, CoinsPerHour()) << "the time that was paid is over";
}

TEST_F(OfflinePanelTest, WhoOnlyLooksIsPaidForTheNight) {
    SetTime(START);
    Open<OfflinePanel>(GUIConst::OFFLINE_PANEL);
    int since = ArchiveUtil::afkData().timestamp;
    EXPECT_EQ(since, START - 5 * HOUR) << "the first pay is ready";
    EndEngine();
    Restart();
    EXPECT_EQ(ArchiveUtil::afkData().timestamp, since);
}

TEST_F(OfflinePanelTest, AStampAheadOfTheClockBecomesNow) {
    BeAway(-5 * HOUR);
    SetTime(START);
    auto& panel = Open<OfflinePanel>(GUIConst::OFFLINE_PANEL);
    EXPECT_EQ(panel.offlineTime->Text(), "00H 00M");
    EXPECT_EQ(ArchiveUtil::afkData().timestamp, START);
}

TEST_F(OfflinePanelTest, QuickPayCostsStaminaOrAnAdvertAndLeavesTheRest) {
    BeAway(2 * HOUR);
    AfkData before = ArchiveUtil::afkData();
    int price = Tb::Inst().Global.AfkQuickVitality, coins = ItemUtil::Count(ItemType::Coin);
    int pay = Tb::Inst().AfkGainTb.CurrentAfkGain().QuickAward(before.quick_seed).Items.Get(ItemType::Coin);
    ItemUtil::Use(ItemType::Vitality, ItemUtil::Count(ItemType::Vitality) - price);
    auto& panel = Open<OfflineFastPanel>(GUIConst::OFFLINE_FAST_PANEL);
    EXPECT_EQ(panel.layout->Rewards().size(), 1u) << "the coins that were found are part of the sum";
    const engine::Color payable = panel.costLabel->GetColor();
    Tap("OfflineFastPanel/BuyBtn");
    EXPECT_NE(panel.costLabel->GetColor(), payable) << "the next one can't be paid";
    EXPECT_EQ(ItemUtil::Count(ItemType::Vitality), 0);
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins + pay);
    EXPECT_EQ(ArchiveUtil::afkData().timestamp, before.timestamp);
    EXPECT_EQ(ArchiveUtil::afkData().last_award_time, before.last_award_time);
    EXPECT_EQ(ArchiveUtil::afkData().limit, before.limit + 1) << "there is an end to them";
    Panels().CloseUI(GUIConst::REWARD_PANEL);
    Run(0.5f);
    Tap("OfflineFastPanel/BuyBtn");
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::VITALITY_PANEL);
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins + pay);
    ItemUtil::Get(ItemType::Vitality, price);
    Step();
    EXPECT_EQ(panel.costLabel->GetColor(), payable) << "stamina was bought";
    Panels().CloseUI(GUIConst::VITALITY_PANEL);

    PaymentUtil::DealWithReward(RewardType::AfkQuickReward, "1");
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins + 2 * pay);
    Panels().CloseUI(GUIConst::REWARD_PANEL);
    Panels().CloseUI(GUIConst::OFFLINE_FAST_PANEL);
    Step();
    PaymentUtil::DealWithReward(RewardType::AfkQuickReward, "1");
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), coins + 3 * pay) << "confirmed late, when the panel had gone";
}

}  // namespace
