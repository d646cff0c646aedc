// A chest in the shop. A press on its price buys it at once, without a question. A few times a day the player can also get it for watching an advert.
#pragma once

#include "ui/game/meta/NormalItemCell.h"

namespace Vantorel {

class EggItemCell final : public NormalItemCell {
public:
    engine::Ref<Lumora::UButton> adButton;  ///< gives the chest for watching an advert; may be null
    DisplayAreaType adType = DisplayAreaType::None;
    const cfg::Item::ShopItem* curAdItem = nullptr;

    void Init() override;
    void UpdateItems() override;
    void BuyClick() override;
    void AdClick(Lumora::UContent*, Lumora::FPointerEventData&);

    FIELDS_AND(NormalItemCell, adButton, adType)

protected:
    /// Sets a tooltip that explains the chest, but not its contents: which chip lies inside is a secret.
    void ShowTooltip() override;
};

}  // namespace Vantorel
