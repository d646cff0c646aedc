// A chest in the shop. A press on its price buys it at once, without a question. A few times a day the player can also get it for watching an advert.
#pragma once

#include "ui/game/meta/NormalItemCell.h"

namespace Vantorel {

class EggItemCell final : public NormalItemCell {
public:
    engine::Ref<Lumora::UButton> adButton;  ///< null if the template has none
    DisplayAreaType adType = DisplayAreaType::None;
    const cfg::Item::ShopItem* curAdItem = nullptr;

    void Init() override;
    void UpdateItems() override;
    void BuyClick() override;
    void AdClick(Lumora::UContent*, Lumora::FPointerEventData&);

    FIELDS_AND(NormalItemCell, adButton, adType)

protected:
    /// Explains the chest instead of its contents: which chip lies inside is a secret.
    void ShowTooltip() override;
};

}  // namespace Vantorel
