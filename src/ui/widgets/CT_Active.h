// Activates a widget on some pages of an `FController`, and deactivates it on all others. Pages are named states, such as "normal" and "pressed". A
// deactivation can be delayed, and can play an animation.
#pragma once

#include "engine/base/Fields.h"
#include "engine/scene/Routine.h"
#include "ui/widgets/FControllerName.h"
#include "ui/widgets/FSelectedPages.h"

namespace Lumora {

struct FPage;
class UWidget;

struct CT_Active {
    FControllerName controllerName;
    FSelectedPages selectPages;
    float delay = 0;  ///< seconds of real time by which a deactivation is delayed
    /// True: the widget plays its hiding animation (`EInvokeTime::Hide`) in the `delay` seconds before it is deactivated. If `delay` is 0, there is
    /// no animation.
    bool useAnim = false;
    bool onlyEditor = false;  ///< true: the game ignores this entry; only authoring tools use it
    FIELDS(controllerName, selectPages, delay, useAnim, onlyEditor)

    /// Activates or deactivates the widget for `page`, the new state of the `FController` named `controller`. Returns false if the widget follows
    /// another controller.
    bool TryInvoke(UWidget& widget, const std::string& controller, const FPage& page, bool isInstant);
    /// Activates or deactivates the widget for the current state of the `FController`, without the `delay`.
    void Refresh(UWidget& widget);
    void OnDestroy() { wait_.Stop(); }
    /// If a delayed deactivation is pending, deactivates the widget immediately. Called when the widget is disabled before the `delay` has passed.
    void EndWait(UWidget& widget);

private:
    bool IsActiveOn(const FPage& page) const;
    static engine::Routine WaitForDeactive(engine::Ref<UWidget> widget, float seconds);

    engine::RoutineHandle wait_;
};

}  // namespace Lumora
