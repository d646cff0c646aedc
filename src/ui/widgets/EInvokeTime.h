// The events of a widget, such as a click or its first frame, at which it calls the methods that its template names; see FStaticMethod.h.
#pragma once

#include "engine/base/Enum.h"

namespace Lumora {

enum class EInvokeTime {
    Click,
    Pressed,
    Released,
    Hover,
    Unhover,
    Selected,
    Deselected,
    DoubleClick,
    BeginLongPress,
    LongPress,
    EndLongPress,
    BeginDrag,
    Drag,
    EndDrag,
    Focus,
    Blur,
    Submit,
    Cancel,
    Show,
    Hide,
    Custom1,
    Custom2,
    Custom3,
    Custom4,
    Custom5,
    Custom6,
    User1,
    User2,
    User3,
    User4,
    User5,
    User6,
    Start,
    InvalidClick,
};
ENUM_NAMES(EInvokeTime, Click, Pressed, Released, Hover, Unhover, Selected, Deselected, DoubleClick, BeginLongPress, LongPress, EndLongPress,
           BeginDrag, Drag, EndDrag, Focus, Blur, Submit, Cancel, Show, Hide, Custom1, Custom2, Custom3, Custom4, Custom5, Custom6, User1, User2,
           User3, User4, User5, User6, Start, InvalidClick)

}  // namespace Lumora
