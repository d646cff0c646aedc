// For who needs to know nothing of a click but that it came: `OnClick(*button, this, &PausePanel::GoOn)`.
#pragma once

#include "ui/framework/controls/UContent.h"

namespace Vantorel {

/// In place of all that listened to the button.
template <class T>
void OnClick(Lumora::UContent& button, T* owner, void (T::*operation)()) {
    auto call = [owner, operation](Lumora::UContent*, Lumora::FPointerEventData&) { (owner->*operation)(); };
    button.onClick.SetListener(engine::Callback<Lumora::UContent*, Lumora::FPointerEventData&>(owner, call));
}

/// A grey button takes no clicks.
inline void SetUsable(Lumora::UContent& button, bool isUsable) {
    button.TryChangePage("grey", isUsable ? 0 : 1, true);
    button.SetInteractable(isUsable);
}

}  // namespace Vantorel
