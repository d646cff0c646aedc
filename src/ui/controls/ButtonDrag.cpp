#include "ui/controls/ButtonDrag.h"

#include <cmath>
#include <utility>

#include "engine/canvas/RectTransform.h"
#include "ui/controls/UButton.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/Utils.h"
#include "ui/widgets/IScrollable.h"

namespace Lumora {

IBubbleDraggable* ButtonDrag::FindBubbleWidget(const UWidget& widget) {
    for (UWidget* above = widget.ParentWidget(); above; above = above->ParentWidget())
        if (auto* found = dynamic_cast<IBubbleDraggable*>(above)) return found;
    return nullptr;
}

bool ButtonDrag::IsOutsideParent(const Vector3& place) const {
    const engine::RectTransform* rect = parent_ ? parent_->GetRectTransform() : nullptr;
    if (!rect) return true;
    const engine::Rect bounds = ExtensionMethod::GetRectBound(*rect);
    return dragMode == EDragMode::VerticalBound ? place.y < bounds.y || place.y > bounds.Top() : place.x < bounds.x || place.x > bounds.Right();
}

/// Returns true if a drag that begins with this motion moves the button. Exact diagonals upwards count as horizontal.
bool ButtonDrag::IsOwnDirection(engine::Vector2 motion) const {
    bool isLevel = motion.x >= motion.y ? motion.y > -motion.x : motion.y <= -motion.x;
    return isLevel == (dragMode == EDragMode::HorizontalDrag);
}

void UButton::OnWidgetInitDrag(FPointerEventData& eventData) {
    UContent::OnWidgetInitDrag(eventData);
    drag_.initPosition_ = eventData.Position();
    drag_.parent_ = ButtonDrag::FindBubbleWidget(*this);
}

void UButton::OnWidgetBeginDrag(FPointerEventData& eventData) {
    drag_.isLongPressDragging_ = isLongPress_;
    switch (drag_.dragMode) {
        case EDragMode::Always: return BeginOwnDrag(eventData);
        case EDragMode::BeforeLongPress:
            if (isLongPress_) return InvokeBeginDragEvent(eventData);
            return BeginOwnDrag(eventData);
        case EDragMode::AfterLongPress:
            if (isLongPress_) return BeginOwnDrag(eventData);
            return BeginSharedDrag(eventData);
        case EDragMode::VerticalDrag:
        case EDragMode::HorizontalDrag: {
            bool isOwn = drag_.IsOwnDirection(eventData.Position() - drag_.initPosition_);
            if (drag_.forceDragBubble) {
                BeginSharedDrag(eventData);
                if (isOwn) UContent::OnWidgetBeginDrag(eventData);
            } else {
                isOwn ? BeginOwnDrag(eventData) : BeginSharedDrag(eventData);
            }
            return;
        }
        case EDragMode::VerticalBound:
        case EDragMode::HorizontalBound:
            if (drag_.IsOutsideParent(Utils::ScreenToWorldPoint(UICamera(), eventData.Position()))) return BeginOwnDrag(eventData);
            return BeginSharedDrag(eventData);
    }
}

void UButton::BeginOwnDrag(FPointerEventData& eventData) {
    drag_.isBubbleDragging_ = false;
    UContent::OnWidgetBeginDrag(eventData);
}

void UButton::BeginSharedDrag(FPointerEventData& eventData) {
    if (!drag_.parent_) return;
    drag_.isBubbleDragging_ = true;
    drag_.parent_->OnBubbleInitDrag(eventData);
    if (drag_.parent_) drag_.parent_->OnBubbleBeginDrag(eventData);
}

void UButton::EndSharedDrag(FPointerEventData& eventData) {
    if (std::exchange(drag_.isBubbleDragging_, false) && drag_.parent_) drag_.parent_->OnBubbleEndDrag(eventData);
}

void UButton::CancelSharedDrag() {
    FPointerEventData nothing;
    EndSharedDrag(nothing);  // else the list would stay where the finger left it, and wait for more
    drag_.isLongPressDragging_ = false;
}

void UButton::OnWidgetDrag(FPointerEventData& eventData) {
    if (drag_.dragMode == EDragMode::BeforeLongPress && drag_.isLongPressDragging_) return InvokeDragEvent(nullptr, eventData);
    if (drag_.isBubbleDragging_) {
        bool isBound = drag_.dragMode == EDragMode::VerticalBound || drag_.dragMode == EDragMode::HorizontalBound;
        Vector3 place = Utils::ScreenToWorldPoint(UICamera(), eventData.Position());
        if (isBound && drag_.IsOutsideParent(place)) {
            // The pointer has left the list: the list stops, and the button jumps under the pointer.
            EndSharedDrag(eventData);
            if (auto* scrollable = dynamic_cast<IScrollable*>(drag_.parent_.Get())) scrollable->StopScroll();
            UContent::OnWidgetBeginDrag(eventData);
            RestartDragAt(place);
            return;
        }
        if (drag_.parent_) drag_.parent_->OnBubbleDrag(eventData);
    }
    UContent::OnWidgetDrag(eventData);
}

void UButton::OnWidgetEndDrag(FPointerEventData& eventData) {
    bool wasLongPress = std::exchange(drag_.isLongPressDragging_, false);
    if (drag_.dragMode == EDragMode::BeforeLongPress && wasLongPress) return InvokeEndDragEvent(nullptr, eventData);
    EndSharedDrag(eventData);
    drag_.parent_ = nullptr;
    UContent::OnWidgetEndDrag(eventData);
}

}  // namespace Lumora
