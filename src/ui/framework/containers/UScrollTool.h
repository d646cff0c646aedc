// Scrolls lists, trees and scroll hosts: the base's motion, with scrollbars, and with pages if wanted.
//
//     "scrollTool": { "scrollType": "Vertical", "vVisibility": "Float" }
//     "scrollTool": { "scrollType": "Horizontal", "enabledPagination": true, "pagination": "Dots:UPagination" }
//
// A page is as large as the view, less a padding through which the next one shows. Whatever moves the content, it comes to rest on a page;
// a swipe turns exactly one. The content stands at the view's upper left corner, and fills the view across.
#pragma once

#include "ui/framework/containers/IPagination.h"
#include "ui/framework/containers/ScrollbarTool.h"
#include "ui/framework/containers/UBaseScrollTool.h"
#include "ui/framework/widgets/WidgetCheck.h"

namespace Lumora {

class UScrollTool : public UBaseScrollTool {
public:
    void Enable() override;
    void Disable() override;
    void End() override;

    // --- Pages ---
    FAction<int> onPageChanged;  ///< before the content moves, when it happens at once; else when it has arrived
    bool EnabledPagination() const { return enabledPagination_; }
    void SetEnabledPagination(bool isOn);
    /// No page shows half: also lists can ask their layout for the items of a page.
    bool IsSimplePagination() const { return enabledPagination_ && pagePadding_ == engine::Vector2{}; }
    bool instantPagination = false;  ///< the content does not follow the finger
    float PageThreshold() const { return pageThreshold_; }  ///< units a second; faster swipes turn the page
    void SetPageThreshold(float speed) {
        if (speed > 0) pageThreshold_ = speed;
    }
    engine::Vector2 PagePadding() const { return pagePadding_; }
    void SetPagePadding(engine::Vector2 padding);
    int PageIndex() const { return pageIndex_; }
    void SetPageIndex(int page);  ///< only says so
    int PageMax() const { return pageMax_; }  ///< how many there are; 0 without pages
    engine::Vector2 PageSize() const { return pageSize_; }
    void GoToPage(int page, bool isInstant);
    void GoToPage(int page) { GoToPage(page, false); }
    float GetFloatPageIndex(EAxis axis) const;
    int GetNearestPageIndex(EAxis axis) const;
    int GetFloorPageIndex(EAxis axis) const;
    int GetCeilPageIndex(EAxis axis) const;
    /// Makes the content as large as whole pages. By the container, between its size and its items.
    void NormalizedPaginationSize(const engine::RectTransform& view, engine::RectTransform& content) const;
    IPagination* Pagination() const { return dynamic_cast<IPagination*>(pagination_.Get()); }
    void UpdatePagination(bool isForced);

    // --- Scrollbars ---
    UScrollbar* Horizontalbar() const { return horizontal_.Bar(); }
    UScrollbar* Verticalbar() const { return vertical_.Bar(); }
    bool HScrollingNeeded() const { return horizontal_.ScrollingNeeded(); }
    bool VScrollingNeeded() const { return vertical_.ScrollingNeeded(); }
    void UpdateScrollbars(engine::Vector2 overscroll);
    void UpdateScrollbarsVisibility();
    bool FillSpace() const { return fillSpace_; }  ///< the vertical bar is as high as the container though there is a horizontal one
    void SetFillSpace(bool isOn) { ChangeForLayout(fillSpace_, isOn); }
    float HSpacing() const { return horizontal_.spacing; }
    void SetHSpacing(float spacing) { ChangeForLayout(horizontal_.spacing, spacing); }
    float VSpacing() const { return vertical_.spacing; }
    void SetVSpacing(float spacing) { ChangeForLayout(vertical_.spacing, spacing); }
    bool UseLeftbar() const { return useLeftbar_; }
    void SetUseLeftbar(bool isOn) { ChangeForLayout(useLeftbar_, isOn); }

    void UpdateBounds() override;
    void PrepareLayout() override;
    void FinishLayout() override;
    void OnScroll(FPointerEventData& eventData) override;
    void OnBeginDrag(FPointerEventData& eventData) override;
    void OnEndDrag(FPointerEventData& eventData) override;
    void OnDrag(FPointerEventData& eventData) override;

    /// Settings that its scroll type leaves without a meaning. For the container.
    void FindMistakes(const ICheckedWidget::Report& report) const;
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
    engine::Vector2 CalculatePageOffset();

    bool enabledPagination_ = false;
    float pageThreshold_ = 500;
    engine::Vector2 pagePadding_;
    Ref<UWidget> pagination_;
    engine::Callback<int> onPageAsked_;  ///< by the page indicator
    engine::Vector2 pageSize_{1, 1};
    int pageIndex_ = 0, pageMax_ = 0;
    int targetPage_ = 0;
    bool isSnappingToPage_ = false;  ///< glides to the target page
    bool isSettling_ = false;        ///< moved since it last stood on a page
    double dragStart_ = 0;           ///< real time
    int dragPage_ = 0;               ///< where the swipe counts from

    FWidgetTemplate rawScrollbar_;
    bool useScrollbarInstance_ = false;
    bool fillSpace_ = false, useLeftbar_ = false;
    ScrollbarTool horizontal_{*this, EAxis::Horizontal}, vertical_{*this, EAxis::Vertical};
    bool isLayoutDirty_ = false;  ///< bars and indicator follow in the next frame
};

}  // namespace Lumora
