// The slot of a chest in the shop. A press on the price buys the chest immediately, without a question. A limited number of times a day the player
// can also get the chest for watching an advert.
#pragma once

#include "ui/game/meta/NormalItemCell.h"

namespace Vantorel {

class EggItemCell final : public NormalItemCell {
public:
    engine::Ref<Lumora::UButton> adButton;  ///< starts an advert that pays with the chest; may be null
    DisplayAreaType adType = DisplayAreaType::None;
    const cfg::Item::ShopItem* curAdItem = nullptr;

    void Init() override;
    void UpdateItems() override;
    void BuyClick() override;
    void AdClick(Lumora::UContent*, Lumora::FPointerEventData&);

    FIELDS_AND(NormalItemCell, adButton, adType)

protected:
    /// Sets the text of the tooltip: it explains the chest, but doesn't tell which goods the chest contains.
    void ShowTooltip() override;
};

}  // namespace Vantorel
