#include "panels/meta/TalentPanel.h"

#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/ItemGroup.h"
#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "core/Language.h"
#include "engine/canvas/Canvas.h"
#include "panels/FlyHint.h"
#include "panels/GUIConst.h"
#include "panels/meta/CharacterBuffGroup.h"
#include "panels/meta/SkinPanel.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class TalentPanelTest : public test::HomeUiTest {
protected:
    TalentPanel& OpenTrack(UpgrageType type) {
        auto& panel = Open<TalentPanel>(GUIConst::TALENT_PANEL);
        Run(0.3f);
        Tap(*panel.abilities[type]);
        Run(0.3f);
        return panel;
    }
    static void SetCoins(int coins) {
        ItemUtil::Use(ItemType::Coin, ItemUtil::Count(ItemType::Coin));
        ItemUtil::Get(ItemType::Coin, coins);
    }
    static int Price(UpgrageType type, int level) { return Tb::Inst().UpgradeTb.Get(type, level).Cost.Get(ItemType::Coin); }
    static const std::string& LevelShown(TalentPanel& panel) { return panel.popout->GetChildWithPath<Lumora::UText>("Level/num")->Text(); }
};

TEST_F(TalentPanelTest, ALevelCostsItsPriceAndMakesTheCharacterStronger) {
    constexpr auto TRACK = UpgrageType::Normal;
    int first = Price(TRACK, 1), second = Price(TRACK, 2);
    SetCoins(first + second - 1);
    auto& panel = OpenTrack(TRACK);
    EXPECT_EQ(LevelShown(panel), "0/1000");
    EXPECT_TRUE(panel.entries.empty());

    Tap(*panel.upgradeButton);
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), second - 1);
    EXPECT_EQ(ArchiveUtil::AbilityLevel(TRACK), 1);
    EXPECT_EQ(CharacterManager::GetBuff(501)->level, 0);
    EXPECT_TRUE(CharacterManager::currentCharacterBuffs().Find(501)) << "the next battle begins with it";
    EXPECT_EQ(LevelShown(panel), "1/1000");
    EXPECT_EQ(panel.entries.size(), 1u);
    const auto& owned = Widget("TalentPanel/AbilityPanel/tankuang2/scrollrect/View/Content/Rare").GetObject().Get<CharacterBuffGroup>()->items;
    ASSERT_EQ(owned.size(), 1u) << "it stands with the character's buffs at once";
    EXPECT_EQ(owned[0]->Title()->Text(), Language::GetTextByKey("buff_501_name"));

    Run(0.3f);  // so that the next tap is no double tap
    Tap(*panel.upgradeButton);
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), second - 1) << "one coin is missing";
    EXPECT_FALSE(Panels().canvas->GetObject().GetAllInChildren<FlyHint>().empty()) << "and it says so";
    EXPECT_EQ(ArchiveUtil::AbilityLevel(TRACK), 1);

    SetCoins(10000);
    for (int i = 0; i < 2; ++i) panel.DoUpgrade(TRACK);
    EXPECT_EQ(CharacterManager::GetBuff(501)->level, 1);
    EXPECT_EQ(panel.entries.size(), 2u) << "a buff that was raised twice has one line";
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), 10000);
}

TEST_F(TalentPanelTest, AnAdvertPaysForALevelOfTheFirstTrack) {
    auto watch = [] { PaymentUtil::DealWithReward(RewardType::Upgrade, "1"); };
    watch();
    EXPECT_EQ(ArchiveUtil::AbilityLevel(UpgrageType::Normal), 1) << "confirmed late, when the panel had gone";

    SetCoins(0);
    auto& panel = OpenTrack(UpgrageType::Rare);
    EXPECT_FALSE(panel.upgradeAdButton->IsVisible());
    Tap("TalentPanel/tanchuang/CommonCloseBtn");
    watch();
    EXPECT_EQ(ArchiveUtil::AbilityLevel(UpgrageType::Normal), 2);
    EXPECT_FALSE(panel.popout->IsVisible()) << "a late reward opens nothing";
    Tap(*panel.abilities[UpgrageType::Normal]);
    EXPECT_TRUE(panel.upgradeAdButton->IsVisible());
    watch();
    EXPECT_TRUE(LevelShown(panel).starts_with("3/")) << "it is seen at once";
}

TEST_F(TalentPanelTest, ACompleteTrackStaysAsItIs) {
    ItemUtil::Get(ItemType::Diamond, 1000);
    auto& panel = OpenTrack(UpgrageType::Rare);
    for (int i = 0; i < 11; ++i) panel.DoUpgrade(UpgrageType::Rare);
    EXPECT_EQ(LevelShown(panel), "10/10");
    EXPECT_EQ(panel.nextText->Text(), "MAX");
    int gems = ItemUtil::Count(ItemType::Diamond);
    Tap(*panel.upgradeButton);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), gems);
    EXPECT_EQ(ArchiveUtil::AbilityLevel(UpgrageType::Rare), 10);

    Panels().CloseUI(GUIConst::TALENT_PANEL);
    EXPECT_FALSE(OpenTrack(UpgrageType::Rare).upgradeAdButton->IsVisible()) << "no advert has ever paid for it";
}

TEST_F(TalentPanelTest, LeadsToTheCollectionAndBack) {
    auto& panel = Open<TalentPanel>(GUIConst::TALENT_PANEL);
    Run(0.3f);
    Tap("TalentPanel/AbilityPanel/Button");
    EXPECT_TRUE(panel.buffPanel->IsVisible());
    Tap("TalentPanel/BuffPanel/CommonBackBtn");
    EXPECT_FALSE(panel.buffPanel->IsVisible());
    Run(0.3f);
    Tap("TalentPanel/AbilityPanel/CommonBackBtn");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::TALENT_PANEL));
}

TEST_F(TalentPanelTest, ItHidesTheSignsAroundTheFigureOfATab) {
    const auto& looks = Open<SkinPanel>(GUIConst::SKIN_PANEL);
    const auto& panel = Open<TalentPanel>(GUIConst::TALENT_PANEL);
    EXPECT_GT(panel.GetObject().Get<engine::Canvas>()->order, looks.skinRoot->ring->orderBefore);
}

}  // namespace
