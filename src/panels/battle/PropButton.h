// The button of a power-up at the bottom of the battle display. It shows how many of the power-up the player has, or its price, or that it is free,
// locked or used up.
#pragma once

#include "battle/PropsManager.h"
#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class PropButton final : public engine::Component {
public:
    /// The page of the button's controller "state" while the player has too little for the price. The pages before it are those of `PropState`.
    static constexpr int TOO_DEAR = static_cast<int>(PropState::locked) + 1;

    engine::Ref<Lumora::UButton> self;
    engine::Ref<Lumora::UImage> image, coinIcon;
    engine::Ref<Lumora::UText> coinCost, propNum;
    PropTypeNew prop = PropTypeNew::None;

    void Init();
    void Refresh();
    /// Returns whether the tutorial of this power-up should start now: the power-up is new to the player, and of use on the present field. If so,
    /// also makes one use free.
    bool NeedGuide() { return Slot().NeedGuide(); }

    void OnCreated() override;
    FIELDS(image, coinIcon, coinCost, propNum, prop)

private:
    PropRT& Slot() const { return PropsManager::Instance()->GetRT(prop); }
    void Use(Lumora::UContent* content, Lumora::FPointerEventData& data);
};

}  // namespace Vantorel
