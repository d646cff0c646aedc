// Disables the button on the same object for a while after each click, so that quick further clicks have no effect. Afterwards, and once at the
// start, it enables the button, even if the game has disabled it.
#pragma once

#include "ui/controls/UButton.h"

namespace Lumora {

class UCountDown;

class UClickProtector final : public engine::Component {
public:
    float protectionDuration = 1;  ///< seconds of real time for which the button is disabled after a click
    Ref<UCountDown> countDown;  ///< shows how long the button stays disabled; may be null

    void StartProtection();
    void EndProtection();

    void OnCreated() override;
    void OnFirstFrame() override { EndProtection(); }
    void OnDisabled() override;

    FIELDS(protectionDuration, countDown)

private:
    void OnClick(UContent* button, FPointerEventData& eventData);
    engine::Routine Protect();

    Ref<UButton> button_;
    engine::RoutineHandle protection_;
};

}  // namespace Lumora
