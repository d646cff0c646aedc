#include "ui/widgets/ULayoutBox.h"

namespace Lumora {

REGISTER_COMPONENT(ULayoutBox)

void ULayoutBox::OnInit() {
    UWidget::OnInit();
    layoutTool_.Init(this, GetRectTransform(), GetRectTransform());
    layoutTool_.isVirtual = false;
    offsetTool_.Init(this, {this, &ULayoutBox::RefreshOffset});
}

void ULayoutBox::OnEnableInRuntime() {
    UWidget::OnEnableInRuntime();
    offsetTool_.Enable();
}

void ULayoutBox::OnWidgetDestroy() {
    offsetTool_.End();
    layoutTool_.End();
    UWidget::OnWidgetDestroy();
}

void ULayoutBox::CalculateLayout() {
    layoutTool_.PrepareLayout();
    layoutTool_.CalculateLayout();
}

void ULayoutBox::SetLayout() {
    if (selfAdaptive_) TakeTargetSize();
    layoutTool_.SetLayout();
    if (offsetTool_.enabledOffset) RefreshOffset();
}

void ULayoutBox::RefreshOffset() {
    if (!layoutTool_.ValidCacheTrans()) return;
    const engine::RectTransform& rect = *GetRectTransform();
    offsetTool_.DoGeneralOffset(layoutTool_.GetChildren(), 0, rect, rect, layoutTool_);
}

void ULayoutBox::SetSelfAdaptive(bool isOn) {
    if (selfAdaptive_ == isOn) return;
    selfAdaptive_ = isOn;
    if (isOn) TakeTargetSize();
}

void ULayoutBox::OnRectChanged() {
    UWidget::OnRectChanged();
    if (IsActiveAndEnabled() && IsRootLayoutWidget() && layoutTool_.ValidCacheTrans()) SetLayoutDirty();
}

}  // namespace Lumora
