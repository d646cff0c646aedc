// A cell that sells a power-up before a level starts. The player can buy one power-up after each `Init`.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class BuyPropButton final : public engine::Component {
public:
    engine::Ref<Lumora::UImage> item, icon, bg;
    engine::Ref<Lumora::UText> title, soldout;
    engine::Ref<Lumora::UButton> button, tooltipBtn;

    /// Offers one item of type `getItem` for `cost` items of type `buyItem`.
    void Init(ItemType getItem, ItemType buyItem, int cost);
    void Clear();
    void OnButtonClick(Lumora::UContent* content, Lumora::FPointerEventData& data);

    void OnCreated() override;
    FIELDS()

private:
    bool CanPay() const;
    /// Makes the price and the button show whether the player can pay. Also called when the player's items change.
    void ShowWhetherPayable();

    ItemType getItem_{}, buyItem_{};
    int buyCost_ = 0;
    bool isBought_ = false;
};

}  // namespace Vantorel
