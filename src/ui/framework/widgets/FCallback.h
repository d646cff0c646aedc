// A method bound to one moment of a widget.
#pragma once

#include "ui/framework/widgets/EInvokeTime.h"
#include "ui/framework/widgets/FStaticMethod.h"

namespace Lumora {

struct FCallback {
    EInvokeTime invokeTime = EInvokeTime::Click;
    FStaticMethod staticMethod;
    FIELDS(invokeTime, staticMethod)
};

}  // namespace Lumora
