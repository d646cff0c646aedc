// Short forms for clicks on buttons: `OnClick(*button, this, &PausePanel::OnRetryButtonClick)` calls a method without parameters.
#pragma once

#include <functional>

#include "ui/framework/controls/UContent.h"

namespace Vantorel {

/// Calls `operation` at each click. Removes all other click listeners of the button.
template <class T>
void OnClick(Lumora::UContent& button, T* owner, void (T::*operation)()) {
    auto call = [owner, operation](Lumora::UContent*, Lumora::FPointerEventData&) { (owner->*operation)(); };
    button.onClick.SetListener(engine::Callback<Lumora::UContent*, Lumora::FPointerEventData&>(owner, call));
}

/// Enables the button, or turns it grey. A grey button takes no clicks: a press on it calls `sayWhyNot`.
void SetUsable(Lumora::UContent& button, bool isUsable, std::function<void()> sayWhyNot);
/// The same; a press on the grey button shows a toast with the text of the key `whyNot`.
void SetUsable(Lumora::UContent& button, bool isUsable, const char* whyNot);

}  // namespace Vantorel
