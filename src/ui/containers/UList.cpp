#include "ui/containers/UList.h"

#include "engine/scene/ClassRegistry.h"
#include "ui/core/Utils.h"

namespace Lumora {

REGISTER_COMPONENT(UList)

void UList::ListFields(engine::FieldList& list) {
    ListContainer::ListFields(list);
    list.Add("layoutTool_, scrollTool_, topOrderIndex, itemSnapping_, pageControllerName_, rawBackground_", layoutTool_, scrollTool_, topOrderIndex,
             itemSnapping_, pageControllerName_, rawBackground_);
}

// --- Life ---

void UList::OnContainerInit() {
    if (itemSnapping_ && !IsPaginated() && !layoutTool_.IsPagination()) scrollTool_.onScrollEnd.AddListener({this, &UList::SnapToEdge});
    scrollTool_.onPageChanged.AddListener({this, &UList::OnPageChanged});
    ListContainer::OnContainerInit();
}

void UList::StartInRuntime() {
    ListContainer::StartInRuntime();
    backgroundInstance_ = Utils::InstantiateWidget(rawBackground_.Source(), &View().GetObject());
    if (backgroundInstance_) backgroundInstance_->GetObject().MoveToFirst();
    PlaceBackground();
    FollowPageController();
}

void UList::GoWhereAsked() {
    const std::optional<int> page = std::exchange(askedPage_, {});
    if (page) ForgetWishes();
    ListContainer::GoWhereAsked();
    if (page) GoToPage(*page, true);
}

void UList::AfterRefresh() {
    ListContainer::AfterRefresh();
    FollowPageController();
}

// --- Records ---

void UList::InsertElement(int index, std::shared_ptr<IListItem> record) {
    itemData.insert(itemData.begin() + index, std::move(record));
    InsertItem(index);
    Selection().FollowLock();
}

void UList::RemoveElement(int index) {
    itemData.erase(itemData.begin() + index);
    RemoveItem(index);
    Selection().FollowLock();
}

void UList::RefreshVirtualList() {
    if (!IsVirtual()) return RefreshList();
    RebuildWindow();
    SetLayoutDirty();
}

// --- What shows ---

bool UList::TryGetWindow(int& first, int& last) const {
    if (!layoutTool_.IsSimplePagination() || !scrollTool_.IsSimplePagination()) return ListContainer::TryGetWindow(first, last);
    return layoutTool_.TryGetIndexFromPage(scrollTool_.GetFloorPageIndex(scrollTool_.MainAxis()), first, last) && LimitWindow(first, last);
}

bool UList::TryGetVisualRange(int& first, int& last) const {
    if (!layoutTool_.IsPagination()) return ListContainer::TryGetVisualRange(first, last);
    return layoutTool_.TryGetIndexFromPage(scrollTool_.GetFloorPageIndex(scrollTool_.MainAxis()), first, last);
}

void UList::OnContentSized() {
    scrollTool_.NormalizedPaginationSize(View(), Content());
    PlaceBackground();
}

void UList::OnScrolled() {
    PlaceBackground();
    ListContainer::OnScrolled();
}

void UList::PlaceBackground() {
    engine::RectTransform* rect = backgroundInstance_ ? backgroundInstance_->GetRectTransform() : nullptr;
    if (!rect) return;
    rect->SetPivot(Content().Pivot());
    rect->SetAnchors(Content().AnchorMin(), Content().AnchorMax());
    rect->SetAnchoredPosition(Content().AnchoredPosition());
    rect->SetSizeDelta(Content().SizeDelta());
}

// --- Pages ---

void UList::GoToPage(int page, bool isInstant) {
    FinishPendingLayout();
    if (IsReady()) scrollTool_.GoToPage(page < 0 ? PageMax() - 1 : page, isInstant);
    else askedPage_ = page;
}

/// With pages, returns where the item's page begins, because the content comes to rest only there. From the item's own place it would glide on to the
/// nearest page, which may be the next one.
Vector2 UList::TargetOf(int index) const {
    const Vector2 target = ListContainer::TargetOf(index);
    return IsPaginated() ? scrollTool_.PageStart(target) : target;
}

FController* UList::PageController() const { return IsPaginated() && HasStarted() ? FController::Around(*this, pageControllerName_) : nullptr; }

void UList::SetPageControllerName(const std::string& name) {
    if (std::exchange(pageControllerName_, name) != name) FollowPageController();
}

void UList::FollowPageController() {
    if (const FController* controller = PageController()) GoToPage(controller->CurrentPage().pageIndex, false);
}

void UList::OnPageChanged(int page) {
    if (FController* controller = PageController()) controller->TryChangePage(page, disableAllTweenEffect, true);
}

void UList::OnControllerPageChanged(FController& controller, bool isInstant) {
    ListContainer::OnControllerPageChanged(controller, isInstant);
    if (controller.controllerName == pageControllerName_) FollowPageController();
}

// --- Keys and pads ---

/// From the last item the focus goes on to the first one, and the other way round.
void UList::OnItemMoved(UButton& button, FAxisEventData& eventData, bool isAlong) {
    ListContainer::OnItemMoved(button, eventData, isAlong);
    const EMoveDirection direction = eventData.MoveDir();
    if (!isAlong || ItemNavigation() != EItemNavigation::Inner || eventData.Used() || button.FindSelectable(direction)) return;
    isMoving_ = false;
    const int goal = IsBack(direction) ? ItemCount() - 1 : 0;
    GoToIndex(goal, true);
    FocusFrom(goal, direction);
    eventData.Use();
}

void UList::ShowReached(int layoutIndex, bool isInstant) {
    IsPaginated() ? GoToIndex(layoutIndex, isInstant) : ListContainer::ShowReached(layoutIndex, isInstant);
}

}  // namespace Lumora
