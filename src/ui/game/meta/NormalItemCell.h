// A slot of the shop. It shows what the shop table offers there now, and sells it after the player has confirmed.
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
    // Set by the template. All parts except `buyButton` may be null.
    DisplayAreaType type = DisplayAreaType::None;
    engine::Ref<SmallItem> singleCell, priceCell, oldPriceCell;
    engine::Ref<SmallItemGroup> groupCell;
    engine::Ref<Lumora::UButton> buyButton, tooltipButton;
    engine::Ref<Lumora::UText> priceOffText, limitText;

    engine::Ref<Lumora::UComponent> self;
    ItemBuffGroup award;
    ItemGroup price, oldPrice;                     ///< what the player pays now; the regular price
    const cfg::Item::ShopItem* curItem = nullptr;  ///< null: the slot is empty, and hidden
    bool nextFree = false;                         ///< the next purchase costs nothing

    virtual void Init();
    /// Shows what the slot offers now.
    virtual void UpdateItems();
    virtual void InitPriceCell();
    virtual void BuyClick();

    FIELDS(type, singleCell, priceCell, oldPriceCell, groupCell, buyButton, tooltipButton, priceOffText, limitText)

protected:
    /// Sets what the button "i" explains.
    virtual void ShowTooltip();
    /// Buys the offer, and shows the player what he got. False if nothing was bought.
    bool Buy();

private:
    void OnBuyClick(Lumora::UContent*, Lumora::FPointerEventData&) { BuyClick(); }
    void Confirm(const ItemBuffGroup& shownAward, const ItemGroup& shownPrice);
};

}  // namespace Vantorel
