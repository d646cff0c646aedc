#include "ui/widgets/URotationRect.h"

#include <utility>

#include "ui/core/ExtensionMethod.h"
#include "ui/widgets/EventListeners.h"

namespace Lumora {

REGISTER_COMPONENT(URotationRect)

void URotationRect::OnInit() {
    UContentHost::OnInit();
    MakeContent(GetObject());
    engine::RectTransform* rect = content_ ? content_->GetRectTransform() : nullptr;
    if (rect) rect->SetAnchoredPosition({});
    if (rect && fillSize_) ExtensionMethod::AnchorFill(*rect);
    rotateTool_.Init(this, rect);
    ScrollEventListener::Get(GetObject()).onScroll = {this, [this](FPointerEventData& eventData) { rotateTool_.OnScroll(eventData); }};
    TakeDrags(DragEventListener::Get(GetObject()));
}

void URotationRect::OnEnableInRuntime() {
    UContentHost::OnEnableInRuntime();
    CheckDirty();
    rotateTool_.Enable();
}

void URotationRect::OnDisableInRuntime() {
    rotateTool_.Disable();
    UContentHost::OnDisableInRuntime();
}

void URotationRect::OnWidgetDestroy() {
    rotateTool_.End();
    UContentHost::OnWidgetDestroy();
}

void URotationRect::CheckDirty() {
    if (const auto angle = std::exchange(pendingAngle_, {})) rotateTool_.GoToAngle(*angle, true);
}

void URotationRect::GoToAngle(float angle, bool isInstant) {
    pendingAngle_.reset();
    if (IsActiveAndEnabled()) rotateTool_.GoToAngle(angle, isInstant);
    else pendingAngle_ = angle;
}

void URotationRect::SetRotateDisabled(bool isDisabled) {
    rotateTool_.Stop();
    rotateTool_.rotateDisabled = isDisabled;
}

void URotationRect::CalculateLayout() {
    if (content_) CanvasUpdateMgr::MeasureLayout(content_.Get());
}

void URotationRect::SetLayout() {
    if (content_) CanvasUpdateMgr::PlaceLayout(content_.Get());
    rotateTool_.FinishLayout();
}

}  // namespace Lumora
