// The slot of a chest in the shop. A press on the price buys the chest immediately, without asking the player to confirm. He can also get a limited
// number of chests a day for watching adverts.
#pragma once

#include "panels/meta/NormalItemCell.h"

namespace Vantorel {

class EggItemCell final : public NormalItemCell {
public:
    engine::Ref<Lumora::UButton> adButton;  ///< starts an advert, after which the player gets the chest for free; may be null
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
