#include "ui/widgets/CT_Active.h"

#include "ui/controls/UComponent.h"
#include "ui/widgets/FController.h"

namespace Lumora {

bool CT_Active::TryInvoke(UWidget& widget, const std::string& controller, const FPage& page, bool isInstant) {
    if (onlyEditor || !(controllerName == controller)) return false;
    wait_.Stop();
    bool isActive = IsActiveOn(page);
    // If the page before has begun to hide the widget with an animation, that is cancelled, and the `Show` callbacks undo what it has changed.
    if (useAnim && isInstant && widget.CancelHide() && isActive) widget.InvokeCallback(EInvokeTime::Show, true);
    if (isInstant) widget.SetActive(isActive);
    else if (useAnim && isActive) widget.ShowWithActive(EInvokeTime::Show);
    else if (useAnim) widget.DeactiveWithAnim(delay, EInvokeTime::Hide);
    else if (isActive || delay <= 0 || !widget.IsActiveAndEnabled()) widget.SetActive(isActive);
    else wait_ = widget.Start(WaitForDeactive(&widget, delay));
    return true;
}

void CT_Active::Refresh(UWidget& widget) {
    const FController* controller = onlyEditor ? nullptr : FController::Around(widget, controllerName.controllerName);
    if (!controller) return;
    wait_.Stop();
    bool isActive = IsActiveOn(controller->CurrentPage());
    if (!useAnim) widget.SetActive(isActive);
    else if (isActive) widget.ShowWithActive(EInvokeTime::Show);
    else widget.DeactiveWithAnim(0, EInvokeTime::Hide);
}

void CT_Active::EndWait(UWidget& widget) {
    if (!wait_.IsRunning()) return;
    wait_.Stop();
    widget.SetActive(false);
}

bool CT_Active::IsActiveOn(const FPage& page) const { return selectPages.IsAnyPage() || selectPages.Contains(page.pageID); }

engine::Routine CT_Active::WaitForDeactive(engine::Ref<UWidget> widget, float seconds) {
    co_await engine::RealSeconds{seconds};
    if (widget) widget->SetActive(false);
}

}  // namespace Lumora
