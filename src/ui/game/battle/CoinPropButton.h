// The button of an aid that is paid with coins: the portals of the first chapter, or a shower of stars. Hidden until the player has unlocked it.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"

namespace Vantorel {

class CoinPropButton final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> self;
    engine::Ref<Lumora::UText> cost;
    PropsType prop = PropsType::None;
    /// The button of another aid at the same place: hidden while this one is visible. Null if there is none.
    engine::Ref<Lumora::UButton> standsFor;
    /// The aid of that other button. Once the player has unlocked it, this button is hidden instead.
    PropTypeNew givesWayTo = PropTypeNew::None;

    void Refresh();

    void OnCreated() override;
    FIELDS(cost, prop, standsFor, givesWayTo)

private:
    void Use(Lumora::UContent* content, Lumora::FPointerEventData& data);
};

}  // namespace Vantorel
