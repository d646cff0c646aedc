// A chest in the shop: bought at once, and opened by an advert as often as a day allows.
#pragma once

#include "ui/game/meta/NormalItemCell.h"

namespace Vantorel {

class EggItemCell final : public NormalItemCell {
public:
    engine::Ref<Lumora::UButton> adButton;  ///< the template may leave it out
    DisplayAreaType adType = DisplayAreaType::None;
    const cfg::Item::ShopItem* curAdItem = nullptr;

    void Init() override;
    void UpdateItems() override;
    void BuyClick() override;
    void AdClick(Lumora::UContent*, Lumora::FPointerEventData&);

    FIELDS_AND(NormalItemCell, adButton, adType)

protected:
    /// Which chip lies inside is a secret, also of the bubble.
    void ShowTooltip() override;
};

}  // namespace Vantorel
