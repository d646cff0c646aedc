// A slot of the shop: shows what the shop table offers there now, and sells it after a question.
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
    // Set by the template; it may leave out each of the parts.
    DisplayAreaType type = DisplayAreaType::None;
    engine::Ref<SmallItem> singleCell, priceCell, oldPriceCell;
    engine::Ref<SmallItemGroup> groupCell;
    engine::Ref<Lumora::UButton> buyButton, tooltipButton;
    engine::Ref<Lumora::UText> priceOffText, limitText;

    engine::Ref<Lumora::UComponent> self;
    ItemBuffGroup award;
    ItemGroup price, oldPrice;                     ///< to pay; and what it costs when it isn't free
    const cfg::Item::ShopItem* curItem = nullptr;  ///< null: the slot is empty, and hidden
    bool nextFree = false;                         ///< the next purchase costs nothing

    virtual void Init();
    /// Shows what the slot offers now.
    virtual void UpdateItems();
    virtual void InitPriceCell();
    virtual void BuyClick();

    FIELDS(type, singleCell, priceCell, oldPriceCell, groupCell, buyButton, tooltipButton, priceOffText, limitText)

protected:
    /// What the "i" tells of.
    virtual void ShowTooltip();
    /// Returns whether it was bought; then the player sees what is in it.
    bool Buy();

private:
    void OnBuyClick(Lumora::UContent*, Lumora::FPointerEventData&) { BuyClick(); }
    void Confirm(const ItemBuffGroup& shownAward, const ItemGroup& shownPrice);
};

}  // namespace Vantorel
