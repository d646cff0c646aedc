#include "ui/controls/UBarContent.h"

#include "engine/canvas/RectTransform.h"

namespace Lumora {

// --- Keys ---

void UBarContent::OnMove(FAxisEventData& eventData) {
    if (!Reacts()) return UContent::OnMove(eventData);
    onMove.Invoke(this, eventData);
    if (eventData.MoveDir() != EMoveDirection::None && !TryStep(eventData.MoveDir())) UContent::OnMove(eventData);
}

void UBarContent::Move(EMoveDirection direction) {
    if (Reacts()) TryStep(direction);
}

bool UBarContent::TryStep(EMoveDirection direction) {
    bool isLevel = direction == EMoveDirection::Left || direction == EMoveDirection::Right;
    if (direction == EMoveDirection::None || isLevel != shape_.IsHorizontal() || FindSelectable(direction)) return false;
    bool isForward = direction == EMoveDirection::Right || direction == EMoveDirection::Up;
    StepBy(isForward != shape_.flip ? 1.0f : -1.0f);
    return true;
}

// --- Pointer ---

bool UBarContent::PointerPlace(const FPointerEventData& eventData, Vector2& place) const {
    const engine::RectTransform* rect = GetRectTransform();
    if (!rect || !rect->ScreenToLocal(eventData.Position(), eventData.PressEventCamera(), place)) return false;
    place = place - Vector2{rect->GetRect().x, rect->GetRect().y};
    return true;
}

bool UBarContent::IsPointerOn(const UWidget* part, const FPointerEventData& eventData) {
    const engine::RectTransform* rect = part ? part->GetRectTransform() : nullptr;
    return rect && rect->ContainsScreenPoint(eventData.Position(), eventData.EnterEventCamera());
}

}  // namespace Lumora
