#include "ui/containers/UBaseLayoutTool.h"

#include <cmath>

#include "ui/controls/UComponent.h"

namespace Lumora {

void UBaseLayoutTool::Init(UWidget* owner, engine::RectTransform* view, engine::RectTransform* content) {
    widget_ = owner;
    viewRect_ = view;
    content_ = content;
}

void UBaseLayoutTool::End() {
    Init(nullptr, nullptr, nullptr);
    pattern_.reset();
    cachedTrans_.clear();
    childrenWidgets_.clear();
    onGetVirtualSize = nullptr;
    onGetVirtualItem = nullptr;
}

void UBaseLayoutTool::AskForLayout() {
    if (widget_) widget_->SetLayoutDirty();
}

void UBaseLayoutTool::PrepareLayout() {
    if (!IsValid()) return;
    cachedTrans_.clear();
    childrenWidgets_.clear();
    validCacheTrans_ = false;
    pattern_.reset();
    if (isVirtual) {
        if (virtualNum > 0 && FollowsPattern()) pattern_ = FItemPattern{.count = virtualNum, .mainAxis = MainAxis()};
        else cachedTrans_.resize(static_cast<size_t>(std::max(virtualNum, 0)));
        return;
    }
    for (const engine::Object* child : content_->GetObject().Children()) {
        UWidget* item = child->IsActive() ? child->Get<UWidget>() : nullptr;
        if (!item || !item->GetRectTransform() || item->Visibility() == EVisibility::Collapsed || item->IgnoreLayout()) continue;
        childrenWidgets_.emplace_back(item);
        cachedTrans_.emplace_back();
    }
}

void UBaseLayoutTool::MarkPlaced() {
    validCacheTrans_ = true;
    const int axis = MainAxis();
    placesGrow_ = !pattern_ || pattern_->step[static_cast<size_t>(axis)] >= 0;
    for (size_t i = 1; i < cachedTrans_.size() && placesGrow_; ++i) {
        const FItemRect &before = cachedTrans_[i - 1], &item = cachedTrans_[i];
        const size_t main = static_cast<size_t>(axis);
        placesGrow_ = item.inset[main] >= before.inset[main] && item.End(axis) >= before.End(axis);
    }
}

float UBaseLayoutTool::StartPadding(int axis) const {
    if (axis == 0) return flipHorizontal_ ? padding_.right : padding_.left;
    return flipVertical_ ? padding_.bottom : padding_.top;
}

float UBaseLayoutTool::AskSize(int index, int axis, float crossSize) const {
    if (isVirtual) return onGetVirtualSize ? onGetVirtualSize(index, axis, crossSize) : 0;
    UWidget* item = childrenWidgets_[static_cast<size_t>(index)].Get();
    return item ? item->GetTargetSize(axis, crossSize) : 0;
}

// --- Placing ---

void UBaseLayoutTool::PlaceChild(int index) const {
    if (isVirtual) return;
    if (UWidget* item = childrenWidgets_[static_cast<size_t>(index)].Get()) SetVirtualItem(index, *item);
}

void UBaseLayoutTool::SetChildAlongAxis(UWidget& item, int axis, float inset, float size) const {
    const UComponent* dragged = UComponent::RawDraggingWidget();
    if (dragged && dragged->IsDragging() && UComponent::DraggingWidget() == &item) return;  // the finger moves this item
    using engine::RectEdge;
    const RectEdge edge = axis == 0 ? (flipHorizontal_ ? RectEdge::Right : RectEdge::Left) : (flipVertical_ ? RectEdge::Bottom : RectEdge::Top);
    if (engine::RectTransform* rect = item.GetRectTransform()) rect->SetInsetAndSize(edge, inset, size);
}

void UBaseLayoutTool::SetItem(const FItemRect& rect, UWidget& item, float z) const {
    for (size_t axis = 0; axis < 2; ++axis) SetChildAlongAxis(item, static_cast<int>(axis), rect.inset[axis], rect.size[axis]);
    if (engine::RectTransform* transform = item.GetRectTransform()) {
        engine::Vector3 position = transform->AnchoredPosition();
        position.z = z;
        transform->SetAnchoredPosition(position);
    }
    item.InvokePosAndSizeChanged();
}

void UBaseLayoutTool::SetVirtualItem(int index, UWidget& item) const {
    if (virtualSetSize || index < 0 || index >= ChildrenCount()) return;
    const FItemRect rect = GetCachedTrans(index);
    for (size_t axis = 0; axis < 2; ++axis) SetChildAlongAxis(item, static_cast<int>(axis), rect.inset[axis], rect.size[axis]);
    item.InvokePosAndSizeChanged();
}

// --- Items by place ---

namespace {

float BeginOf(const engine::Vector4& viewRange, int axis) { return axis == 0 ? viewRange.x : viewRange.y; }
float EndOf(const engine::Vector4& viewRange, int axis) { return axis == 0 ? viewRange.z : viewRange.w; }

}  // namespace

float UBaseLayoutTool::NearEdge(int step) const {
    const FItemRect rect = GetCachedTrans(IndexAt(step));
    return FlipMainAxis() ? ContentSize(MainAxis()) - rect.End(MainAxis()) : rect.inset[static_cast<size_t>(MainAxis())];
}

float UBaseLayoutTool::FarEdge(int step) const { return NearEdge(step) + GetCachedTrans(IndexAt(step)).size[static_cast<size_t>(MainAxis())]; }

bool UBaseLayoutTool::TryGetIndexFromViewRange(const engine::Vector4& viewRange, int& first, int& last) const {
    first = last = -1;
    const int count = ChildrenCount();
    if (count == 0 || !IsValid()) return false;
    const float begin = BeginOf(viewRange, MainAxis()), end = EndOf(viewRange, MainAxis());
    if (NearEdge(0) >= end || FarEdge(count - 1) <= begin) return false;

    const int from = FirstStep(0, [&](int step) { return FarEdge(step) > begin; });
    if (from == count) return false;
    const int until = FirstStep(from + 1, [&](int step) { return NearEdge(step) >= end; }) - 1;
    first = std::min(IndexAt(from), IndexAt(until));
    last = std::max(IndexAt(from), IndexAt(until));
    return true;
}

template <class F>
bool UBaseLayoutTool::TryGetNearest(float target, F&& placeOf, int& index) const {
    index = -1;
    const int count = ChildrenCount();
    if (count == 0 || !IsValid()) return false;
    const auto distance = [&](int step) { return std::abs(placeOf(step) - target); };
    // The distance falls until the target is reached, so the search may begin right before it.
    int step = placesGrow_ ? std::max(FirstStep(0, [&](int at) { return placeOf(at) >= target; }) - 1, 0) : 0;
    while (step + 1 < count && distance(step + 1) <= distance(step)) ++step;
    index = IndexAt(step);
    return true;
}

bool UBaseLayoutTool::TryGetTopIndexFromViewRange(const engine::Vector4& viewRange, int& index) const {
    return TryGetNearest(BeginOf(viewRange, MainAxis()), [this](int step) { return NearEdge(step); }, index);
}

bool UBaseLayoutTool::TryGetTopIndexFromViewRangeWithPadding(const engine::Vector4& viewRange, int& index) const {
    const float padding = MainAxis() == 0 ? padding_.left : padding_.top;
    return TryGetNearest(BeginOf(viewRange, MainAxis()) + padding, [this](int step) { return NearEdge(step); }, index);
}

bool UBaseLayoutTool::TryGetMidIndexFromViewRange(const engine::Vector4& viewRange, int& index) const {
    const float middle = (BeginOf(viewRange, MainAxis()) + EndOf(viewRange, MainAxis())) / 2;
    return TryGetNearest(middle, [this](int step) { return (NearEdge(step) + FarEdge(step)) / 2; }, index);
}

engine::Vector2 UBaseLayoutTool::OffsetOf(int index, float share) const {
    if (!content_ || index < 0 || index >= ChildrenCount()) return {};
    const FItemRect rect = GetCachedTrans(index);
    const auto along = [&](int axis) {
        const size_t a = static_cast<size_t>(axis);
        const float begin = IsFlipped(axis) ? ContentSize(axis) - rect.End(axis) : rect.inset[a];
        return begin + rect.size[a] * share;
    };
    return {-along(0), along(1)};
}

engine::Vector2 UBaseLayoutTool::GetTargetOffsetAtIndexWithPadding(int index) const {
    if (!content_ || index < 0 || index >= ChildrenCount()) return {};
    return GetTargetOffsetAtIndex(index) + engine::Vector2{padding_.left, -padding_.top};
}

}  // namespace Lumora
