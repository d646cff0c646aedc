#include "panels/meta/ShopPanel.h"

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "archive/ShopManager.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/Tables.h"
#include "core/PlatformPort.h"
#include "panels/CommonBubble.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "panels/RewardPanel.h"
#include "panels/TabPanel.h"
#include "panels/meta/EggItemCell.h"
#include "panels/meta/PrivacyShopPanel.h"
#include "panels/meta/PurchaseTanKuang.h"
#include "support/panels/GameUiTest.h"
#include "ui/widgets/RedDotMgr.h"

using namespace Vantorel;
using enum ItemType;

namespace {

class ShopPanelTest : public test::HomeUiTest {
protected:
    ShopPanelTest() { ItemUtil::Get(Diamond, 1000 - ItemUtil::Count(Diamond)); }

    ShopPanel& OpenShop() {
        Panels().Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(TabType::Shop);
        Run(0.2f);
        return *Panels().Get<ShopPanel>(GUIConst::SHOP_PANEL);
    }
    static NormalItemCell& Cell(const ShopPanel& shop, DisplayAreaType type) {
        for (const auto& cell : shop.items)
            if (cell->type == type) return *cell;
        throw std::logic_error("the shop has no such cell");
    }
    void NextDay() { GameUtil::SetServerTime(GameUtil::GetUtcSecondTimestamp() + 86400); }
    /// Closes the panels that show what was bought.
    void TakeRewards() {
        Panels().ClearHigherPanel(GUIConst::SHOP_PANEL);
        Step();
    }
};

TEST_F(ShopPanelTest, CoinsAreBoughtForGems) {
    auto& shop = OpenShop();
    EXPECT_EQ(shop.items.size(), 14u);
    EXPECT_FLOAT_EQ(shop.content->RectSize().y, 4980);
    int coins = ItemUtil::Count(Coin);
    Cell(shop, DisplayAreaType::BuyCoin2).BuyClick();
    Step();
    EXPECT_EQ(ItemUtil::Count(Diamond), 1000);
    EXPECT_EQ(Widget<Lumora::UText>("PurchaseTanKuang/CommonPurchaseBtn/layout/Title").Text(), "30");
    Tap("PurchaseTanKuang/CommonPurchaseBtn");
    EXPECT_EQ(ItemUtil::Count(Diamond), 970);
    EXPECT_EQ(ItemUtil::Count(Coin), coins + 1300);
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::REWARD_PANEL);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::PURCHASE_TAN_KUANG));
}

TEST_F(ShopPanelTest, WhoHasTooLittleKeepsItAndIsTold) {
    ItemUtil::Use(Diamond, 990);
    auto& shop = OpenShop();
    int coins = ItemUtil::Count(Coin);
    Cell(shop, DisplayAreaType::BuyCoin2).BuyClick();
    Step();
    auto& price = Widget<Lumora::UText>("PurchaseTanKuang/CommonPurchaseBtn/layout/Title");
    EXPECT_EQ(price.GetColor(), engine::Color(1, 0, 0, 1));
    Tap("PurchaseTanKuang/CommonPurchaseBtn");
    EXPECT_EQ(ItemUtil::Count(Diamond), 10);
    EXPECT_EQ(ItemUtil::Count(Coin), coins);
    ASSERT_TRUE(Panels().HasUIIns(GUIConst::PURCHASE_TAN_KUANG));

    // A second finger selects another offer. Only this one is bought. The player can pay its price, which is therefore white.
    Cell(shop, DisplayAreaType::BuyCoin1).BuyClick();
    Step();
    EXPECT_EQ(price.GetColor(), engine::Color(1, 1, 1, 1));
    Tap("PurchaseTanKuang/CommonPurchaseBtn");
    EXPECT_EQ(ItemUtil::Count(Diamond), 0);
    EXPECT_EQ(ItemUtil::Count(Coin), coins + 400);
}

TEST_F(ShopPanelTest, AnOfferSellsOutUntilMidnight) {
    auto& shop = OpenShop();
    NormalItemCell& cell = Cell(shop, DisplayAreaType::DaliyShop5);
    auto buy = [&] {
        cell.BuyClick();
        Step();
        Tap("PurchaseTanKuang/CommonPurchaseBtn");
    };
    int stamina = ItemUtil::Count(Vitality);
    buy();
    TakeRewards();
    EXPECT_EQ(ItemUtil::Count(Vitality), stamina + 10);
    EXPECT_EQ(cell.self->CurrentPage("available"), 0);
    buy();
    EXPECT_EQ(ItemUtil::Count(Vitality), stamina + 10);
    EXPECT_EQ(ItemUtil::Count(Diamond), 990);
    TakeRewards();

    NextDay();
    Run(1.5f);
    EXPECT_EQ(cell.self->CurrentPage("available"), 1);
    buy();
    EXPECT_EQ(ItemUtil::Count(Vitality), stamina + 20);
}

TEST_F(ShopPanelTest, ADiscountHasOnlyTheDigitsThatItNeeds) {
    NormalItemCell& cell = Cell(OpenShop(), DisplayAreaType::DaliyShop5);
    float& off = const_cast<cfg::Item::ShopItem&>(*cell.curItem).Items.PriceOff;
    const float usual = std::exchange(off, 0.3f);  // 0.3f * 100 is a little more than 30
    cell.UpdateItems();
    off = usual;  // all tests share the table
    EXPECT_EQ(cell.priceOffText->Text(), "30%\nOFF");
}

TEST_F(ShopPanelTest, TodaysOffersStayWhenTheGameIsClosed) {
    const int offer = Cell(OpenShop(), DisplayAreaType::DaliyShop2).curItem->Id, since = ArchiveUtil::TryGetShopItem(offer).timestamp;
    EndEngine();
    Restart();
    EXPECT_EQ(ArchiveUtil::TryGetShopItem(offer).timestamp, since);
}

TEST_F(ShopPanelTest, NobodyBuysAnOfferThatHeHasNotSeen) {
    auto& shop = OpenShop();
    NormalItemCell& cell = Cell(shop, DisplayAreaType::DaliyShop1);
    auto seed = [&](int value) {
        auto data = cell.curItem->ArchiveData();
        data.seed = value;
        ArchiveUtil::UpdateShopItem(cell.curItem->Id, data, false);
        return cell.curItem->GetFinalGroup().Goods.Items.Get(Coin);
    };
    int first = seed(0), other = 1;
    while (seed(other) == first) ++other;
    seed(0);
    cell.BuyClick();
    Step();
    int coins = ItemUtil::Count(Coin), shown = seed(other);
    Tap("PurchaseTanKuang/CommonPurchaseBtn");
    EXPECT_EQ(ItemUtil::Count(Coin), coins);
    EXPECT_EQ(ItemUtil::Count(Diamond), 1000);
    EXPECT_EQ(Widget<Lumora::UText>("PurchaseTanKuang/num").Text(), "x" + std::to_string(shown));
    Run(0.4f);  // time to read the new offer
    Tap("PurchaseTanKuang/CommonPurchaseBtn");
    EXPECT_EQ(ItemUtil::Count(Coin), coins + shown);
}

TEST_F(ShopPanelTest, NoSlotShowsAChipThatAChestHasJustCompleted) {
    const std::vector<int> core{1001};  // the first rare chest contains this chip
    for (int level = 1; level < Tb::Inst().ChipTb.Get(core[0]).maxLevel(); ++level) ArchiveUtil::Chip().UpgradeOrGetNewChip(core[0]);
    auto& shop = OpenShop();
    NormalItemCell& cell = Cell(shop, DisplayAreaType::DaliyShop2);
    auto offer = cell.curItem->ArchiveData();
    for (offer.seed = 0; cell.award.Buffs != core; ++offer.seed) {
        ArchiveUtil::UpdateShopItem(offer.id, offer, false);
        cell.UpdateItems();
    }
    Cell(shop, DisplayAreaType::RareEgg).BuyClick();
    EXPECT_NE(cell.award.Buffs, core);
}

TEST_F(ShopPanelTest, TheBubbleOfAChipTellsWhatTheOfferAdds) {
    NormalItemCell& cell = Cell(OpenShop(), DisplayAreaType::DaliyShop2);
    auto words = [&] {
        Tap(*cell.tooltipButton);
        Run(0.4f);  // else the next tap would be a double tap
        auto bubbles = Panels().canvas->GetObject().GetAllInChildren<CommonBubble>();
        return bubbles.empty() ? "" : bubbles.back()->GetObject().FindChild("Title")->Get<Lumora::UText>()->Text();
    };
    const int chip = cell.award.Buffs.at(0);
    EXPECT_EQ(words().find("->"), std::string::npos);
    Tap(*cell.tooltipButton);  // closes the bubble
    Run(0.4f);
    for (int time = 0; time < 2; ++time) ArchiveUtil::Chip().UpgradeOrGetNewChip(chip);
    const std::string raise = ChipData{chip, 2}.DescriptionOnUpgrade(&cfg::Buff::ChipAbility::Equip).at(0).Description;
    EXPECT_TRUE(words().starts_with(raise)) << raise;
}

TEST_F(ShopPanelTest, TheChestOfTheIntroductionIsFree) {
    GuideManager::Instance()->DoGuide(GuideConst::CHEST, 0, nullptr, 0);
    auto& shop = OpenShop();
    auto& chest = dynamic_cast<EggItemCell&>(Cell(shop, DisplayAreaType::RareEgg));
    auto& price = *chest.priceCell->num;
    EXPECT_EQ(price.Text(), "FREE");
    const auto& chips = *UnlockUtil::GetEntry(ExternalSystem::Chip);
    EXPECT_FALSE(chips.NeedUnlock());
    chest.BuyClick();
    EXPECT_EQ(ItemUtil::Count(Diamond), 1000);
    EXPECT_EQ(ArchiveUtil::Chip().allChips.size(), 1u);
    EXPECT_TRUE(chips.NeedUnlock()) << "the first chest unlocks the chips";
    ASSERT_EQ(Panels().GetCurrentPanel(), GUIConst::REWARD_PANEL);
    EXPECT_EQ(Panels().Get<RewardPanel>(GUIConst::REWARD_PANEL)->Info<RewardInfo>()->chestType, 1) << "the rare one opens";
    EXPECT_NE(price.Text(), "FREE");
    TakeRewards();
    int usual = chest.price.Count(Diamond);
    chest.BuyClick();
    EXPECT_GT(usual, 0);
    EXPECT_EQ(ItemUtil::Count(Diamond), 1000 - usual);
}

TEST_F(ShopPanelTest, TheFirstRareChestIsAPresentAlsoWithoutTheIntroduction) {
    ItemUtil::Use(Diamond, ItemUtil::Count(Diamond));
    ItemUtil::Get(RareEgg, 1);
    auto& chest = dynamic_cast<EggItemCell&>(Cell(OpenShop(), DisplayAreaType::RareEgg));
    EXPECT_EQ(chest.priceCell->num->Text(), "FREE");
    EXPECT_TRUE(Lumora::RedDotMgr::GetRedDotIsShown("ChestRareEgg"));
    EXPECT_FALSE(chest.adButton->IsActiveAndEnabled()) << "a chest for an advert would count as the first one";
    EXPECT_EQ(chest.buyButton->AnchoredPosition().x, 0) << "the only button stands in the middle";
    chest.BuyClick();
    EXPECT_TRUE(chest.adButton->IsActiveAndEnabled());
    EXPECT_GT(chest.buyButton->AnchoredPosition().x, 0);
    EXPECT_EQ(ArchiveUtil::Chip().allChips.size(), 1u);
    EXPECT_EQ(ItemUtil::Count(RareEgg), 1) << "the chest from elsewhere waits for the next time";
    EXPECT_NE(chest.priceCell->num->Text(), "FREE");
    EXPECT_TRUE(Lumora::RedDotMgr::GetRedDotIsShown("ChestRareEgg")) << "until then, its button says so";
    chest.BuyClick();
    EXPECT_EQ(ItemUtil::Count(RareEgg), 0);
    EXPECT_FALSE(Lumora::RedDotMgr::GetRedDotIsShown("ChestRareEgg"));
}

TEST_F(ShopPanelTest, TheSecondRareChestIsCheapHoweverItIsPaid) {
    auto& chest = dynamic_cast<EggItemCell&>(Cell(OpenShop(), DisplayAreaType::RareEgg));
    for (bool hasWonOne : {false, true}) {
        ArchiveUtil::PlayerData().metaData.rareEggCnt = 0;
        ItemUtil::Get(RareEgg, hasWonOne ? 1 : 0);
        int gems = ItemUtil::Count(Diamond);
        for (int paid : {0, hasWonOne ? 0 : 30, 60}) {
            chest.BuyClick();
            TakeRewards();
            EXPECT_EQ(gems - ItemUtil::Count(Diamond), paid) << hasWonOne;
            gems -= paid;
        }
        EXPECT_EQ(ItemUtil::Count(RareEgg), 0);
    }
}

// If the game is killed, the player record has both the payment and the goods, or neither.
TEST_F(ShopPanelTest, PriceAndGoodsAreSavedAsOne) {
    const auto& chest = dynamic_cast<EggItemCell&>(Cell(OpenShop(), DisplayAreaType::NormalEgg));
    auto saves = [] { return ArchiveUtil::PlayerData().metaData.history.saves.Get(SaveUtil::Device()); };
    int before = saves();
    Tap(*chest.buyButton);
    EXPECT_LT(ItemUtil::Count(Diamond), 1000);
    EXPECT_EQ(ArchiveUtil::Chip().allChips.size(), 1u);
    EXPECT_EQ(saves(), before + 1);
}

TEST_F(ShopPanelTest, TheReportNamesWhatWasSoldAlsoWhenThatCompletesAChip) {
    struct Listener : PlatformPort {
        void LogShopPurchase(int, const cfg::Item::ShopGroup& sold) override { chips = sold.Goods.Buffs; }
        std::vector<int> chips;
    } listener;
    for (const auto& chip : Tb::Inst().ChipTb.DataList())
        for (int level = 1; level < chip.maxLevel(); ++level) ArchiveUtil::Chip().UpgradeOrGetNewChip(chip.Id);
    ArchiveUtil::PlayerData().metaData.rareEggCnt = 2;  // as after the first two chests, which have offers of their own
    const auto& chest = *Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::RareEgg);
    std::vector<int> sold = chest.GetFinalGroup().Goods.Buffs;
    ASSERT_FALSE(sold.empty());
    PlatformPort::Install(&listener);
    bool free = true;
    EXPECT_TRUE(ShopManager::CheckBuyItem(chest, free));
    PlatformPort::Install(nullptr);
    EXPECT_EQ(listener.chips, sold);
}

TEST_F(ShopPanelTest, WhoHasAllChipsAndPartsIsSoldOtherGoodsButNoGems) {
    for (const auto& chip : Tb::Inst().ChipTb.DataList())
        for (int level = 0; level < chip.maxLevel(); ++level) ArchiveUtil::Chip().UpgradeOrGetNewChip(chip.Id);
    auto goodsOf = [](DisplayAreaType slot) { return Tb::Inst().ShopItemTb.SelectFinalItem(slot)->GetFinalGroup().Goods; };
    const DisplayAreaType SLOTS[] = {DisplayAreaType::DaliyShop2, DisplayAreaType::DaliyShop3, DisplayAreaType::DaliyShop4,
                                     DisplayAreaType::NormalEgg};
    for (DisplayAreaType slot : SLOTS) {
        bool isRare = slot == DisplayAreaType::DaliyShop3;  // this slot sells coins, because a part would cost here as much as two elsewhere
        EXPECT_GT(goodsOf(slot).Items.Get(isRare ? Coin : SkillUpgrade), 0) << engine::NameOf(slot) << ": the board still needs parts";
    }
    for (const auto& node : Tb::Inst().CircuitBoardTb.DataList()) ArchiveUtil::CircuitBoard().UnlockNode(node.Id);
    for (DisplayAreaType slot : SLOTS) {
        ItemBuffGroup goods = goodsOf(slot);
        EXPECT_TRUE(goods.Buffs.empty() && goods.Items.size() == 1 && !goods.Items.Contains(SkillUpgrade)) << engine::NameOf(slot);
        EXPECT_FALSE(goods.Items.Contains(Diamond)) << "the shop says that it sells no gems";
    }
}

TEST_F(ShopPanelTest, AnAdvertOpensAChestAsOftenAsTheDayAllows) {
    struct Adverts : PlatformPort {
        void LoadAd(int, int reward, std::string message) override { PaymentUtil::DealWithReward(static_cast<RewardType>(reward), message); }
    } adverts;
    auto& shop = OpenShop();
    auto& advert = *dynamic_cast<EggItemCell&>(Cell(shop, DisplayAreaType::NormalEgg)).adButton;
    EXPECT_EQ(advert.Title()->Text(), "2/2");
    PlatformPort::Install(&adverts);
    for (const char* left : {"1/2", "0/2", "0/2"}) {
        Tap(advert);
        EXPECT_EQ(advert.Title()->Text(), left);
        EXPECT_EQ(advert.CurrentPage("grey"), left[0] == '0' ? 1 : 0);
        TakeRewards();
    }
    PlatformPort::Install(nullptr);
    EXPECT_EQ(ArchiveUtil::PlayerData().metaData.normalEggCnt, 2);
    EXPECT_EQ(ItemUtil::Count(Diamond), 1000);
}

TEST_F(ShopPanelTest, ItsNoticesAreThereWhereTheLawAsksForThem) {
    struct Japan : PlatformPort {
        Japan() { Install(this); }
        ~Japan() override { Install(nullptr); }
        std::string Country() override { return country; }
        std::string country = "null";
    } japan;
    constexpr const char* NOTICES = "ShopPanel/Mall/ScrollRect/View/Content/protocol/itemlayout";
    auto& shop = OpenShop();
    EXPECT_FALSE(Widget(NOTICES).GetObject().IsActive());
    japan.country = "JP";  // the login has answered
    PanelPort::Get().Tell(GUIConst::SHOP_PANEL, PanelRequest::Refresh);
    shop.GotoDiamondPack();  // the notices lie below the packs of gems
    Run(2);
    for (auto [cell, title] : {std::pair("Cell1", "About payment"), std::pair("Cell2", "About trade")}) {
        Tap(std::string(NOTICES) + "/" + cell + "/SettingButton");
        Run(0.5f);
        const auto& notice = *Panels().Get<PrivacyShopPanel>(GUIConst::PRIVACY_SHOP_PANEL);
        EXPECT_EQ(notice.titleLabel->Text(), title);
        EXPECT_FALSE(notice.contentLabel->Text().empty());
        Tap("PrivacyShopPanel/Button");
    }
}

TEST_F(ShopPanelTest, JumpsLeadToTheirGoods) {
    auto& shop = OpenShop();
    auto isSeen = [&](const Lumora::UWidget& widget) {
        float y = shop.scrollRect->GetTransform().ToLocal(widget.GetTransform().Position()).y;
        return std::abs(y) < shop.scrollRect->RectSize().y / 2;
    };
    const Lumora::UWidget& coins = *Cell(shop, DisplayAreaType::BuyCoin3).self;
    EXPECT_FALSE(isSeen(coins));
    shop.ShowPart(static_cast<int>(DisplayAreaType::BuyCoin3));
    Run(2);
    EXPECT_TRUE(isSeen(coins));
    shop.GotoDiamondPack();
    Run(2);
    EXPECT_TRUE(isSeen(*shop.content->GetChildWithPath<Lumora::UWidget>("zuanshi")));
    shop.GotoChest();
    Run(2);
    EXPECT_TRUE(isSeen(*Cell(shop, DisplayAreaType::RareEgg).self));
}

}  // namespace
