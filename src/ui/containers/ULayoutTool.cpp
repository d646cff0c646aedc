#include "ui/containers/ULayoutTool.h"

#include <algorithm>
#include <cmath>

#include "ui/core/CanvasUpdateMgr.h"
#include "ui/core/Utils.h"

namespace Lumora {

namespace {

constexpr float TOLERANCE = 0.01f;  ///< in units: items that are larger than their room by less than this still fit

/// Returns the gap between `count` lines or items that are spread evenly over free space.
float Spread(float freeSpace, int count, bool includesSides) {
    const int gaps = count - 1 + (includesSides ? 2 : 0);
    return gaps > 0 ? freeSpace / static_cast<float>(gaps) : 0;
}

}  // namespace

void ULayoutTool::Init(UWidget* owner, engine::RectTransform* view, engine::RectTransform* content) {
    UBaseLayoutTool::Init(owner, view, content);
    canPaginate_ = view != content;
    if (!canPaginate_) SetPaginationType(EPagination::None);
}

void ULayoutTool::End() {
    lines_.clear();
    pages_.clear();
    UBaseLayoutTool::End();
}

void ULayoutTool::SetPagePadding(engine::Vector2 padding) {
    const engine::Vector2 change = padding - pagePadding_;
    if (engine::Dot(change, change) < 1e-10f) return;
    pagePadding_ = padding;
    AskForLayout();
}

// --- Measuring ---

ULayoutTool::Measures ULayoutTool::Measure() const {
    Measures m{};
    m.main = static_cast<size_t>(MainAxis());
    m.cross = static_cast<size_t>(CrossAxis());
    m.view = {ViewSize(0), ViewSize(1)};
    if (IsPagination()) m.view[m.main] -= m.main == 0 ? pagePadding_.x : pagePadding_.y;
    for (size_t axis = 0; axis < 2; ++axis) {
        m.spacing[axis] = static_cast<float>(GetSpacing(static_cast<int>(axis)));
        m.available[axis] = m.view[axis] - PaddingSum(static_cast<int>(axis));
    }

    const int crossCount = GetCount(CrossAxis()), mainCount = GetCount(MainAxis());
    m.autoPage = IsPagination() && mainCount < 1;
    m.pagesFollowMain = (paginationType_ == EPagination::Horizontal) == (m.main == 0);
    m.fillsCross = crossCount > 0 && IsFillAlignment(CrossAxis());
    m.fillsMain = crossCount > 0 && !m.autoPage && IsFillAlignment(MainAxis());
    const auto share = [&](size_t axis, int cells) {
        return cells > 0 ? (m.available[axis] + m.spacing[axis]) / static_cast<float>(cells) - m.spacing[axis] : 0;
    };
    if (m.fillsCross) m.autoSize[m.cross] = share(m.cross, crossCount);
    m.keepsSizes = isVirtual && !onGetVirtualItem && !m.fillsMain && !m.fillsCross;
    if (m.fillsMain) m.autoSize[m.main] = share(m.main, IsPagination() ? mainCount : (ChildrenCount() + crossCount - 1) / crossCount);
    return m;
}

bool ULayoutTool::IsIndependent(int index) const {
    const UWidget* item = isVirtual ? (onGetVirtualItem ? onGetVirtualItem(index) : nullptr) : childrenWidgets_[static_cast<size_t>(index)].Get();
    return item && item->IndependentLayout();
}

ULayoutTool::ByAxis ULayoutTool::ItemSize(int index, const Measures& m, bool isMeasured) const {
    const FItemRect measured = GetCachedTrans(index);
    ByAxis size{};
    for (size_t axis = 0; axis < 2; ++axis) {
        if (axis == m.cross && IsIndependent(index)) size[axis] = m.available[axis];
        else if (axis == m.cross ? m.fillsCross : m.fillsMain) size[axis] = m.autoSize[axis];
        // The measured sizes hold. Only the height is asked for again, if the width is another one.
        else if (isMeasured && (axis == 0 || Utils::Compare(size[0], measured.size[0]))) size[axis] = measured.size[axis];
        else size[axis] = AskSize(index, static_cast<int>(axis), axis == 0 ? -1 : size[0]);
    }
    return size;
}

void ULayoutTool::CalculateLayout() {
    if (!IsValid()) return;
    const Measures m = Measure();
    measuredIn_ = m.available;
    lines_.clear();
    pages_.clear();
    patternMain_ = patternCross_ = 0;
    if (pattern_) {
        FillPattern(m);
    } else {
        FillLines(m);
        FillPages(m);
    }

    float mainExtent = patternMain_;
    for (const Page& page : pages_) mainExtent = std::max(mainExtent, page.mainExtent);
    const float crossExtent = pages_.empty() ? patternCross_ : pages_.back().crossExtent;

    ByAxis preferred{};
    const bool takesCross = m.fillsCross || IsAutoWrap(CrossAxis()) || enabledFixCrossSpacing_;
    const bool takesMain = m.fillsMain || enabledFixMainSpacing_ || m.autoPage;
    preferred[m.cross] = takesCross ? m.view[m.cross] : PaddingSum(CrossAxis()) + crossExtent;
    preferred[m.main] = takesMain ? m.view[m.main] : PaddingSum(MainAxis()) + mainExtent;
    if (IsPagination()) {
        const size_t along = m.pagesFollowMain ? m.main : m.cross;
        preferred[along] = m.view[along] * static_cast<float>(pages_.size());
    }
    preferredSize_ = {preferred[0], preferred[1]};
}

bool ULayoutTool::FollowsPattern() const {
    const int crossCount = GetCount(CrossAxis());
    const bool hasEqualLines = crossCount == 1 || virtualFill_ || GetAlignmentOffset(CrossAxis()) == 0 || virtualNum % std::max(crossCount, 1) == 0;
    return virtualSameSize && !onGetVirtualItem && crossCount > 0 && !IsPagination() && !enabledFixMainSpacing_ && !enabledFixCrossSpacing_ &&
           hasEqualLines;
}

/// Computes the places of all items from the size of the first one.
void ULayoutTool::FillPattern(const Measures& m) {
    const int perLine = GetCount(CrossAxis()), lines = (pattern_->count + perLine - 1) / perLine;
    const ByAxis size = ItemSize(0, m, false);
    pattern_->perLine = perLine;
    pattern_->first.size = size;
    for (size_t axis = 0; axis < 2; ++axis) pattern_->step[axis] = size[axis] + m.spacing[axis];
    patternMain_ = pattern_->step[m.main] * static_cast<float>(lines) - m.spacing[m.main];
    patternCross_ = pattern_->step[m.cross] * static_cast<float>(virtualFill_ ? perLine : std::min(pattern_->count, perLine)) - m.spacing[m.cross];
    const auto begin = [&](size_t axis, float extent) {
        const int a = static_cast<int>(axis);
        return StartPadding(a) + AlignmentGap(a, m.available[axis] - extent);
    };
    pattern_->first.inset[m.main] = begin(m.main, patternMain_);
    pattern_->first.inset[m.cross] = begin(m.cross, patternCross_);
}

void ULayoutTool::FillLines(const Measures& m) {
    const int count = ChildrenCount(), crossCount = GetCount(CrossAxis());
    if (crossCount > 0) lines_.reserve(static_cast<size_t>(count / crossCount) + 1);
    Line line;
    float lastSize = 0;
    for (int i = 0; i < count; ++i) {
        const bool standsAlone = IsIndependent(i);
        const ByAxis size = ItemSize(i, m, false);
        CachedTrans(i).size = size;

        const bool isTooLong = crossCount < 1 && line.crossExtent + m.spacing[m.cross] + size[m.cross] > m.available[m.cross] + TOLERANCE;
        if (line.count > 0 && (standsAlone || isTooLong)) CloseLine(line, m, lastSize, false);

        line.crossExtent += (line.count > 0 ? m.spacing[m.cross] : 0) + size[m.cross];
        line.mainSize = std::max(line.mainSize, size[m.main]);
        line.end = i + 1;
        ++line.count;
        lastSize = size[m.cross];

        // An item that takes the whole line has no empty cells beside it.
        if (standsAlone || line.count == crossCount) lines_.push_back(std::exchange(line, {}));
        else if (i == count - 1) CloseLine(line, m, lastSize, true);
    }
}

/// Ends a line. With `virtualFill_`, its free room counts as filled with cells as large as its last item.
void ULayoutTool::CloseLine(Line& line, const Measures& m, float lastSize, bool isLast) {
    const float step = lastSize + m.spacing[m.cross];
    const int crossCount = GetCount(CrossAxis());
    if (virtualFill_ && step > 0) {
        const int missing = isLast && crossCount > 0 ? crossCount - line.count
                                                     : static_cast<int>(std::floor((m.available[m.cross] - line.crossExtent + TOLERANCE) / step));
        line.count += std::max(missing, 0);
        line.crossExtent += static_cast<float>(std::max(missing, 0)) * step;
    }
    lines_.push_back(std::exchange(line, {}));
}

void ULayoutTool::FillPages(const Measures& m) {
    const int mainCount = GetCount(MainAxis());
    Page page;
    int linesOfPage = 0;
    const auto close = [&] {
        pages_.push_back(page);
        page.mainExtent = 0;
        linesOfPage = 0;
    };
    for (const Line& line : lines_) {
        const auto isTooLong = [&](float extent) { return m.autoPage && extent > m.available[m.main] + TOLERANCE; };
        if (linesOfPage > 0 && isTooLong(page.mainExtent + m.spacing[m.main] + line.mainSize)) close();

        page.mainExtent += (linesOfPage > 0 ? m.spacing[m.main] : 0) + line.mainSize;
        page.crossExtent = std::max(page.crossExtent, line.crossExtent);  // of all lines so far
        ++page.lineEnd;
        ++linesOfPage;

        const bool isFull = IsPagination() && (m.autoPage ? isTooLong(page.mainExtent) : linesOfPage == mainCount);
        if (isFull || &line == &lines_.back()) close();
    }
}

// --- Placing ---

/// If the axis is flipped, places are measured from the content's right or lower edge. Content that is smaller than its view lies at the view's
/// beginning, so the free room is beyond that edge, and the gap is negative.
float ULayoutTool::AlignmentGap(int axis, float freeSpace) const {
    const float gap = std::max(freeSpace, 0.0f) * GetAlignmentOffset(axis);
    return IsFlipped(axis) && ContentSize(axis) < ViewSize(axis) ? -gap : gap;
}

void ULayoutTool::SetLayout() {
    if (!IsValid()) {
        MarkPlaced();
        return;
    }
    const Measures m = Measure();
    // The view may have got another size since `CalculateLayout`.
    const auto isStale = [&](size_t axis) { return !Utils::Compare(m.available[axis], measuredIn_[axis]); };
    if ((IsAutoWrap(CrossAxis()) && isStale(m.cross)) || (m.autoPage && isStale(m.main))) CanvasUpdateMgr::MeasureAgain();
    if (pattern_) FillPattern(m);
    size_t next = 0;
    for (size_t p = 0; p < pages_.size(); ++p) {
        Page& page = pages_[p];
        if (m.fillsMain) page.mainExtent = m.available[m.main];
        if (m.fillsCross) page.crossExtent = m.available[m.cross];
        const float freeMain = m.available[m.main] - page.mainExtent;
        const int lineCount = page.lineEnd - static_cast<int>(next);

        float mainGap = 0, mainPosition = StartPadding(MainAxis()), crossPosition = StartPadding(CrossAxis());
        if (enabledFixMainSpacing_) {
            mainGap = Spread(freeMain, lineCount, enabledFixMainSidesSpacing_);
            if (enabledFixMainSidesSpacing_) mainPosition += mainGap;
        } else {
            mainPosition += AlignmentGap(MainAxis(), freeMain);
        }
        const float crossOffset = AlignmentGap(CrossAxis(), m.available[m.cross] - page.crossExtent);
        if (IsPagination())
            (m.pagesFollowMain ? mainPosition : crossPosition) += m.view[m.pagesFollowMain ? m.main : m.cross] * static_cast<float>(p);

        for (; static_cast<int>(next) < page.lineEnd; ++next) {
            PlaceLine(lines_[next], m, mainPosition, crossPosition, crossOffset);
            mainPosition += mainGap + lines_[next].mainSize + m.spacing[m.main];
        }
    }
    MarkPlaced();
}

void ULayoutTool::PlaceLine(Line& line, const Measures& m, float mainPosition, float crossPosition, float crossOffset) {
    if (m.fillsMain) line.mainSize = m.autoSize[m.main];
    if (m.fillsCross) line.crossExtent = m.available[m.cross];
    const float freeCross = m.available[m.cross] - line.crossExtent;

    float gap = 0;
    if (enabledFixCrossSpacing_) {
        gap = Spread(freeCross, line.count, enabledFixCrossSidesSpacing_);
        if (enabledFixCrossSidesSpacing_) crossPosition += gap;
    } else {
        crossPosition += groupAlignment_ ? AlignmentGap(CrossAxis(), freeCross) : crossOffset;
    }

    const int first = &line == lines_.data() ? 0 : (&line - 1)->end;
    for (int i = first; i < line.end; ++i) {
        FItemRect& rect = CachedTrans(i);
        if (!m.keepsSizes) rect.size = ItemSize(i, m, true);
        rect.inset[m.main] = mainPosition;
        rect.inset[m.cross] = crossPosition;
        crossPosition += rect.size[m.cross] + m.spacing[m.cross] + gap;

        PlaceChild(i);
    }
}

bool ULayoutTool::TryGetIndexFromPage(int page, int& first, int& last) const {
    first = last = -1;
    const int count = PageCount();
    if (!IsValid() || page < 0 || page >= count) return false;
    // Returns the index behind the last item of a page, as the layout counts pages; 0 for pages before the first.
    const auto endOf = [&](int at) { return at < 0 ? 0 : lines_[static_cast<size_t>(pages_[static_cast<size_t>(at)].lineEnd - 1)].end; };
    if (IsFlipped(paginationType_ == EPagination::Horizontal ? 0 : 1)) {
        const int layoutPage = count - 1 - page;
        first = endOf(layoutPage - 2);
        last = endOf(layoutPage) - 1;
    } else {
        first = endOf(page - 1);
        last = endOf(std::min(page + 1, count - 1)) - 1;
    }
    return true;
}

}  // namespace Lumora
