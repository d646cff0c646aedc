#include "panels/RewardPanel.h"

#include "archive/PanelInfos.h"
#include "archive/ShopManager.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/Tables.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Time.h"
#include "engine/scene/Tween.h"
#include "panels/GUIConst.h"
#include "panels/meta/CircuitPopoutPanel.h"
#include "panels/meta/PurchaseTanKuang.h"
#include "panels/meta/TalentPanel.h"
#include "support/archive/Features.h"
#include "support/panels/GameUiTest.h"
#include "ui/drawables/UBaseText.h"
#include "ui/drawables/UImage.h"

using namespace Vantorel;

namespace {

class RewardPanelTest : public test::HomeUiTest {
protected:
    static std::shared_ptr<RewardInfo> Bundle(std::vector<std::pair<ItemType, int>> items, std::vector<int> chips = {}) {
        auto info = std::make_shared<RewardInfo>();
        ItemBuffGroup& bundle = info->rewards.emplace_back();
        for (const auto& [type, count] : items) bundle.Add(type, count);
        bundle.Buffs = std::move(chips);
        return info;
    }
    RewardPanel& Show(std::shared_ptr<RewardInfo> info) {
        auto& panel = dynamic_cast<RewardPanel&>(*Panels().OpenUI(GUIConst::REWARD_PANEL));
        panel.Init(std::move(info));
        return panel;
    }
    /// Returns the texts of the cells, from left to right, without cells that have not appeared yet.
    static std::string Cells(const RewardPanel& panel) {
        std::string all;
        for (const engine::Object* cell : panel.layout->GetObject().Children())
            if (cell->IsActive() && cell->Get<Lumora::UButton>()->IsVisible()) all += cell->Get<Lumora::UButton>()->Title()->Text() + ";";
        return all;
    }
    size_t FlyingIcons() { return Panels().effectCanvas->GetObject().Children().size(); }
};

TEST_F(RewardPanelTest, TheWayOutComesWhenTheChestHasOpened) {
    engine::Time::SetScale(0);  // as over a paused battle
    engine::Tweens::SetScale(0);
    struct Case {
        bool isChest;
        int chestType;
        float seconds;
    };
    for (const Case& kind : {Case{false, 0, 0.1f}, {true, 0, 1.0f}, {true, 1, 1.8f}, {true, 2, 2.4f}}) {
        auto info = Bundle({{ItemType::Coin, 20}});
        info->isChest = kind.isChest;
        info->chestType = kind.chestType;
        RewardPanel& panel = Show(info);
        Step();
        Run(kind.seconds - 0.06f);
        EXPECT_FALSE(panel.confirmButton->GetObject().IsActive()) << kind.seconds;
        EXPECT_EQ(Cells(panel), "");
        Run(0.1f);
        EXPECT_TRUE(panel.confirmButton->GetObject().IsActive()) << kind.seconds;
        EXPECT_EQ(Cells(panel), "x20;");
        Tap("RewardPanel/FullScreenButton/Take");
        EXPECT_FALSE(Panels().HasUIIns(GUIConst::REWARD_PANEL));
    }
}

TEST_F(RewardPanelTest, OneLongFrameDoesNotLoseTheWayOut) {
    RewardPanel& panel = Show(nullptr);
    Step(1, 0.2f);
    EXPECT_TRUE(panel.confirmButton->GetObject().IsActive());
}

TEST_F(RewardPanelTest, WhatComesMeanwhileIsShownNext) {
    RewardPanel& first = Show(Bundle({{ItemType::Vitality, 15}}));
    Step(3);
    Show(Bundle({{ItemType::Coin, 1}, {ItemType::Diamond, 12400}}));
    Show(Bundle({}, {1002}));
    Run(0.5f);
    EXPECT_EQ(Cells(first), "x15;");
    Tap("RewardPanel/FullScreenButton/Take");
    Run(0.5f);
    EXPECT_EQ(Cells(*Panels().Get<RewardPanel>(GUIConst::REWARD_PANEL)), ";x12.4K;");
    Tap("RewardPanel/FullScreenButton/Take");
    Run(0.5f);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::CHIP_UNBOX_PANEL);
}

TEST_F(RewardPanelTest, TheGoldButtonSendsTheMoneyToThePurse) {
    auto reward = Bundle({{ItemType::Coin, 100}, {ItemType::Diamond, 5}, {ItemType::RareEgg, 3}});
    Show(reward);
    Run(1);
    Tap("RewardPanel/FullScreenButton/Take");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::REWARD_PANEL));
    EXPECT_EQ(FlyingIcons(), 10u + 4u);
    Run(1.2f);

    Show(reward);
    Run(1);
    Press(Widget("RewardPanel"), {0, 900});  // beside the cells
    Lift();
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::REWARD_PANEL));
    EXPECT_EQ(FlyingIcons(), 0u);
}

TEST_F(RewardPanelTest, ATapThatPutsAwayABubbleDoesNotLeaveIt) {
    auto openBubble = [this](RewardPanel& panel) {
        Run(1);
        auto& reward = *panel.layout->GetObject().Children().back()->Get<Lumora::UButton>();
        Tap(reward);
        Run(0.4f);
        EXPECT_TRUE(reward.Tooltip().IsOpen());
    };
    auto tapBeside = [this] {
        Press(Widget("RewardPanel"), {0, 900});
        Lift();
    };
    openBubble(Show(Bundle({{ItemType::Coin, 100}})));
    tapBeside();
    Run(0.4f);
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::REWARD_PANEL));
    tapBeside();
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::REWARD_PANEL));

    openBubble(Show(Bundle({{ItemType::Coin, 100}})));
    Tap("RewardPanel/FullScreenButton/Take");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::REWARD_PANEL)) << "a button is meant";
}

TEST_F(RewardPanelTest, BothWaysOutShowWhatElseHasOpened) {
    test::WinUntil(ExternalSystem::AfkGain);
    Show(nullptr);
    Run(1);
    Tap("RewardPanel/FullScreenButton/Take");
    EXPECT_TRUE(UnlockUtil::IsUnlock(ExternalSystem::AfkGain));
    Panels().ClearHigherPanel(GUIConst::MAIN_PANEL);

    test::WinUntil(ExternalSystem::DailySignIn);
    Show(nullptr);
    Run(1);
    Press(Widget("RewardPanel"), {0, 900});
    Lift();
    EXPECT_TRUE(UnlockUtil::IsUnlock(ExternalSystem::DailySignIn));
}

TEST_F(RewardPanelTest, ASingleChipIsLeftToItsOwnScreen) {
    auto shownChip = [this] { return Panels().GetUIIns(GUIConst::CHIP_UNBOX_PANEL)->Info<ChipUnboxInfo>()->chipData->id; };
    Show(Bundle({{ItemType::Coin, 2}}, {1002}));
    Step(2);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::REWARD_PANEL)) << "it flashes up before the chip";
    EXPECT_EQ(shownChip(), 1002);
    Run(1);
    EXPECT_FALSE(Widget("ChipUnboxPanel/Chest").GetObject().IsActive()) << "the chip was bought";
    Panels().CloseUI(GUIConst::CHIP_UNBOX_PANEL);

    auto chest = Bundle({}, {1002});
    chest->isChest = true;
    Show(chest);
    Run(0.9f);
    EXPECT_FALSE(Widget("RewardPanel/Ribbon").GetObject().IsActive()) << "the chip has its own";
    Run(0.6f);
    EXPECT_EQ(Widget<Lumora::UImage>("ChipUnboxPanel/Chest").GetSprite(), engine::Load<engine::Sprite>("icons/chest_normal_open"));
    Panels().CloseUI(GUIConst::CHIP_UNBOX_PANEL);

    RewardPanel& panel = Show(Bundle({}, {1003, 1002}));
    Run(1);
    EXPECT_EQ(Cells(panel), ";;");
    EXPECT_EQ(shownChip(), 1003);
    Panels().CloseUI(GUIConst::CHIP_UNBOX_PANEL);
    Panels().CloseUI(GUIConst::REWARD_PANEL);

    Show(Bundle({}, {1002}));
    Show(Bundle({{ItemType::Coin, 2}}));
    Run(1);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::CHIP_UNBOX_PANEL) << "nothing lies over it";
    Panels().CloseUI(GUIConst::CHIP_UNBOX_PANEL);
    Tap("RewardPanel/FullScreenButton/Take");
    Run(1);
    EXPECT_EQ(Cells(*Panels().Get<RewardPanel>(GUIConst::REWARD_PANEL)), "x2;");
}

// The reward of an advert may arrive late, when the player has opened something that he can't pay.
TEST_F(RewardPanelTest, WhatArrivesLatePaysForWhatIsOpenBelow) {
    using enum ItemType;
    auto offer = std::make_shared<PurchaseTanKuangInfo>();
    offer->shopItem = Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::DaliyShop5);
    offer->okAction = [item = offer->shopItem, isFree = false]() mutable { ShopManager::CheckBuyItem(*item, isFree); };
    struct Case {
        std::function<void()> open;
        const char *button, *closes;
    };
    const Case CASES[] = {
        {[&] { Open<PurchaseTanKuang>(GUIConst::PURCHASE_TAN_KUANG, offer); }, "PurchaseTanKuang/CommonPurchaseBtn", GUIConst::PURCHASE_TAN_KUANG},
        {[&] { Open<CircuitPopoutPanel>(GUIConst::CIRCUIT_POPOUT_PANEL, std::make_shared<CircuitPopoutInfo>(101)); },
         "CircuitPopout/ButtonLayout/UpgradeButton", GUIConst::CIRCUIT_POPOUT_PANEL},
        {[&] { Tap(*Open<TalentPanel>(GUIConst::TALENT_PANEL).abilities[UpgrageType::Normal]); }, "TalentPanel/tanchuang/Buttons/UpgradeBtn", ""},
    };
    for (const Case& below : CASES) {
        for (ItemType money : {Coin, Diamond}) ItemUtil::Use(money, ItemUtil::Count(money));
        below.open();
        PaymentUtil::DealWithReward(RewardType::Account, "500001:1000;500002:1000");
        Run(0.5f);
        Tap("RewardPanel/FullScreenButton");
        Run(0.5f);
        Tap(below.button);
        EXPECT_LT(ItemUtil::Count(Coin) + ItemUtil::Count(Diamond), 2000) << below.button;
        EXPECT_FALSE(Panels().HasUIIns(below.closes)) << "or the player would pay twice";
        Panels().ClearHigherPanel(GUIConst::MAIN_PANEL);
        Step();
    }
}

}  // namespace
