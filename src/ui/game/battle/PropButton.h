// The button of an aid on the shelf of the battle display. It shows how many the player has, or what one costs.
#pragma once

#include "battle/PropsManager.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"

namespace Vantorel {

class PropButton final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> self;
    engine::Ref<Lumora::UImage> image, coinIcon;
    engine::Ref<Lumora::UText> coinCost, propNum;
    PropTypeNew prop = PropTypeNew::None;

    void Init();
    void Refresh();
    /// Whether the aid is new to the player and the field dangerous enough to introduce it.
    bool NeedGuide() { return Slot().NeedGuide(); }

    void OnCreated() override;
    FIELDS(image, coinIcon, coinCost, propNum, prop)

private:
    PropRT& Slot() const { return PropsManager::Instance()->GetRT(prop); }
    void Use(Lumora::UContent* content, Lumora::FPointerEventData& data);
};

}  // namespace Vantorel
