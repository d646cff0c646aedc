// A method that a widget calls at one of its events, such as a click. Templates list such methods in the widget's field "callbackEvents".
#pragma once

#include "ui/widgets/EInvokeTime.h"
#include "ui/widgets/FStaticMethod.h"

namespace Lumora {

struct FCallback {
    EInvokeTime invokeTime = EInvokeTime::Click;
    FStaticMethod staticMethod;
    FIELDS(invokeTime, staticMethod)
};

}  // namespace Lumora
