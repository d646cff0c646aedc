#include "panels/Clicks.h"

#include "core/PanelPort.h"

namespace Vantorel {

void SetUsable(Lumora::UContent& button, bool isUsable, std::function<void()> sayWhyNot) {
    button.TryChangePage("grey", isUsable ? 0 : 1, true);
    button.SetInteractable(isUsable);
    auto say = [sayWhyNot = std::move(sayWhyNot)](Lumora::UContent*, Lumora::FPointerEventData&) { sayWhyNot(); };
    button.onInvalidClick.SetListener(engine::Callback<Lumora::UContent*, Lumora::FPointerEventData&>(say));
}

void SetUsable(Lumora::UContent& button, bool isUsable, const char* whyNot) {
    SetUsable(button, isUsable, [whyNot] { PanelPort::Get().OpenFlyHint(whyNot, true, 2); });
}

}  // namespace Vantorel
