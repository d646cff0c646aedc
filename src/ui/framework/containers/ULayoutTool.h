// Lays items out as a grid: they fill a line along the cross axis, lines follow each other along the main axis, and lines may be
// grouped into pages as large as the view.
//
// In a vertical layout a line is a row, in a horizontal one a column. Lists, trees and layout boxes place their items with it.
#pragma once

#include "ui/framework/containers/UBaseLayoutTool.h"

namespace Lumora {

/// The direction in which pages follow each other.
enum class EPagination { None, Horizontal, Vertical };
ENUM_NAMES(EPagination, None, Horizontal, Vertical)

class ULayoutTool : public UBaseLayoutTool {
public:
    void Init(UWidget* owner, engine::RectTransform* view, engine::RectTransform* content) override;
    void End() override;
    void CalculateLayout() override;
    void SetLayout() override;

    // The number of cells along the vertical and the horizontal axis: items in a line, or lines on a page. 0 or less: as many as fit.
    int RowCount() const { return rowCount_; }
    void SetRowCount(int count) { Change(rowCount_, count); }
    int ColCount() const { return colCount_; }
    void SetColCount(int count) { Change(colCount_, count); }
    int GetCount(int axis) const { return axis == 0 ? colCount_ : rowCount_; }
    bool IsAutoWrap(int axis) const { return GetCount(axis) < 1; }

    bool VirtualFill() const { return virtualFill_; }  ///< a line with too few items is aligned as if it were full
    void SetVirtualFill(bool isOn) { Change(virtualFill_, isOn); }
    // Main: spreads the lines of a page evenly over its free room. Cross: spreads the items of a line. With `Sides`, also leaves room before the
    // first and behind the last one.
    bool EnabledMainSpacing() const { return enabledFixMainSpacing_; }
    void SetEnabledMainSpacing(bool isOn) { Change(enabledFixMainSpacing_, isOn); }
    bool EnabledCrossSpacing() const { return enabledFixCrossSpacing_; }
    void SetEnabledCrossSpacing(bool isOn) { Change(enabledFixCrossSpacing_, isOn); }
    bool EnabledMainSidesSpacing() const { return enabledFixMainSidesSpacing_; }
    void SetEnabledMainSidesSpacing(bool isOn) { Change(enabledFixMainSidesSpacing_, isOn); }
    bool EnabledCrossSidesSpacing() const { return enabledFixCrossSidesSpacing_; }
    void SetEnabledCrossSidesSpacing(bool isOn) { Change(enabledFixCrossSidesSpacing_, isOn); }

    EPagination PaginationType() const { return paginationType_; }
    void SetPaginationType(EPagination type) { Change(paginationType_, type); }
    engine::Vector2 PagePadding() const { return pagePadding_; }  ///< by how much a page is smaller than the view
    void SetPagePadding(engine::Vector2 padding);
    bool IsPagination() const { return canPaginate_ && paginationType_ != EPagination::None; }
    bool IsSimplePagination() const { return IsPagination() && pagePadding_ == engine::Vector2{}; }
    int PageCount() const { return static_cast<int>(pages_.size()); }
    /// Gives the first and the last item of a page and the next page together: while it turns the page, the view shows parts of both.
    [[nodiscard]] bool TryGetIndexFromPage(int page, int& first, int& last) const;

    FIELDS_AND(UBaseLayoutTool, rowCount_, colCount_, virtualFill_, enabledFixMainSpacing_, enabledFixCrossSpacing_, enabledFixMainSidesSpacing_,
               enabledFixCrossSidesSpacing_, paginationType_, pagePadding_)

protected:
    /// True for virtual items of the same size, on one page and in equal lines.
    bool FollowsPattern() const override;

private:
    using ByAxis = std::array<float, 2>;

    struct Line {
        float mainSize = 0, crossExtent = 0;
        int count = 0;  ///< cells; with `virtualFill` also the empty ones
        int end = 0;    ///< the index behind its last item
    };
    struct Page {
        float mainExtent = 0, crossExtent = 0;
        int lineEnd = 0;  ///< the index behind its last line
    };
    /// Values that `CalculateLayout` and `SetLayout` both need.
    struct Measures {
        size_t main, cross;
        ByAxis view, available, spacing;
        bool autoPage, fillsMain, fillsCross, pagesFollowMain;
        bool keepsSizes;  ///< no item gets another size than it was measured with
        ByAxis autoSize;
    };

    Measures Measure() const;
    bool IsIndependent(int index) const;
    /// Returns how far the alignment moves items that leave `freeSpace` units free.
    float AlignmentGap(int axis, float freeSpace) const;
    /// Asks for the width first, then for the height at that width. `isMeasured`: the sizes of `CalculateLayout` hold, if the width is the same.
    ByAxis ItemSize(int index, const Measures& measures, bool isMeasured) const;
    void FillPattern(const Measures& measures);
    void FillLines(const Measures& measures);
    void CloseLine(Line& line, const Measures& measures, float lastSize, bool isLast);
    void FillPages(const Measures& measures);
    void PlaceLine(Line& line, const Measures& measures, float mainPosition, float crossPosition, float crossOffset);

    int rowCount_ = 1, colCount_ = 1;
    bool virtualFill_ = false;
    bool enabledFixMainSpacing_ = false, enabledFixCrossSpacing_ = false;
    bool enabledFixMainSidesSpacing_ = false, enabledFixCrossSidesSpacing_ = false;
    EPagination paginationType_ = EPagination::None;
    engine::Vector2 pagePadding_;

    bool canPaginate_ = false;  ///< content and view are different rectangles
    ByAxis measuredIn_{};       ///< the room for items when they were measured
    float patternMain_ = 0, patternCross_ = 0;  ///< the extent of all items, if they follow a pattern
    std::vector<Line> lines_;
    std::vector<Page> pages_;
};

}  // namespace Lumora
