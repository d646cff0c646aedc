// Makes a widget active on some pages of a controller, and inactive on all others. Deactivation can be delayed, and can play an animation.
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
    float delay = 0;          ///< seconds of real time before it is deactivated
    bool useAnim = false;     ///< runs the callbacks that are bound to `Show` and `Hide`
    bool onlyEditor = false;  ///< for authoring tools; has no effect in the game
    FIELDS(controllerName, selectPages, delay, useAnim, onlyEditor)

    /// Called when `controller` has turned to `page`: activates or deactivates the widget. Returns false if it follows another controller.
    bool TryInvoke(UWidget& widget, const std::string& controller, const FPage& page, bool isInstant);
    /// Applies the state for the controller's current page.
    void Refresh(UWidget& widget);
    void OnDestroy() { wait_.Stop(); }
    /// Carries out a delayed deactivation at once. Called when the widget, or an object above it, is switched off meanwhile.
    void EndWait(UWidget& widget);

private:
    bool IsActiveOn(const FPage& page) const;
    static engine::Routine WaitForDeactive(engine::Ref<UWidget> widget, float seconds);

    engine::RoutineHandle wait_;
};

}  // namespace Lumora
