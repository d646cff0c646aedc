// Short forms for clicks on buttons: `OnClick(*button, this, &PausePanel::OnRetryButtonClick)` calls a method without parameters.
#pragma once

#include <functional>

#include "ui/framework/controls/UContent.h"

namespace Vantorel {

/// Makes each click on the button call the method `operation` of `owner`. Removes the button's other click listeners.
template <class T>
void OnClick(Lumora::UContent& button, T* owner, void (T::*operation)()) {
    auto call = [owner, operation](Lumora::UContent*, Lumora::FPointerEventData&) { (owner->*operation)(); };
    button.onClick.SetListener(engine::Callback<Lumora::UContent*, Lumora::FPointerEventData&>(owner, call));
}

/// Enables the button, or turns it grey. A press on a grey button only calls `sayWhyNot`, which tells the player why it is disabled.
void SetUsable(Lumora::UContent& button, bool isUsable, std::function<void()> sayWhyNot);
/// Enables the button, or turns it grey. A press on a grey button only shows a toast that tells why; `whyNot` is the key of its text.
void SetUsable(Lumora::UContent& button, bool isUsable, const char* whyNot);

}  // namespace Vantorel
