// One of the two aids that are paid with coins: the portals of the first chapter, and a shower of stars. There once the player knows it.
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
    engine::Ref<Lumora::UButton> standsFor;  ///< an aid that does the same, in the same place: from when the player knows that one
    PropTypeNew givesWayTo = PropTypeNew::None;  ///< its slot

    void Refresh();

    void OnCreated() override;
    FIELDS(cost, prop, standsFor, givesWayTo)

private:
    void Use(Lumora::UContent* content, Lumora::FPointerEventData& data);
};

}  // namespace Vantorel
