// A slot of the shop. It shows the slot's current offer, and sells it after the player has confirmed the purchase.
#pragma once

#include "archive/ItemGroup.h"
#include "archive/tables/ShopItems.h"
#include "engine/scene/Component.h"
#include "panels/SmallItem.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class NormalItemCell : public engine::Component {
public:
    DisplayAreaType type = DisplayAreaType::None;  ///< selects the offers that this slot of the shop can show

    // Widgets of this slot of the shop. All except `buyButton` may be null.
    engine::Ref<SmallItem> singleCell, priceCell, oldPriceCell;
    engine::Ref<SmallItemGroup> groupCell;
    engine::Ref<Lumora::UButton> buyButton, tooltipButton;
    engine::Ref<Lumora::UText> priceOffText, limitText;

    engine::Ref<Lumora::UComponent> self;
    ItemBuffGroup award;
    ItemGroup price, oldPrice;                     ///< `price`: what the player pays now; `oldPrice`: what he would pay if `nextFree` were false
    const cfg::Item::ShopItem* curItem = nullptr;  ///< the slot's current offer; null: there is none, and the slot is hidden
    bool nextFree = false;                         ///< whether the next purchase in this slot is free

    virtual void Init();
    /// Looks up which offer the slot has now, and shows it.
    virtual void UpdateItems();
    virtual void InitPriceCell();
    virtual void BuyClick();

    FIELDS(type, singleCell, priceCell, oldPriceCell, groupCell, buyButton, tooltipButton, priceOffText, limitText)

protected:
    /// Makes the tooltip explain the offer; of several goods only the first.
    virtual void ShowTooltip();
    /// Buys the slot's offer and shows the player what he got. Returns false if nothing was bought, for example because he can't pay the price.
    bool Buy();

private:
    void OnBuyClick(Lumora::UContent*, Lumora::FPointerEventData&) { BuyClick(); }
    void Confirm(const ItemBuffGroup& shownAward, const ItemGroup& shownPrice);
};

}  // namespace Vantorel
