#include "ui/controls/U2DSlider.h"

#include "engine/canvas/RectTransform.h"
#include "ui/core/SetPropertyUtility.h"

namespace Lumora {

REGISTER_COMPONENT(U2DSlider)

void U2DSlider::ListFields(engine::FieldList& list) {
    UContent::ListFields(list);
    list.Add("handlePath_, value, valueY", handlePath_, value_.x, value_.y);
}

void U2DSlider::CacheInRuntime() {
    UContent::CacheInRuntime();
    handle_ = FindPart<UWidget>(handlePath_);
}
void U2DSlider::OnEnableInRuntime() {
    UContent::OnEnableInRuntime();
    UpdateVisuals();
}
void U2DSlider::StartInRuntime() {
    UContent::StartInRuntime();
    UpdateVisuals();
}
void U2DSlider::OnRectChanged() {
    UContent::OnRectChanged();
    UpdateVisuals();
}
void U2DSlider::ClearEvent() {
    UContent::ClearEvent();
    onValueChanged.ClearListener();
}

void U2DSlider::Set(Vector2 value, bool sendCallback) {
    if (!SetProperty(value_, {engine::Clamp01(value.x), engine::Clamp01(value.y)})) return;
    UpdateVisuals();
    if (sendCallback) onValueChanged.Invoke(value_.x, value_.y);
}

void U2DSlider::UpdateVisuals() {
    engine::RectTransform* rect = HasStarted() && handle_ ? handle_->GetRectTransform() : nullptr;
    if (!rect) return;
    rect->SetAnchors({0, 0}, {0, 0});
    Vector2 size = RectSize();
    handle_->SetAnchoredPosition({value_.x * size.x, value_.y * size.y});
}

void U2DSlider::OnPress(FPointerEventData& eventData) {
    UContent::OnPress(eventData);
    OnFollow(eventData);
}

void U2DSlider::OnFollow(FPointerEventData& eventData) {
    const engine::RectTransform* rect = GetRectTransform();
    Vector2 place;
    if (!ReactsTo(eventData) || !rect || !rect->ScreenToLocal(eventData.Position(), eventData.PressEventCamera(), place)) return;
    const engine::Rect& area = rect->GetRect();
    if (area.width <= 0 || area.height <= 0) return;
    SetValue((place.x - area.x) / area.width);
    SetValueY((place.y - area.y) / area.height);
}

}  // namespace Lumora
