// Lays items out as a grid: they fill a line along the cross axis, lines follow each other along the main axis, and lines may be grouped into pages
// as large as the view.
//
// In a vertical layout a line is a row, in a horizontal one a column. `UList`, `UTree` and `ULayoutBox` place their items with it.
#pragma once

#include "ui/containers/UBaseLayoutTool.h"

namespace Lumora {

/// The direction in which pages follow each other. `None`: the items aren't divided into pages.
enum class EPagination { None, Horizontal, Vertical };
ENUM_NAMES(EPagination, None, Horizontal, Vertical)

class ULayoutTool : public UBaseLayoutTool {
public:
    void Init(UWidget* owner, engine::RectTransform* view, engine::RectTransform* content) override;
    void End() override;
    void CalculateLayout() override;
    void SetLayout() override;

    /// Number of rows after which a horizontal layout begins a new column, and a vertical one with pages a new page. 0 or less: as many as fit.
    int RowCount() const { return rowCount_; }
    void SetRowCount(int count) { Change(rowCount_, count); }
    /// Number of columns after which a vertical layout begins a new row, and a horizontal one with pages a new page. 0 or less: as many as fit.
    int ColCount() const { return colCount_; }
    void SetColCount(int count) { Change(colCount_, count); }
    int GetCount(int axis) const { return axis == 0 ? colCount_ : rowCount_; }
    bool IsAutoWrap(int axis) const { return GetCount(axis) < 1; }

    /// True: an incomplete row is aligned as if it were full, so that its items stand below the items of the other rows. In a horizontal layout, the
    /// same goes for columns.
    bool VirtualFill() const { return virtualFill_; }
    void SetVirtualFill(bool isOn) { Change(virtualFill_, isOn); }
    /// True: spreads the rows over the height of the view, with equal gaps. In a horizontal layout, spreads the columns over the width.
    bool EnabledMainSpacing() const { return enabledFixMainSpacing_; }
    void SetEnabledMainSpacing(bool isOn) { Change(enabledFixMainSpacing_, isOn); }
    /// True: spreads the items of each row over the width of the view, with equal gaps. In a horizontal layout, spreads the items of each column over
    /// the height.
    bool EnabledCrossSpacing() const { return enabledFixCrossSpacing_; }
    void SetEnabledCrossSpacing(bool isOn) { Change(enabledFixCrossSpacing_, isOn); }
    /// True: with `EnabledMainSpacing`, there is also space before the first row (or column) and behind the last one.
    bool EnabledMainSidesSpacing() const { return enabledFixMainSidesSpacing_; }
    void SetEnabledMainSidesSpacing(bool isOn) { Change(enabledFixMainSidesSpacing_, isOn); }
    /// True: with `EnabledCrossSpacing`, there is also space before the first item of a row (or column) and behind the last one.
    bool EnabledCrossSidesSpacing() const { return enabledFixCrossSidesSpacing_; }
    void SetEnabledCrossSidesSpacing(bool isOn) { Change(enabledFixCrossSidesSpacing_, isOn); }

    EPagination PaginationType() const { return paginationType_; }
    void SetPaginationType(EPagination type) { Change(paginationType_, type); }
    /// By how many units a page is smaller than the view, so that part of the next page shows.
    engine::Vector2 PagePadding() const { return pagePadding_; }
    void SetPagePadding(engine::Vector2 padding);
    bool IsPagination() const { return canPaginate_ && paginationType_ != EPagination::None; }
    bool IsSimplePagination() const { return IsPagination() && pagePadding_ == engine::Vector2{}; }
    int PageCount() const { return static_cast<int>(pages_.size()); }
    /// Gives the first item of a page and the last item of the page after it, since the view shows parts of both while the player turns the page.
    /// False if there is no such page.
    [[nodiscard]] bool TryGetIndexFromPage(int page, int& first, int& last) const;

    FIELDS_AND(UBaseLayoutTool, rowCount_, colCount_, virtualFill_, enabledFixMainSpacing_, enabledFixCrossSpacing_, enabledFixMainSidesSpacing_,
               enabledFixCrossSidesSpacing_, paginationType_, pagePadding_)

protected:
    /// True if the place of each item can be computed from its index, so that even a long list opens fast. This needs, among other things, items of
    /// the same size and a fixed number of items in each line.
    bool FollowsPattern() const override;

private:
    using ByAxis = std::array<float, 2>;

    struct Line {
        float mainSize = 0, crossExtent = 0;
        int count = 0;  ///< number of items in the line; with `VirtualFill` also of the places left empty
        int end = 0;  ///< index of the last item of the line, plus 1
    };
    struct Page {
        float mainExtent = 0, crossExtent = 0;
        int lineEnd = 0;  ///< index of the last line of the page, plus 1
    };
    /// The room that the view has for the items, and how the settings divide it. Computed at the beginning of measuring and of placing.
    struct Measures {
        size_t main, cross;
        ByAxis view, available, spacing;
        bool autoPage, fillsMain, fillsCross, pagesFollowMain;
        bool keepsSizes;  ///< true: items are placed with the sizes that were measured; false: each size is determined again first
        ByAxis autoSize;
    };

    Measures Measure() const;
    bool IsIndependent(int index) const;
    /// Returns by how many units the alignment shifts the items along an axis if they leave `freeSpace` units free.
    float AlignmentGap(int axis, float freeSpace) const;
    /// Returns the width of an item, and the height that it needs at this width. `isMeasured`: `CalculateLayout` has already measured the item. Its
    /// height is then measured again only if its width has changed.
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

    bool canPaginate_ = false;  ///< false if content and view are the same object, so that nothing scrolls
    ByAxis measuredIn_{};  ///< width and height that were available to the items when they were measured
    float patternMain_ = 0, patternCross_ = 0;  ///< size of all items together, along main and cross axis; 0 if the places are stored one by one
    std::vector<Line> lines_;
    std::vector<Page> pages_;
};

}  // namespace Lumora
