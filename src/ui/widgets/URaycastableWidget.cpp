#include "ui/widgets/URaycastableWidget.h"

#include "engine/canvas/Canvas.h"
#include "ui/core/CanvasUpdateMgr.h"

namespace Lumora {

int URaycastableWidget::Depth() const { return canvasRenderer_ ? canvasRenderer_->AbsoluteDepth() : -1; }

bool URaycastableWidget::Raycast(Vector2, const engine::Camera*) const { return IsActiveAndEnabled(); }

void URaycastableWidget::CacheInRuntime() {
    UWidget::CacheInRuntime();
    canvasRenderer_ = &GetObject().GetOrAdd<engine::CanvasRenderer>();
}

void URaycastableWidget::SetRaycastTarget(bool isTarget) {
    if (raycastTarget_ == isTarget) return;
    raycastTarget_ = isTarget;
    if (isTarget) Register();
    else Unregister();
}

void URaycastableWidget::Register() {
    if (!raycastTarget_ || !IsActiveAndEnabled() || !WasEnabled()) return;  // `OnEnableInRuntime` will do it
    engine::Canvas* canvas = GetCanvas();
    if (registeredAt_.Get() == canvas) return;
    Unregister();
    registeredAt_ = canvas;
    RaycastMgr::RegisterRaycastableWidgetForCanvas(canvas, this);
}

void URaycastableWidget::Unregister() {
    RaycastMgr::UnRegisterRaycastableWidgetForCanvas(registeredAt_.Get(), this);
    registeredAt_ = nullptr;
}

void URaycastableWidget::OnEnableInRuntime() {
    UWidget::OnEnableInRuntime();
    Register();
}

void URaycastableWidget::OnDisableInRuntime() {
    UWidget::OnDisableInRuntime();
    Unregister();
}

void URaycastableWidget::OnBeforeParentChange() {
    Unregister();
    UWidget::OnBeforeParentChange();
}

void URaycastableWidget::OnParentChanged() {
    UWidget::OnParentChanged();
    Register();
}

void URaycastableWidget::OnCanvasChanged() {
    UWidget::OnCanvasChanged();
    if (!registeredAt_ || GetCanvas() != registeredAt_.Get()) Unregister();
    Register();
}

}  // namespace Lumora
