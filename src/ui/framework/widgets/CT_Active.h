// On which pages of a controller a widget is active. Leaving them may wait, and play the widget's hiding.
#pragma once

#include "engine/base/Fields.h"
#include "engine/scene/Routine.h"
#include "ui/framework/widgets/FControllerName.h"
#include "ui/framework/widgets/FSelectedPages.h"

namespace Lumora {

struct FPage;
class UWidget;

struct CT_Active {
    FControllerName controllerName;
    FSelectedPages selectPages;
    float delay = 0;          ///< seconds of real time before it goes
    bool useAnim = false;     ///< through the widget's show and hide callbacks
    bool onlyEditor = false;  ///< for authoring tools: without effect in the game
    FIELDS(controllerName, selectPages, delay, useAnim, onlyEditor)

    /// The controller turned to this page. False when the widget follows another one.
    bool TryInvoke(UWidget& widget, const std::string& controller, const FPage& page, bool isInstant);
    /// Takes the state of the page that is open now.
    void Refresh(UWidget& widget);
    void OnDestroy() { wait_.Stop(); }
    /// Who waits to go goes now: the widget, or something above it, was switched off.
    void EndWait(UWidget& widget);

private:
    bool IsActiveOn(const FPage& page) const;
    static engine::Routine WaitForDeactive(engine::Ref<UWidget> widget, float seconds);

    engine::RoutineHandle wait_;
};

}  // namespace Lumora
