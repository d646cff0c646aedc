#include "ui/widgets/UFollowZoom.h"

#include <cmath>

namespace Lumora {

REGISTER_COMPONENT(UFollowZoom)

void UFollowZoom::SetBaseParentSize(Vector2 size) {
    if ((size - baseParentSize_).SquaredLength() < 1e-10f) return;
    baseParentSize_ = size;
    RefreshZoom();
}

void UFollowZoom::SetAspectRatio(bool isKept) {
    if (aspectRatio_ == isKept) return;
    aspectRatio_ = isKept;
    RefreshZoom();
}

void UFollowZoom::Follow(UWidget* widget) {
    if (parentWidget_) parentWidget_->onSizeChanged.RemoveListener(this, &UFollowZoom::OnParentSizeChanged);
    parentWidget_ = widget;
    if (widget) widget->onSizeChanged.AddListener(this, &UFollowZoom::OnParentSizeChanged);
    RefreshZoom();
}

void UFollowZoom::OnEnabled() {
    const engine::Object* above = GetObject().Parent();
    Follow(above ? above->Get<UWidget>() : nullptr);
}
void UFollowZoom::OnDisabled() { Follow(nullptr); }
void UFollowZoom::OnParentChanged() {
    if (IsActiveAndEnabled()) OnEnabled();
}

float UFollowZoom::SnapValue(float value) const {
    for (const FZoomSnap& snap : zoomSnapList)
        if (snap.minScale <= value && value <= snap.maxScale) return snap.targetScale;
    return value;
}

Vector3 UFollowZoom::Zoom() const {
    if (!parentWidget_) return {1, 1, 1};
    Vector2 size = parentWidget_->RectSize();
    float x = baseParentSize_.x == 0 ? 1 : size.x / baseParentSize_.x, y = baseParentSize_.y == 0 ? 1 : size.y / baseParentSize_.y;
    if (aspectRatio_) x = y = std::abs(x - 1) > std::abs(y - 1) ? x : y;
    return {SnapValue(x), SnapValue(y), 1};
}

void UFollowZoom::RefreshZoom() {
    if (dynamic_cast<engine::RectTransform*>(&GetTransform())) GetTransform().SetLocalScale(Zoom());
}

}  // namespace Lumora
