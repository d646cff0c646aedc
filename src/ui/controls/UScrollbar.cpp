#include "ui/controls/UScrollbar.h"

#include <algorithm>

#include "engine/canvas/EventSystem.h"
#include "engine/canvas/RectTransform.h"
#include "ui/core/SetPropertyUtility.h"

namespace Lumora {

REGISTER_COMPONENT(UScrollbar)

void UScrollbar::ListFields(engine::FieldList& list) {
    UBarContent::ListFields(list);
    list.Add("handlePath_, value_, size_, fixedSize, stepSize", handlePath_, value_, size_, fixedSize, stepSize);
}

void UScrollbar::CacheInRuntime() {
    UBarContent::CacheInRuntime();
    handle_ = FindPart<UWidget>(handlePath_);
}

void UScrollbar::ClearEvent() {
    UBarContent::ClearEvent();
    onValueChanged.ClearListener();
}

void UScrollbar::Set(float value, bool sendCallback) {
    if (!SetProperty(value_, engine::Clamp01(value))) return;
    Redraw();
    if (sendCallback) onValueChanged.Invoke(value_);
}

void UScrollbar::SetHandleSize(float size) {
    if (!fixedSize && SetProperty(size_, engine::Clamp01(size))) Redraw();
}

void UScrollbar::SetValueWithParams(float value, float size, bool sendCallback) {
    value_ = engine::Clamp01(value);
    if (!fixedSize) size_ = engine::Clamp01(size);
    Redraw();
    if (sendCallback) onValueChanged.Invoke(value_);
}

float UScrollbar::HandleShare() const { return std::max(size_, shape_.BorderShare(Length(), 2)); }

void UScrollbar::UpdateVisuals() {
    if (!handle_) return;
    float share = HandleShare(), start = value_ * (1 - share);
    shape_.Place(*handle_, shape_.Flipped({start, start + share}));
}

// --- Dragging the handle ---

void UScrollbar::OnFollowBegin(FPointerEventData& eventData) {
    if (!ReactsTo(eventData) || !handle_) return;
    grabOffset_ = {};
    // Takes the place where the finger went down: a quick finger may have left the handle by now.
    Vector2 pressed = eventData.isValid ? eventData.PointerData()->pressPosition : eventData.Position(), place;
    const engine::RectTransform* rect = handle_->GetRectTransform();
    if (rect && rect->ScreenToLocal(pressed, eventData.PressEventCamera(), place) && rect->GetRect().Contains(place))
        grabOffset_ = place - rect->GetRect().Center();
}

void UScrollbar::OnFollow(FPointerEventData& eventData) {
    Vector2 place;
    if (!ReactsTo(eventData) || !handle_ || !PointerPlace(eventData, place)) return;
    float share = HandleShare(), way = Length() * (1 - share);
    if (way <= 0) return;
    float value = (shape_.Along(place - grabOffset_) - Length() * share / 2) / way;
    SetValue(Flip() ? 1 - value : value);
}

// --- Holding the track ---

void UScrollbar::OnPress(FPointerEventData& eventData) {
    UBarContent::OnPress(eventData);
    if (!ReactsTo(eventData) || !handle_ || !eventData.isValid) return;
    paging_.Stop();
    paging_ = Start(PageWhileHeld(eventData.PointerData()->pointer));
}

/// Called when the player drags the handle, or the whole bar if that is `Draggable`.
void UScrollbar::OnWidgetBeginDrag(FPointerEventData& eventData) {
    paging_.Stop();
    UBarContent::OnWidgetBeginDrag(eventData);
}

void UScrollbar::OnRelease(FPointerEventData& eventData) {
    paging_.Stop();
    UBarContent::OnRelease(eventData);
}

void UScrollbar::InstantClearState() {
    paging_.Stop();
    UBarContent::InstantClearState();
}

engine::Routine UScrollbar::PageWhileHeld(int pointer) {
    for (;;) {
        PageTowards(pointer);
        co_await engine::EndOfFrame{};
    }
}

void UScrollbar::PageTowards(int pointer) {
    const engine::PointerEvent* event = engine::EventSystem::Get().FindPointer(pointer);
    const engine::RectTransform* rect = handle_ ? handle_->GetRectTransform() : nullptr;
    if (!event || !rect || rect->ContainsScreenPoint(event->position, event->EnterCamera())) return;
    Vector2 place;
    if (!rect->ScreenToLocal(event->position, event->EnterCamera(), place)) return;
    bool isAhead = shape_.Along(place) >= 0;
    SetValue(value_ + (isAhead != Flip() ? size_ : -size_));
}

}  // namespace Lumora
