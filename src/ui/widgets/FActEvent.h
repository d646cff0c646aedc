// Two methods that an `FController` calls when it changes its page (state): `method` for a change from a page in `condFrom` to a page in `condTo`,
// `reverseMethod` for a change back. By default only `method` is enabled.
#pragma once

#include "ui/widgets/FPage.h"
#include "ui/widgets/FSelectedPages.h"
#include "ui/widgets/FStaticMethod.h"

namespace Lumora {

struct FActEvent {
    FSelectedPages condFrom, condTo;
    bool enabledMethod = true;
    FStaticMethod method;
    bool enabledReverseMethod = false;
    FStaticMethod reverseMethod;
    FIELDS(condFrom, condTo, enabledMethod, method, enabledReverseMethod, reverseMethod)

    FActEvent() = default;
    explicit FActEvent(const std::string& methodName) : method(methodName), reverseMethod(methodName) {}

    /// Calls `method` if it is enabled and meant for this change of the controller's page (state): `last` has to be in `condFrom`, and `current` in
    /// `condTo`. An empty condition accepts every page. Returns whether `method` was called.
    bool TryInvoke(UWidget& widget, const FPage& last, const FPage& current, bool isInstant);
    bool TryReverseInvoke(UWidget& widget, const FPage& last, const FPage& current, bool isInstant);
};

}  // namespace Lumora
