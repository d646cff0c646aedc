// What a controller does when it turns from some of its pages to others, and when it turns back.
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

    /// False when this is not its turn.
    bool TryInvoke(UWidget& widget, const FPage& last, const FPage& current, bool isInstant);
    bool TryReverseInvoke(UWidget& widget, const FPage& last, const FPage& current, bool isInstant);
};

}  // namespace Lumora
