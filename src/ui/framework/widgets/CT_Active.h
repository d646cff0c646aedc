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
    float delay = 0;  ///< seconds of real time by which a deactivation is delayed
    bool useAnim = false;  ///< runs the callbacks that templates bind to `Show` and `Hide`, which usually play an animation
    bool onlyEditor = false;  ///< for authoring tools; has no effect in the game
    FIELDS(controllerName, selectPages, delay, useAnim, onlyEditor)

    /// Called when the controller named `controller` has turned to `page`: activates or deactivates the widget. Returns false if the widget follows
    /// another controller.
    bool TryInvoke(UWidget& widget, const std::string& controller, const FPage& page, bool isInstant);
    /// Activates or deactivates the widget according to the current page of its controller.
    void Refresh(UWidget& widget);
    void OnDestroy() { wait_.Stop(); }
    /// Deactivates the widget at once if a delayed deactivation is waiting. Called when the widget, or an object above it, becomes inactive
    /// meanwhile.
    void EndWait(UWidget& widget);

private:
    bool IsActiveOn(const FPage& page) const;
    static engine::Routine WaitForDeactive(engine::Ref<UWidget> widget, float seconds);

    engine::RoutineHandle wait_;
};

}  // namespace Lumora
