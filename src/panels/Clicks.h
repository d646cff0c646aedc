// Shorthands for buttons: `OnClick(*button, this, &PausePanel::OnRetryButtonClick)` makes a method without parameters the button's only click
// listener. `SetUsable` enables a button, or disables it and turns it grey.
#pragma once

#include <functional>

#include "ui/controls/UContent.h"

namespace Vantorel {

/// Makes each click on the button call the method `operation` of `owner`. Removes the button's other click listeners.
template <class T>
void OnClick(Lumora::UContent& button, T* owner, void (T::*operation)()) {
    auto call = [owner, operation](Lumora::UContent*, Lumora::FPointerEventData&) { (owner->*operation)(); };
    button.onClick.SetListener(engine::Callback<Lumora::UContent*, Lumora::FPointerEventData&>(owner, call));
}

/// Enables the button, or disables it and turns it grey. A press on the grey button only calls `sayWhyNot`, which should tell the player why he can't
/// use the button.
void SetUsable(Lumora::UContent& button, bool isUsable, std::function<void()> sayWhyNot);
/// Enables the button, or disables it and turns it grey. A press on the grey button only shows a toast that tells the player why he can't use the
/// button. `whyNot`: the key of the toast's text, a literal; it isn't copied.
void SetUsable(Lumora::UContent& button, bool isUsable, const char* whyNot);

}  // namespace Vantorel
