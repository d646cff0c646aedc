#include "ui/containers/USLayoutTool.h"

#include <algorithm>
#include <cmath>

#include "ui/core/Utils.h"

namespace Lumora {

namespace {

engine::Vector2 ByAxis(int mainAxis, float main, float cross) { return mainAxis == 0 ? engine::Vector2{main, cross} : engine::Vector2{cross, main}; }

}  // namespace

void USLayoutTool::PrepareLayout() {
    UBaseLayoutTool::PrepareLayout();
    frontOffset_ = backOffset_ = 0;
}

void USLayoutTool::CalculateLayout() {
    if (!IsValid()) return;
    const int main = MainAxis(), cross = CrossAxis(), count = ChildrenCount();
    const bool fillsCross = IsFillAlignment(cross);
    const float innerCross = ViewSize(cross) - PaddingSum(cross);

    boundingSize_ = {};
    for (int i = 0; i < count; ++i) {
        auto& size = CachedTrans(i).size;
        // Asks for the width first, then for the height at that width.
        for (int axis = 0; axis < 2; ++axis)
            size[static_cast<size_t>(axis)] = axis == cross && fillsCross ? innerCross : AskSize(i, axis, axis == 0 ? -1 : size[0]);
        boundingSize_.x += size[static_cast<size_t>(main)] + (i > 0 ? static_cast<float>(GetSpacing(main)) : 0);
        boundingSize_.y = std::max(boundingSize_.y, size[static_cast<size_t>(cross)]);
    }
    if (useCenterOffset && count > 0) {
        frontOffset_ = (ViewSize(main) - AskSize(0, main, -1)) / 2;
        backOffset_ = (ViewSize(main) - AskSize(count - 1, main, -1)) / 2;
    }

    const float preferredCross = fillsCross ? ViewSize(cross) : PaddingSum(cross) + boundingSize_.y;
    const float baseMain = PaddingSum(main) + boundingSize_.x;
    preferredBaseSize_ = ByAxis(main, baseMain, preferredCross);
    preferredSize_ = ByAxis(main, baseMain + frontOffset_ + backOffset_, preferredCross);
}

void USLayoutTool::SetLayout() {
    if (!IsValid()) return MarkPlaced();
    const int main = MainAxis(), cross = CrossAxis();
    const size_t m = static_cast<size_t>(main), c = static_cast<size_t>(cross);
    const float innerCross = ViewSize(cross) - PaddingSum(cross);
    if (IsFillAlignment(cross)) boundingSize_.y = innerCross;

    float mainPosition = StartPadding(main) + frontOffset_;
    if (!disableMainOffset) mainPosition += GetAlignmentOffset(main) * std::max(ViewSize(main) - PaddingSum(main) - boundingSize_.x, 0.0f);
    for (int i = 0; i < ChildrenCount(); ++i) {
        FItemRect& rect = CachedTrans(i);
        // The view may have got another size since the items were measured.
        if (IsFillAlignment(cross) && !Utils::Compare(rect.size[c], innerCross)) {
            rect.size[c] = innerCross;
            if (main == 1) rect.size[m] = AskSize(i, main, innerCross);
        }
        const float crossSize = groupAlignment_ ? rect.size[c] : boundingSize_.y;
        rect.inset[m] = mainPosition;
        rect.inset[c] = StartPadding(cross) + GetAlignmentOffset(cross) * std::max(innerCross - crossSize, 0.0f);
        mainPosition += rect.size[m] + static_cast<float>(GetSpacing(main));
        PlaceChild(i);
    }
    MarkPlaced();
}

// --- Loops ---

int USLayoutTool::TurnOf(int loopIndex) const {
    const int count = ChildrenCount();
    return loopIndex >= 0 ? loopIndex / count : -1 - (-1 - loopIndex) / count;
}

int USLayoutTool::ItemAt(int loopIndex) const { return ChildrenCount() > 0 ? loopIndex - TurnOf(loopIndex) * ChildrenCount() : -1; }

FItemRect USLayoutTool::GetLoopCachedTrans(int loopIndex) const {
    if (!HasLoop()) return {};
    FItemRect rect = GetCachedTrans(ItemAt(loopIndex));
    rect.inset[static_cast<size_t>(MainAxis())] += static_cast<float>(TurnOf(loopIndex)) * Period();
    return rect;
}

float USLayoutTool::GetLoopOffsetPos(int loopIndex) const {
    const FItemRect rect = GetLoopCachedTrans(loopIndex);
    const size_t main = static_cast<size_t>(MainAxis());
    const float middle = rect.inset[main] + rect.size[main] / 2;
    return FlipMainAxis() ? Period() - middle : middle;
}

void USLayoutTool::SetLoopVirtualItem(int loopIndex, UWidget& item) const {
    if (virtualSetSize || !HasLoop()) return;
    const FItemRect rect = GetLoopCachedTrans(loopIndex);
    for (size_t axis = 0; axis < 2; ++axis) SetChildAlongAxis(item, static_cast<int>(axis), rect.inset[axis], rect.size[axis]);
    item.InvokePosAndSizeChanged();
}

void USLayoutTool::SetLoopItemWithOffset(int loopIndex, UWidget& item, const engine::Vector3& offset) const {
    if (!HasLoop()) return;
    FItemRect rect = GetLoopCachedTrans(loopIndex);
    rect.inset[0] += offset.x;
    rect.inset[1] += offset.y;
    SetItem(rect, item, offset.z);
}

engine::Vector2 USLayoutTool::GetTargetLoopCenterOffsetAtIndex(int loopIndex) const {
    if (!HasLoop()) return {};
    const float middle = GetLoopOffsetPos(loopIndex);
    return MainAxis() == 0 ? engine::Vector2{-middle, 0} : engine::Vector2{0, middle};
}

bool USLayoutTool::StretchOf(const engine::Vector4& viewRange, Stretch& stretch) const {
    const bool isRow = MainAxis() == 0;
    const float begin = isRow ? viewRange.x : viewRange.y, end = isRow ? viewRange.z : viewRange.w;
    if (!HasLoop() || !(end > begin) || !std::isfinite(begin) || !std::isfinite(end)) return false;
    const float turn = std::floor(begin / Period());
    stretch = {static_cast<int>(turn), begin - turn * Period(), end - turn * Period()};
    return true;
}

float USLayoutTool::BeginOf(int step) const {
    const int count = ChildrenCount();
    const FItemRect rect = GetCachedTrans(IndexAt(step % count));
    const float begin = FlipMainAxis() ? Period() - rect.End(MainAxis()) : rect.inset[static_cast<size_t>(MainAxis())];
    return begin + static_cast<float>(step / count) * Period();
}

float USLayoutTool::EndOf(int step) const {
    return BeginOf(step) + GetCachedTrans(IndexAt(step % ChildrenCount())).size[static_cast<size_t>(MainAxis())];
}

/// Returns the first step from `from` on for which `holds(step)` is true. There always is one, because each turn lies further along than the one
/// before.
template <class F>
int USLayoutTool::FirstLoopStep(int from, F&& holds) const {
    const int count = ChildrenCount();
    for (int turn = from / count, step = from % count;; ++turn, step = 0) {
        step = FirstStep(step, [&](int at) { return holds(turn * count + at); });
        if (step < count) return turn * count + step;
    }
}

int USLayoutTool::LoopIndexAt(int step, int turn) const {
    const int forwards = step + turn * ChildrenCount();
    return FlipMainAxis() ? ChildrenCount() - 1 - forwards : forwards;
}

bool USLayoutTool::TryGetLoopIndexFromViewRange(const engine::Vector4& viewRange, int& first, int& last) const {
    first = last = -1;
    Stretch view;
    if (!StretchOf(viewRange, view)) return false;
    const int from = FirstLoopStep(0, [&](int step) { return EndOf(step) > view.begin; });
    const int until = FirstLoopStep(from + 1, [&](int step) { return BeginOf(step) >= view.end; }) - 1;
    first = std::min(LoopIndexAt(from, view.turn), LoopIndexAt(until, view.turn));
    last = std::max(LoopIndexAt(from, view.turn), LoopIndexAt(until, view.turn));
    return true;
}

bool USLayoutTool::TryGetLoopMidIndexFromViewRange(const engine::Vector4& viewRange, int& index) const {
    index = 0;
    Stretch view;
    if (!StretchOf(viewRange, view)) return false;
    const float target = (view.begin + view.end) / 2;
    const auto middle = [this](int step) { return (BeginOf(step) + EndOf(step)) / 2; };
    const auto distance = [&](int step) { return std::abs(middle(step) - target); };
    // The distance falls until the target is reached, so the search may begin right before it.
    int step = placesGrow_ ? std::max(FirstLoopStep(0, [&](int at) { return middle(at) >= target; }) - 1, 0) : 0;
    while (distance(step + 1) <= distance(step)) ++step;
    index = LoopIndexAt(step, view.turn);
    return true;
}

}  // namespace Lumora
