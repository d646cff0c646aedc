#include "ui/containers/ULoopList.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Time.h"
#include "ui/containers/QuietLayout.h"

namespace Lumora {

REGISTER_COMPONENT(ULoopList)

void ULoopList::ListFields(engine::FieldList& list) {
    MiddleList::ListFields(list);
    list.Add("scrollTool_, scrollWheelThreshold", scrollTool_, scrollWheelThreshold);
}

void ULoopList::OnInit() {
    forceVirtual_ = true;
    MiddleList::OnInit();
}

// --- Loop indices ---

int ULoopList::ConvertToBaseIndex(int loopIndex) const { return std::max(DataIndexOf(loopIndex), 0); }

int ULoopList::ConvertToLoopIndex(int index) const {
    const int count = layoutTool_.ChildrenCount(), first = FirstIndex(), last = first + static_cast<int>(Items().size()) - 1;
    if (count == 0) return 0;
    if (index >= first && index <= last) return index;
    const float turns = (static_cast<float>(first + last) / 2 - static_cast<float>(index)) / static_cast<float>(count);
    return index + count * static_cast<int>(std::nearbyint(turns));
}

std::optional<int> ULoopList::LayoutIndexOf(int index) const {
    if (!layoutTool_.HasLoop()) return std::nullopt;
    return ConvertToLoopIndex(index < 0 ? ItemCount() - 1 : index);
}

std::vector<UButton*> ULoopList::GetChildrenAt(int index) const {
    std::vector<UButton*> copies;
    ForEachButton([&](UButton& button, int shown) {
        if (shown == index) copies.push_back(&button);
    });
    return copies;
}

// --- Motion ---

/// If the view has got another length, moves the content so that the item in the middle stays there.
void ULoopList::OnContentSized() {
    const bool isRow = layoutTool_.MainAxis() == 0;
    const float length = isRow ? View().GetRect().width : View().GetRect().height, before = std::exchange(length_, length);
    if (before <= 0 || (!itemSnapping && !snapSelect)) return;
    const float way = (length - before) / 2;
    scrollTool_.SetContentAnchoredPosition(Content().AnchoredPosition().XY() + (isRow ? Vector2{way, 0} : Vector2{0, -way}));
}

void ULoopList::GoNext(int deltaIndex, bool isInstant) {
    int middle;
    if (!IsReady() || !TryGetMiddle(middle)) return;
    GoToPos(TargetOf(middle + deltaIndex), isInstant || disableAllTweenEffect);
}

bool ULoopList::TryWheelSelect() {
    const double now = engine::Time::UnscaledNow();
    return now - std::exchange(lastWheel_, now) > scrollWheelThreshold;
}

void ULoopList::RefreshOffset() {
    const size_t main = static_cast<size_t>(layoutTool_.MainAxis());
    const Vector2 view = View().GetRect().Size(), place = Content().AnchoredPosition().XY();
    const float length = main == 0 ? view.x : view.y, scrolled = main == 0 ? -place.x : place.y;
    if (!layoutTool_.ValidCacheTrans() || !layoutTool_.HasLoop() || length <= 0) return;
    if (!CanvasUpdateMgr::IsRebuildingLayout()) CanvasUpdateMgr::ForceRebuildLayoutImmediateIfDirty(this);
    QuietLayout quiet(this);
    const int count = static_cast<int>(Items().size());
    for (int i = 0; i < count; ++i) {
        UWidget* item = Items()[static_cast<size_t>(i)].Get();
        if (!item) continue;
        const int loopIndex = FirstIndex() + i;
        const float at = engine::Clamp01((layoutTool_.GetLoopOffsetPos(loopIndex) - scrolled) / length);
        layoutTool_.SetLoopItemWithOffset(loopIndex, *item, offsetTool_.SetOffsetItem(*item, i, count, at));
    }
}

}  // namespace Lumora
