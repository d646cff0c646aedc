#include "ui/containers/UScrollTool.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/Time.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

using engine::Vector2;

namespace {

constexpr float SHORTEST_SWIPE = 0.01f;  ///< seconds
constexpr float PAGE_TOLERANCE = 0.1f;   ///< in units: by how much a length may differ from whole pages and still count as such

/// Converts a distance into pages. Returns a whole number if only a rounding error is missing, so that a page in view isn't taken for its neighbour.
float ToPages(float distance, float pageSize) {
    const float pages = distance / pageSize, whole = std::nearbyint(pages);
    return std::abs(pages - whole) * pageSize <= PAGE_TOLERANCE ? whole : pages;
}

}  // namespace

void UScrollTool::ListFields(engine::FieldList& list) {
    UBaseScrollTool::ListFields(list);
    list.Add("enabledPagination_, instantPagination, pageThreshold_, pagePadding_, pagination_", enabledPagination_, instantPagination,
             pageThreshold_, pagePadding_, pagination_);
    list.Add("rawScrollbar_, useScrollbarInstance_, hScrollbarInstance, vScrollbarInstance, fillSpace_, useLeftbar_", rawScrollbar_,
             useScrollbarInstance_, horizontal_.placed, vertical_.placed, fillSpace_, useLeftbar_);
    list.Add("hVisibility, vVisibility, hSpacing, vSpacing", horizontal_.visibility, vertical_.visibility, horizontal_.spacing, vertical_.spacing);
}

void UScrollTool::FindMistakes(const ICheckedWidget::Report& report) const {
    const auto check = [&](bool isSet, bool isUsed, const char* field, const char* problem) {
        if (isSet && !isUsed) report(std::string("scrollTool.") + field, problem);
    };
    check(static_cast<bool>(rawScrollbar_), IsScrollable() && !useScrollbarInstance_, "rawScrollbar",
          "has no effect unless the container scrolls and useScrollbarInstance is false");
    check(static_cast<bool>(horizontal_.placed), IsHorizontal() && useScrollbarInstance_, "hScrollbarInstance",
          "has no effect unless the container scrolls horizontally and useScrollbarInstance is true");
    check(static_cast<bool>(vertical_.placed), IsVertical() && useScrollbarInstance_, "vScrollbarInstance",
          "has no effect unless the container scrolls vertically and useScrollbarInstance is true");
    check(static_cast<bool>(pagination_), enabledPagination_, "pagination", "has no effect unless enabledPagination is true");
    check(pagination_ && enabledPagination_, Pagination(), "pagination", "expected a UPagination");
}

// --- Lifetime ---

void UScrollTool::Enable() {
    UBaseScrollTool::Enable();
    horizontal_.Listen();
    vertical_.Listen();
    IPagination* pages = Pagination();
    if (!pages) return;
    if (pages->Current() != pageIndex_) GoToPage(pages->Current(), true);
    onPageAsked_ = engine::Callback<int>(Widget(), [this](int page) { GoToPage(page); });
    pages->PageChanged().SetListener(onPageAsked_);
}

void UScrollTool::Disable() {
    horizontal_.StopListening();
    vertical_.StopListening();
    if (IPagination* pages = Pagination()) pages->PageChanged().RemoveListener(onPageAsked_);
    UBaseScrollTool::Disable();
}

void UScrollTool::End() {
    onPageChanged.ClearListener();
    UBaseScrollTool::End();
}

void UScrollTool::OnSetScrollType(EScrollType type, bool isForced) {
    if (!ApplyScrollType(type, isForced)) return;
    const auto refresh = [this](ScrollbarTool& bar, bool isWanted) {
        if (!isWanted) bar.Destroy();
        else if (!useScrollbarInstance_) bar.Make(rawScrollbar_);
    };
    refresh(horizontal_, IsHorizontal());
    refresh(vertical_, IsVertical());
}

// --- Layout ---

/// Places the bars along the container's edges; the view gets the room that they leave.
void UScrollTool::PrepareLayout() {
    if (!IsValid()) return;
    const float width = IsVertical() ? vertical_.Room() : 0, height = IsHorizontal() ? horizontal_.Room() : 0;
    if (width > 0) {
        const float side = useLeftbar_ ? 0 : 1;
        engine::RectTransform& bar = *vertical_.Made()->GetRectTransform();
        bar.SetPivot({side, 1});
        bar.SetAnchors({side, 0}, {side, 1});
        bar.SetAnchoredPosition({});
        bar.SetSizeDelta({bar.SizeDelta().x, fillSpace_ ? 0 : -height});
    }
    if (height > 0) {
        engine::RectTransform& bar = *horizontal_.Made()->GetRectTransform();
        bar.SetPivot({width > 0 && useLeftbar_ ? 1.0f : 0.0f, 0});
        bar.SetAnchors({0, 0}, {1, 0});
        bar.SetAnchoredPosition({});
        bar.SetSizeDelta({-width, bar.SizeDelta().y});
    }
    const Vector2 taken{vertical_.IsFloating() ? 0 : width, horizontal_.IsFloating() ? 0 : height};
    viewRect_->SetPivot({taken.x > 0 && useLeftbar_ ? 1.0f : 0.0f, 1});
    viewRect_->SetAnchors({0, 0}, {1, 1});
    viewRect_->SetAnchoredPosition({});
    viewRect_->SetSizeDelta({-taken.x, -taken.y});
}

void UScrollTool::FinishLayout() {
    if (!IsValid()) return;
    UpdateBounds();
    UpdateScrollbars({});
    UpdatePrevData();
    // The layout may have moved the current page. If the page no longer exists, the content springs back by itself.
    const bool isAside = pageIndex_ < pageMax_ && WayTo(PagePosition(pageIndex_, pageIndex_)) != Vector2{};
    if (isAside && !IsMoving()) GoToPage(pageIndex_);
    isLayoutDirty_ = true;
}

void UScrollTool::OnUpdateScroll() {
    if (!isLayoutDirty_) return;
    isLayoutDirty_ = false;
    ReturnToView();
    UpdatePagination(false);
    UpdateScrollbarsVisibility();
}

// --- Motion ---

void UScrollTool::OnScrollStart() { UpdateScrollbarsVisibility(); }

void UScrollTool::OnScrolling(Vector2 offset) {
    UpdateScrollbars(offset);
    isSettling_ = enabledPagination_;
}

void UScrollTool::OnScrollEnd() {
    if (scrollDisabled) SnapToPage();  // without motion, nothing else finds the new page after a jump
    UpdatePagination(true);
    UpdateScrollbars({});
    UpdateScrollbarsVisibility();
}

void UScrollTool::UpdateScrollbars(Vector2 overscroll) {
    horizontal_.UpdateHandle(overscroll);
    vertical_.UpdateHandle(overscroll);
}

void UScrollTool::UpdateScrollbarsVisibility() {
    horizontal_.UpdateVisibility();
    vertical_.UpdateVisibility();
}

void UScrollTool::CancelAutoSnap() {
    UBaseScrollTool::CancelAutoSnap();
    isSnappingToPage_ = false;
}

Vector2 UScrollTool::CalculateSnapOffset() {
    Vector2 way = UBaseScrollTool::CalculateSnapOffset();
    const Vector2 wayToPage = SnapToPage();
    if (way.x == 0) way.x = wayToPage.x;
    if (way.y == 0) way.y = wayToPage.y;
    return way;
}

// --- Pages ---

void UScrollTool::UpdateBounds() {
    UBaseScrollTool::UpdateBounds();
    if (!IsValid()) return;
    pageSize_ = {std::max(viewBounds_.width - pagePadding_.x, 1.0f), std::max(viewBounds_.height - pagePadding_.y, 1.0f)};
    const float pages = (Along(contentBounds_.Size(), MainAxis()) + PAGE_TOLERANCE) / Along(pageSize_, MainAxis());
    pageMax_ = enabledPagination_ ? static_cast<int>(std::floor(pages)) : 0;
}

void UScrollTool::NormalizedPaginationSize(const engine::RectTransform& view, engine::RectTransform& content) const {
    if (!enabledPagination_ || !IsScrollable()) return;
    const EAxis axis = MainAxis();
    const float padding = Along(pagePadding_, axis), page = std::max(Along(view.GetRect().Size(), axis) - padding, 1.0f);
    const float size = page * std::ceil((Along(content.GetRect().Size(), axis) - PAGE_TOLERANCE) / page) + padding;
    Vector2 delta = content.SizeDelta();
    Along(delta, axis) = size;
    content.SetSizeDelta(delta);
}

void UScrollTool::SetEnabledPagination(bool isOn) {
    if (enabledPagination_ == isOn) return;
    enabledPagination_ = isOn;
    OnSetScrollType(ScrollType(), true);
}

void UScrollTool::SetPagePadding(Vector2 padding) { ChangeForLayout(pagePadding_, padding); }

void UScrollTool::SetPageIndex(int page) {
    if (std::exchange(pageIndex_, page) != page) onPageChanged.Invoke(page);
    UpdatePagination(true);  // also if the page is the same: a layout may have changed the number of pages
}

void UScrollTool::UpdatePagination(bool isForced) {
    IPagination* pages = Pagination();
    if (!pages || (!isForced && (isSnappingToPage_ || isSettling_))) return;
    pages->SetTotalSize(pageMax_);
    pages->SetCurrent(pageIndex_);
}

float UScrollTool::GetFloatPageIndex(EAxis axis) const {
    const float distance = axis == EAxis::Horizontal ? viewBounds_.x - contentBounds_.x : contentBounds_.Top() - viewBounds_.Top();
    return ToPages(distance, Along(pageSize_, axis));
}

int UScrollTool::LimitPage(float page) const {
    return pageMax_ <= 0 ? 0 : static_cast<int>(std::clamp(page, 0.0f, static_cast<float>(pageMax_ - 1)));
}
int UScrollTool::GetNearestPageIndex(EAxis axis) const { return LimitPage(std::nearbyint(GetFloatPageIndex(axis))); }
int UScrollTool::GetFloorPageIndex(EAxis axis) const { return LimitPage(std::floor(GetFloatPageIndex(axis))); }
int UScrollTool::GetCeilPageIndex(EAxis axis) const { return LimitPage(std::ceil(GetFloatPageIndex(axis))); }

Vector2 UScrollTool::PageStart(Vector2 position) const {
    return PagePosition(LimitPage(std::floor(ToPages(-position.x, pageSize_.x))), LimitPage(std::floor(ToPages(position.y, pageSize_.y))));
}

void UScrollTool::GoToPage(int page, bool isInstant) {
    if (!IsValid() || !IsScrollable() || page < 0 || page >= pageMax_) return;
    CancelAutoSnap();
    SetDefaultTick();
    targetPage_ = page;
    if (!isInstant && !scrollDisabled) {
        isSnappingToPage_ = true;
        return;
    }
    velocity_ = {};
    UpdateBounds();
    SetPageIndex(page);
    SetContentAnchoredPosition(PagePosition(page, page));
    UpdateScroll();
}

/// Returns the distance that is left to the target page, or else to the nearest one. When the content has arrived, that page becomes the current one.
Vector2 UScrollTool::SnapToPage() {
    if (!isSnappingToPage_ && !isSettling_) return {};
    const bool hasTarget = isSnappingToPage_;
    const int column = hasTarget ? targetPage_ : GetNearestPageIndex(EAxis::Horizontal),
              row = hasTarget ? targetPage_ : GetNearestPageIndex(EAxis::Vertical);
    const Vector2 way = WayTo(PagePosition(column, row));
    if (way != Vector2{}) return way;
    (hasTarget ? isSnappingToPage_ : isSettling_) = false;
    SetPageIndex(MainAxis() == EAxis::Horizontal ? column : row);
    return {};
}

// --- Wheel and finger ---

void UScrollTool::OnScroll(FPointerEventData& eventData) {
    if (!enabledPagination_) return UBaseScrollTool::OnScroll(eventData);
    if (!IsValid() || !IsScrollable() || scrollDisabled) return;
    Stop();
    UpdateBounds();
    const Vector2 wheel = eventData.ScrollDelta();
    float step = -wheel.y;
    if (ScrollType() == EScrollType::Vertical && std::abs(wheel.x) > std::abs(wheel.y)) step = wheel.x;
    if (ScrollType() == EScrollType::Horizontal && std::abs(wheel.x) >= std::abs(wheel.y)) step = wheel.x;
    GoToPage(GetNearestPageIndex(MainAxis()) + (step > 0 ? 1 : -1));
}

void UScrollTool::OnBeginDrag(FPointerEventData& eventData) {
    UBaseScrollTool::OnBeginDrag(eventData);
    if (!enabledPagination_ || !IsDragging()) return;
    dragStart_ = engine::Time::UnscaledNow();
    dragPage_ = isSnappingToPage_ ? targetPage_ : GetNearestPageIndex(MainAxis());
}

void UScrollTool::OnDrag(FPointerEventData& eventData) {
    if (enabledPagination_ && instantPagination) PassOnDrag(eventData);
    else UBaseScrollTool::OnDrag(eventData);
}

void UScrollTool::OnEndDrag(FPointerEventData& eventData) {
    const bool wasDragging = IsDragging();
    UBaseScrollTool::OnEndDrag(eventData);
    if (eventData.Button() != EInputButton::Left) return;
    Vector2 pointer;
    if (enabledPagination_ && wasDragging && eventData.isValid && ToViewSpace(eventData, pointer)) {
        const float seconds = std::max(static_cast<float>(engine::Time::UnscaledNow() - dragStart_), SHORTEST_SWIPE);
        const float speed = Along(pointer - pointerStart_, MainAxis()) / seconds * (IsVertical() ? 1.0f : -1.0f);
        if (std::abs(speed) > pageThreshold_) GoToPage(dragPage_ + (speed > 0 ? 1 : -1));
    }
    UpdateScrollbarsVisibility();
}

}  // namespace Lumora
