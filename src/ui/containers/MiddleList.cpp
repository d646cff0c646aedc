#include "ui/containers/MiddleList.h"

namespace Lumora {

void MiddleList::ListFields(engine::FieldList& list) {
    ListContainer::ListFields(list);
    list.Add("layoutTool_, itemSnapping, autoSelect, snapSelect, quickSelect, scrollWheelSelect", layoutTool_, itemSnapping, autoSelect, snapSelect,
             quickSelect, scrollWheelSelect);
}

bool MiddleList::IsRadio() const { return Selection().groupType == EGroupType::Radio; }

// --- Life ---

void MiddleList::OnContainerInit() {
    layoutTool_.disableMainOffset = true;
    scroll_.onScrollEnd.AddListener({this, &MiddleList::OnScrollEnd});
    ListContainer::OnContainerInit();
}

void MiddleList::OnDisableInRuntime() {
    way_.Stop();
    ListContainer::OnDisableInRuntime();
}

void MiddleList::AfterFullRefresh() {
    ListContainer::AfterFullRefresh();
    SnapToSelected(true);
}

// --- Bringing an item to the middle ---

Vector2 MiddleList::TargetOf(int index) const { return layoutTool_.GetTargetCenterOffsetAtIndex(index) + HalfView(); }

int MiddleList::TopPosition() const {
    int index;
    return TryGetMiddle(index) ? index - FirstIndex() : -1;
}

void MiddleList::GoToIndex(int index, bool isInstant) {
    way_.Stop();
    ListContainer::GoToIndex(index, isInstant);
}

void MiddleList::GoToPos(Vector2 position, bool isInstant) {
    way_.Stop();
    ListContainer::GoToPos(position, isInstant);
}

void MiddleList::StopScroll() {
    way_.Stop();
    ListContainer::StopScroll();
}

void MiddleList::BringToMiddle(int index, bool isInstant) {
    way_.Stop();
    if (IsReady()) way_ = Start(GoThere(index, isInstant));
}

engine::Routine MiddleList::GoThere(int index, bool isInstant) {
    co_await engine::NextFrame();
    scroll_.GoToPos(TargetOf(index), isInstant || disableAllTweenEffect);
}

void MiddleList::SnapToSelected(bool isInstant) {
    const int index = Chooses(snapSelect) ? SelectedIndex() : -1;
    const std::optional<int> place = index >= 0 ? LayoutIndexOf(index) : std::nullopt;
    if (place) BringToMiddle(*place, isInstant);
}

void MiddleList::OnSelectionChanged() {
    ListContainer::OnSelectionChanged();
    SnapToSelected(false);
}

// --- Selecting the item in the middle ---

void MiddleList::SelectMiddle() {
    int index;
    const int middle = TryGetMiddle(index) ? DataIndexOf(index) : 0;
    if (middle != SelectedIndex()) SelectItem(middle, true);
}

void MiddleList::ChooseNow() {
    // After snapping or a selection, the item to which the list glides is selected already.
    const bool isOnItsWay = way_.IsRunning() || scroll_.IsGliding();
    if (Chooses(autoSelect) && !isOnItsWay) SelectMiddle();
}

void MiddleList::OnScrollEnd() {
    int index;
    if (itemSnapping && !IsPaginated() && TryGetMiddle(index)) BringToMiddle(index, false);
    if (Chooses(autoSelect)) SelectMiddle();
}

void MiddleList::OnDragged() {
    if (Chooses(quickSelect)) SelectMiddle();
}

void MiddleList::OnWheel(FPointerEventData& eventData) {
    scroll_.customScrollWheel = Chooses(scrollWheelSelect) && TryWheelSelect();
    ListContainer::OnWheel(eventData);
    if (!scroll_.customScrollWheel) return OnDragged();

    const bool isColumn = layoutTool_.LayoutType() == EAxis::Vertical, isForward = (eventData.ScrollDelta().y > 0) != isColumn;
    const int selected = SelectedIndex();
    const int next = selected < 0 ? -1 : NextTo(selected, isForward != layoutTool_.FlipMainAxis() ? 1 : -1);
    if (next >= 0) SelectItem(next, true);
}

}  // namespace Lumora
