// Scrolls `UList`, `UCentralList`, `UTree` and `UScrollRect`. Adds scrollbars to `UBaseScrollTool`, and can scroll page by page.
//
//     "scrollTool": { "scrollType": "Vertical", "vVisibility": "Float" }
//     "scrollTool": { "scrollType": "Horizontal", "enabledPagination": true, "pagination": "Dots:UPagination" }
//
// With pages, the content always comes to rest on a page, and a fast swipe leads to the next or previous one. A page is as large as the view. With
// `pagePadding`, pages are smaller by that size, so that the next page shows at the edge of the view.
//
// The content begins at the view's upper left corner. If only one axis scrolls, the content fills the view along the other one.
#pragma once

#include "ui/containers/IPagination.h"
#include "ui/containers/ScrollbarTool.h"
#include "ui/containers/UBaseScrollTool.h"

namespace Lumora {

class UScrollTool : public UBaseScrollTool {
public:
    void Enable() override;
    void Disable() override;
    void End() override;

    // --- Pages ---
    FAction<int> onPageChanged;  ///< raised with the new page: after the content has glided there, or right before it jumps there
    bool EnabledPagination() const { return enabledPagination_; }
    void SetEnabledPagination(bool isOn);
    /// True if the content scrolls in pages that are as large as the view. A list can then ask its layout for the items of a page.
    bool IsSimplePagination() const { return enabledPagination_ && pagePadding_ == engine::Vector2{}; }
    bool instantPagination = false;  ///< true: the content doesn't follow the finger; a swipe only turns the page
    float PageThreshold() const { return pageThreshold_; }  ///< a swipe faster than this, in units a second, turns the page, however short it is
    void SetPageThreshold(float speed) {
        if (speed > 0) pageThreshold_ = speed;
    }
    engine::Vector2 PagePadding() const { return pagePadding_; }
    void SetPagePadding(engine::Vector2 padding);
    int PageIndex() const { return pageIndex_; }
    void SetPageIndex(int page);  ///< makes a page the current one and raises `onPageChanged`; to scroll to a page, call `GoToPage`
    int PageMax() const { return pageMax_; }  ///< the number of pages; 0 if the content doesn't scroll in pages
    engine::Vector2 PageSize() const { return pageSize_; }
    void GoToPage(int page, bool isInstant);
    void GoToPage(int page) { GoToPage(page, false); }
    float GetFloatPageIndex(EAxis axis) const;  ///< how far the content is scrolled, in pages from 0: 1.5 is halfway between the pages 1 and 2
    int GetNearestPageIndex(EAxis axis) const;
    int GetFloorPageIndex(EAxis axis) const;
    int GetCeilPageIndex(EAxis axis) const;
    /// Returns the content position at which the page begins that contains `position`.
    engine::Vector2 PageStart(engine::Vector2 position) const;
    /// If the content scrolls in pages, rounds its length up to whole pages. The container calls this function after it has sized the content, and
    /// before it places the items.
    void NormalizedPaginationSize(const engine::RectTransform& view, engine::RectTransform& content) const;
    IPagination* Pagination() const { return dynamic_cast<IPagination*>(pagination_.Get()); }
    /// Shows the current page and the number of pages in the page indicator. Does nothing while the content moves to a page, unless `isForced`.
    void UpdatePagination(bool isForced);

    // --- Scrollbars ---
    UScrollbar* Horizontalbar() const { return horizontal_.Bar(); }
    UScrollbar* Verticalbar() const { return vertical_.Bar(); }
    bool HScrollingNeeded() const { return horizontal_.ScrollingNeeded(); }
    bool VScrollingNeeded() const { return vertical_.ScrollingNeeded(); }
    void UpdateScrollbars(engine::Vector2 overscroll);
    void UpdateScrollbarsVisibility();
    bool FillSpace() const { return fillSpace_; }  ///< true: the vertical bar is as high as the container, even if there is a horizontal bar below
    void SetFillSpace(bool isOn) { ChangeForLayout(fillSpace_, isOn); }
    float HSpacing() const { return horizontal_.spacing; }
    void SetHSpacing(float spacing) { ChangeForLayout(horizontal_.spacing, spacing); }
    float VSpacing() const { return vertical_.spacing; }
    void SetVSpacing(float spacing) { ChangeForLayout(vertical_.spacing, spacing); }
    bool UseLeftbar() const { return useLeftbar_; }  ///< true: the vertical scrollbar stands at the left edge, not at the right one
    void SetUseLeftbar(bool isOn) { ChangeForLayout(useLeftbar_, isOn); }

    void UpdateBounds() override;
    void PrepareLayout() override;
    void FinishLayout() override;
    void OnScroll(FPointerEventData& eventData) override;
    void OnBeginDrag(FPointerEventData& eventData) override;
    void OnEndDrag(FPointerEventData& eventData) override;
    void OnDrag(FPointerEventData& eventData) override;

    void FindMistakes(const ICheckedWidget::Report& report) const override;
    void ListFields(engine::FieldList& list);

protected:
    void OnSetScrollType(EScrollType type, bool isForced) override;
    void CancelAutoSnap() override;
    engine::Vector2 CalculateSnapOffset() override;
    bool IsMoving() const override { return UBaseScrollTool::IsMoving() || isSnappingToPage_ || isSettling_; }
    void OnUpdateScroll() override;
    void OnScrollStart() override;
    void OnScrolling(engine::Vector2 offset) override;
    void OnScrollEnd() override;

private:
    template <class T>
    void ChangeForLayout(T& setting, const T& value) {
        if (setting == value) return;
        setting = value;
        OnSetProperty();
    }
    int LimitPage(float page) const;
    engine::Vector2 PagePosition(int column, int row) const {
        return {-pageSize_.x * static_cast<float>(column), pageSize_.y * static_cast<float>(row)};
    }
    engine::Vector2 SnapToPage();

    bool enabledPagination_ = false;
    float pageThreshold_ = 500;
    engine::Vector2 pagePadding_;
    Ref<UWidget> pagination_;
    engine::Callback<int> onPageAsked_;  ///< called when the page indicator turns to another page: scrolls there
    engine::Vector2 pageSize_{1, 1};
    int pageIndex_ = 0, pageMax_ = 0;
    int targetPage_ = 0;
    bool isSnappingToPage_ = false;  ///< true while the content glides to `targetPage_`
    bool isSettling_ = false;  ///< true: the content has moved, and still has to come to rest on the nearest page
    double dragStart_ = 0;  ///< when the drag began, in seconds of `Time::UnscaledNow`
    int dragPage_ = 0;  ///< the page at which the drag began; a fast swipe turns to the page before or after it

    FWidgetTemplate rawScrollbar_;
    bool useScrollbarInstance_ = false;
    bool fillSpace_ = false, useLeftbar_ = false;
    ScrollbarTool horizontal_{*this, EAxis::Horizontal}, vertical_{*this, EAxis::Vertical};
    /// True after a layout: the next update brings back content that has left the view, and updates scrollbars and page indicator.
    bool isLayoutDirty_ = false;
};

}  // namespace Lumora
