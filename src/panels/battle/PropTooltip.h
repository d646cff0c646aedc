// Explains a power-up of the battle display: opens the tooltip of its button while the mouse rests on the button, or when the player holds the
// button. A player who holds it that long wants to read, not to pay: letting go then doesn't click the button.
//
// The button's own tooltip modes (`ETooltipMode`) don't suffice: a button has only one of them, and none works while the button is grey.
//
// The component belongs on the button's own object. In the template it stands before the `UButton`, so that it gets each click first.
#pragma once

#include "engine/canvas/PointerEvent.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

class PropTooltip final : public engine::Component, public engine::EventTaker {
public:
    void OnCreated() override;
    bool Takes(engine::EventKind kind) const override;
    void OnEvent(engine::EventKind kind, engine::EventData& event) override;
    FIELDS()

private:
    engine::Routine OpenLater();

    engine::Ref<Lumora::UButton> button_;
    engine::RoutineHandle opening_;
    bool hasExplained_ = false;  ///< whether the tooltip has opened since the button was pressed
};

}  // namespace Vantorel
