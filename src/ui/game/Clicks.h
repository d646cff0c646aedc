// For who needs to know nothing of a click but that it came: `OnClick(*button, this, &PausePanel::GoOn)`.
#pragma once

#include <functional>

#include "ui/framework/controls/UContent.h"

namespace Vantorel {

/// In place of all that listened to the button.
template <class T>
void OnClick(Lumora::UContent& button, T* owner, void (T::*operation)()) {
    auto call = [owner, operation](Lumora::UContent*, Lumora::FPointerEventData&) { (owner->*operation)(); };
    button.onClick.SetListener(engine::Callback<Lumora::UContent*, Lumora::FPointerEventData&>(owner, call));
}

/// A grey button takes no clicks: a press on it says why.
void SetUsable(Lumora::UContent& button, bool isUsable, std::function<void()> sayWhyNot);
/// The reason is a text's key.
void SetUsable(Lumora::UContent& button, bool isUsable, const char* whyNot);

}  // namespace Vantorel
