#include "ui/controls/RedDotBinding.h"

#include <utility>

#include "ui/controls/UComponent.h"
#include "ui/core/Utils.h"
#include "ui/widgets/RedDotMgr.h"

namespace Lumora {

void RedDotBinding::SetKey(UComponent& control, std::string& current, const std::string& key) {
    if (current == key) return;
    bool hasStarted = control.HasStarted();
    if (hasStarted) {
        Unregister(control);
        Hide();
        isShown_ = false;
    }
    current = key;
    if (hasStarted) Start(control);
}

void RedDotBinding::Start(UComponent& control) {
    if (redKey_.empty()) {
        // Without a key, only `Show` decides. A marker that was copied along with the control is removed.
        if (!isShown_) Hide();
        control.TryChangePage(Defines::C_REDDOT, isShown_ ? Defines::C_REDDOT_ENABLED : Defines::C_REDDOT_DISABLED, true);
        return;
    }
    if (Utils::IsEmpty(templateKey_) && !control.GetController(Defines::C_REDDOT)) return;  // neither a marker nor a controller could show it
    enabledRedDot_ = true;
    RedDotMgr::RegisterWidgetForRedDot(&control, redKey_);
}

void RedDotBinding::Show(UComponent& control, bool isShown) {
    isShown_ = isShown;
    if (!isShown) Hide();
    else if (!redDot_ && !Utils::IsEmpty(templateKey_))
        redDot_ = RedDotMgr::TryGetFromPool(templateKey_, &control.GetObject(), enabledCustomRedDotData ? &customRedDotData : nullptr);
    control.TryChangePage(Defines::C_REDDOT, isShown ? Defines::C_REDDOT_ENABLED : Defines::C_REDDOT_DISABLED);
}

/// Returns the marker to its pool.
void RedDotBinding::Hide() {
    if (UComponent* marker = std::exchange(redDot_, nullptr).Get()) RedDotMgr::SetToPool(templateKey_, marker);
}

void RedDotBinding::Unregister(UComponent& control) {
    if (std::exchange(enabledRedDot_, false)) RedDotMgr::UnRegisterWidgetForRedDot(&control, redKey_);
}

void RedDotBinding::Release(UComponent& control) {
    Unregister(control);
    if (UComponent* marker = std::exchange(redDot_, nullptr).Get()) marker->DestroySafely();
}

}  // namespace Lumora
