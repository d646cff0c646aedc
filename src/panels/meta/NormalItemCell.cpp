#include "panels/meta/NormalItemCell.h"

#include <fmt/core.h>

#include "archive/PanelInfos.h"
#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "core/LogAf.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/CommonBubble.h"
#include "panels/GUIConst.h"
#include "panels/RedDotConst.h"
#include "panels/RedDotManager.h"
#include "panels/meta/PurchaseTanKuang.h"

namespace Vantorel {

REGISTER_COMPONENT(NormalItemCell)

void NormalItemCell::Init() {
    self = GetObject().Get<Lumora::UComponent>();
    UpdateItems();
    buyButton->onClick.SetListener(this, &NormalItemCell::OnBuyClick);
    buyButton->SetRedKey(fmt::format(RedDotConst::ChestKey, engine::NameOf(type)));
}

void NormalItemCell::UpdateItems() {
    curItem = Tb::Inst().ShopItemTb.SelectFinalItem(type);
    if (!curItem) return self->SetVisibility(Lumora::EVisibility::Collapsed);
    self->SetVisibility(Lumora::EVisibility::SelfHitTestInvisible);
    cfg::Item::ShopGroup offer = curItem->GetFinalGroup();
    oldPrice = ItemGroup(offer.NewPrice);
    price = nextFree ? ItemGroup() : oldPrice;
    if (nextFree) price.Dict[ItemType::Diamond] = 0;
    award = offer.Goods;

    int left = curItem->ArchiveData().limit;
    self->TryChangePage("rarity", static_cast<int>(curItem->Rarity), true);
    self->TryChangePage("available", left > 0 ? 1 : 0, true);
    buyButton->TryChangePage("grey", left > 0 ? 0 : 1, true);
    self->TryChangePage("priceoff", offer.PriceOff > 0 ? 1 : 0, true);
    if (limitText && left > 0) limitText->SetText(fmt::format("{}/{}", left, curItem->Limit));
    if (priceOffText) priceOffText->SetTextIdWithParams("shop_off", fmt::format("{:g}", offer.PriceOff * 100));
    if (price.Dict.size() == 1) InitPriceCell();
    else engine::LogError("Price Item Count != 1");
    if (groupCell) groupCell->InitItemBuff(award, "x");
    if (singleCell) singleCell->InitItemBuff(award, "x", "");
    if (tooltipButton) ShowTooltip();
}

void NormalItemCell::ShowTooltip() { CommonBubble::ShowAt(*tooltipButton, award); }

void NormalItemCell::InitPriceCell() {
    auto show = [](const engine::Ref<SmallItem>& cell, const ItemGroup& cost) {
        if (cell && !cost.Dict.empty()) cell->InitPrice(cost.Dict.begin()->first, cost.Dict.begin()->second);
    };
    show(priceCell, price);
    show(oldPriceCell, oldPrice);
}

void NormalItemCell::BuyClick() {
    UpdateItems();
    if (!curItem) return;
    auto offer = std::make_shared<PurchaseTanKuangInfo>();
    offer->award = award;
    offer->price = price;
    offer->shopItem = curItem;
    offer->okAction = [cell = engine::Ref<NormalItemCell>(this), award = award, price = price] {
        if (cell) cell->Confirm(award, price);
    };
    static_cast<void>(PanelPort::Get().OpenUI(GUIConst::PURCHASE_TAN_KUANG, std::move(offer)));
}

void NormalItemCell::Confirm(const ItemBuffGroup& shownAward, const ItemGroup& shownPrice) {
    UpdateItems();
    // Offers change at midnight, even while the question is open. If this offer has changed, the player is asked again about the new one.
    bool isSame = award.Items == shownAward.Items && award.Buffs == shownAward.Buffs && price.Dict == shownPrice.Dict;
    if (!isSame) return BuyClick();
    Buy();
    RedDotManager::CheckShop();
    LogAfTest("costdiamond_gold");
}

bool NormalItemCell::Buy() {
    if (!curItem) return false;
    ItemBuffGroup bought = award;  // a copy: the refresh below replaces it by the next offer
    if (!ShopManager::CheckBuyItem(*curItem, nextFree)) return false;
    // Updates all slots: others may have offered something that is of no use any more, such as a chip that has just reached its highest level.
    PanelPort::Get().Tell(GUIConst::SHOP_PANEL, PanelRequest::Refresh);
    ShowReward(std::move(bought), cfg::Item::ShopItem::ChestIn(type));
    return true;
}

}  // namespace Vantorel
