// Two methods that an `FController` calls when it changes its page, that is, its state: `method` for a change from a page in `condFrom` to one in
// `condTo`, and `reverseMethod` for the way back.
#pragma once

#include "ui/framework/widgets/FPage.h"
#include "ui/framework/widgets/FSelectedPages.h"
#include "ui/framework/widgets/FStaticMethod.h"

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

    /// Called after an `FController` has changed from the page (state) `last` to `current`. If `method` is enabled, `condFrom` contains `last` and
    /// `condTo` contains `current`, calls `method` and returns true.
    bool TryInvoke(UWidget& widget, const FPage& last, const FPage& current, bool isInstant);
    bool TryReverseInvoke(UWidget& widget, const FPage& last, const FPage& current, bool isInstant);
};

}  // namespace Lumora
