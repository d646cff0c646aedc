// Scrolling a container, by code and by the player.
#include <cmath>
#include <utility>

#include "ui/containers/ItemContainer.h"
#include "ui/widgets/EventListeners.h"

namespace Lumora {

void ItemContainer::OnScrolled() {
    if (isVirtual_ && isShowing_) return RefreshList();  // a listener that is just filling an item has scrolled: waits for the next frame
    if (isVirtual_) ShowWindow(false);
    if (offsetTool_.enabledOffset) RefreshOffset();
}

/// Records may have been added in this frame. They are laid out first, because positions depend on the content's size.
void ItemContainer::FinishPendingLayout() {
    if (IsReady() && !isShowing_) CanvasUpdateMgr::ForceRebuildLayoutImmediateIfDirty(this);
}

void ItemContainer::GoToPos(Vector2 position, bool isInstant) {
    FinishPendingLayout();
    if (IsReady()) scroll_.GoToPos(position, isInstant);
    else askedPosition_ = position;
}

void ItemContainer::GoToIndex(int index, bool isInstant) {
    FinishPendingLayout();
    if (!IsReady()) askedIndex_ = index;
    else if (const std::optional<int> place = LayoutIndexOf(index)) scroll_.GoToPos(TargetOf(*place), isInstant);
}

void ItemContainer::SetNormalizedScrollPosition(Vector2 position) {
    FinishPendingLayout();
    scroll_.SetNormalizedPosition(position);
}

void ItemContainer::GoWhereAsked() {
    const std::optional<int> index = std::exchange(askedIndex_, {});
    const std::optional<Vector2> position = std::exchange(askedPosition_, {});
    if (index) GoToIndex(*index, true);
    else if (position) GoToPos(*position, true);
}

Vector2 ItemContainer::HalfView() const {
    const Vector2 half = RectSize() * 0.5f;
    return {scroll_.IsHorizontal() ? half.x : 0, scroll_.IsVertical() ? -half.y : 0};
}

/// Does nothing at the end of the content, where the last item would otherwise be cut off.
void ItemContainer::SnapToEdge() {
    constexpr float AT_END = 0.01f;
    const Vector2 position = NormalizedScrollPosition();
    const bool isAtEnd = (scroll_.IsVertical() && std::abs(position.y) <= AT_END) || (scroll_.IsHorizontal() && std::abs(position.x - 1) <= AT_END);
    int index;
    if (!isAtEnd && layout_.TryGetTopIndexFromViewRangeWithPadding(GetViewRange(), index)) scroll_.GoToPos(TargetOf(index), false);
}

void ItemContainer::StopScroll() { scroll_.Stop(); }

void ItemContainer::SetScrollDisabled(bool isDisabled) {
    StopScroll();
    scroll_.scrollDisabled = isDisabled;
}

// --- Wheel and finger ---

void ItemContainer::OnSetScrollType() {
    if (scroll_.IsScrollable()) {
        ScrollEventListener::Get(GetObject()).onScroll = {this, &ItemContainer::OnWheel};
        DragEventListener& drags = DragEventListener::Get(GetObject());
        drags.onInitDrag = {this, &ItemContainer::OnBubbleInitDrag};
        drags.onBeginDrag = {this, &ItemContainer::OnBubbleBeginDrag};
        drags.onDrag = {this, &ItemContainer::OnBubbleDrag};
        drags.onEndDrag = {this, &ItemContainer::OnBubbleEndDrag};
    } else if (HasStarted()) {
        ScrollEventListener::Remove(GetObject());
        DragEventListener::Remove(GetObject());
    }
}

void ItemContainer::OnBubbleInitDrag(FPointerEventData& eventData) {
    scroll_.OnInitializePotentialDrag(eventData);
    onInitDrag.Invoke(eventData);
}

void ItemContainer::OnBubbleBeginDrag(FPointerEventData& eventData) {
    scroll_.OnBeginDrag(eventData);
    onBeginDrag.Invoke(eventData);
    InvokeCallback(EInvokeTime::BeginDrag, false);
}

void ItemContainer::OnBubbleDrag(FPointerEventData& eventData) {
    scroll_.OnDrag(eventData);
    OnDragged();
    onDrag.Invoke(eventData);
}

void ItemContainer::OnBubbleEndDrag(FPointerEventData& eventData) {
    scroll_.OnEndDrag(eventData);
    onEndDrag.Invoke(eventData);
    InvokeCallback(EInvokeTime::EndDrag, false);
}

}  // namespace Lumora
