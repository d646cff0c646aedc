// A method that a controller calls when it turns from one of the pages in `condFrom` to one in `condTo`, and another one for the way back.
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

    /// Called after the controller has turned from the page `last` to `current`. If `condFrom` and `condTo` contain these pages, calls `method` and
    /// returns true.
    bool TryInvoke(UWidget& widget, const FPage& last, const FPage& current, bool isInstant);
    bool TryReverseInvoke(UWidget& widget, const FPage& last, const FPage& current, bool isInstant);
};

}  // namespace Lumora
