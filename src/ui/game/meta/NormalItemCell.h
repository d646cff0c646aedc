// A slot of the shop. It shows the slot's present offer, and sells it after the player has confirmed.
#pragma once

#include "archive/ItemGroup.h"
#include "archive/tables/ShopItems.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/SmallItem.h"

namespace Vantorel {

class NormalItemCell : public engine::Component {
public:
    // Set by the slot's template: the kind of offers in the slot, and its widgets. All widgets except `buyButton` may be null.
    DisplayAreaType type = DisplayAreaType::None;
    engine::Ref<SmallItem> singleCell, priceCell, oldPriceCell;
    engine::Ref<SmallItemGroup> groupCell;
    engine::Ref<Lumora::UButton> buyButton, tooltipButton;
    engine::Ref<Lumora::UText> priceOffText, limitText;

    engine::Ref<Lumora::UComponent> self;
    ItemBuffGroup award;
    ItemGroup price, oldPrice;                     ///< `price`: what the player pays now; `oldPrice`: the regular price
    const cfg::Item::ShopItem* curItem = nullptr;  ///< the offer in the slot; null: there is none, and the slot is hidden
    bool nextFree = false;                         ///< the next purchase in this slot costs nothing

    virtual void Init();
    /// Looks up what the shop offers in this slot at present, and shows it.
    virtual void UpdateItems();
    virtual void InitPriceCell();
    virtual void BuyClick();

    FIELDS(type, singleCell, priceCell, oldPriceCell, groupCell, buyButton, tooltipButton, priceOffText, limitText)

protected:
    /// Sets the text of the tooltip that explains the goods.
    virtual void ShowTooltip();
    /// Buys the slot's offer and shows the player what he got. Returns false if nothing was bought, for example because he has too little money.
    bool Buy();

private:
    void OnBuyClick(Lumora::UContent*, Lumora::FPointerEventData&) { BuyClick(); }
    void Confirm(const ItemBuffGroup& shownAward, const ItemGroup& shownPrice);
};

}  // namespace Vantorel
