// Explains a power-up of the battle display: opens the tooltip of its button while the mouse rests on the button, or when the player holds the
// button. Whoever holds it that long wants to read, not to pay: letting go then doesn't click the button. The component belongs on the button's own
// object.
#pragma once

#include "engine/canvas/PointerEvent.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "ui/framework/controls/UButton.h"

namespace Vantorel {

class PropTooltip final : public engine::Component, public engine::EventTaker {
public:
    float delay = 0.4f;  ///< seconds for which the mouse has to rest on the button, or the player has to hold it, before the tooltip opens

    void OnCreated() override;
    bool Takes(engine::EventKind kind) const override;
    void OnEvent(engine::EventKind kind, engine::EventData& event) override;
    FIELDS(delay)

private:
    engine::Routine OpenLater(bool isHeld);

    engine::Ref<Lumora::UButton> button_;
    engine::RoutineHandle opening_;
    bool hasExplained_ = false;  ///< whether the tooltip has opened during the present press
};

}  // namespace Vantorel
