// The base of all layout tools. A layout tool computes where the items of a container stand, and finds the items that lie in a given part of the
// content.
//
// Each layout runs in three steps: `PrepareLayout` collects the items, `CalculateLayout` measures them, `SetLayout` places them. The places are
// stored until the next layout, and all functions that find items use them. Items are virtual if only the items in view have widgets. The tool then
// computes the places, but the container moves the widgets there.
//
// The container owns its layout tool; a changed setting requests a new layout of the container. Axis 0 is horizontal, 1 vertical. Items form lines,
// and lines follow each other along the main axis.
#pragma once

#include <array>
#include <functional>
#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/canvas/RectTransform.h"
#include "ui/core/Alignment.h"
#include "ui/core/FMargin.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

/// The place and size of an item, by axis (0: horizontal, 1: vertical). `inset` is the distance from the content's left or upper edge; if the layout
/// is flipped, from its right or lower edge.
struct FItemRect {
    std::array<float, 2> inset{}, size{};
    float End(int axis) const { return inset[static_cast<size_t>(axis)] + size[static_cast<size_t>(axis)]; }
    bool operator==(const FItemRect&) const = default;
};

/// Computes the place of an item from its index if all items have the same size, so that their places needn't be stored one by one.
struct FItemPattern {
    int count = 0, perLine = 1;
    int mainAxis = 0;
    FItemRect first;
    std::array<float, 2> step{};  ///< size of an item plus spacing, by axis (0: horizontal, 1: vertical)

    FItemRect At(int index) const {
        FItemRect rect = first;
        const size_t main = static_cast<size_t>(mainAxis), cross = 1 - main;
        rect.inset[main] += step[main] * static_cast<float>(index / perLine);
        rect.inset[cross] += step[cross] * static_cast<float>(index % perLine);
        return rect;
    }
};

class UBaseLayoutTool {
public:
    virtual ~UBaseLayoutTool() = default;
    UBaseLayoutTool() = default;
    UBaseLayoutTool(const UBaseLayoutTool&) = default;
    UBaseLayoutTool& operator=(const UBaseLayoutTool&) = default;

    virtual bool IsValid() const { return content_ && viewRect_; }
    virtual void Init(UWidget* owner, engine::RectTransform* view, engine::RectTransform* content);
    /// Called when the container that owns this tool is destroyed.
    virtual void End();

    virtual void PrepareLayout();
    virtual void CalculateLayout() = 0;
    virtual void SetLayout() = 0;

    // --- Settings. A new value asks for a layout ---
    EAxis LayoutType() const { return layoutType_; }
    void SetLayoutType(EAxis axis) { Change(layoutType_, axis); }
    int RowSpacing() const { return rowSpacing_; }
    void SetRowSpacing(int spacing) { Change(rowSpacing_, spacing); }
    int ColSpacing() const { return colSpacing_; }
    void SetColSpacing(int spacing) { Change(colSpacing_, spacing); }
    EHorizontalAlignment HorizontalAlignment() const { return horizontalAlignment_; }
    void SetHorizontalAlignment(EHorizontalAlignment alignment) { Change(horizontalAlignment_, alignment); }
    EVerticalAlignment VerticalAlignment() const { return verticalAlignment_; }
    void SetVerticalAlignment(EVerticalAlignment alignment) { Change(verticalAlignment_, alignment); }
    /// True: each row is aligned by itself, so that a shorter row is centred, for instance. False: a shorter row begins where the longest one begins.
    /// In a horizontal layout, the same goes for columns.
    bool GroupAlignment() const { return groupAlignment_; }
    void SetGroupAlignment(bool isOn) { Change(groupAlignment_, isOn); }
    bool FlipHorizontal() const { return flipHorizontal_; }
    void SetFlipHorizontal(bool isFlipped) { Change(flipHorizontal_, isFlipped); }
    bool FlipVertical() const { return flipVertical_; }
    void SetFlipVertical(bool isFlipped) { Change(flipVertical_, isFlipped); }
    const FMargin& Padding() const { return padding_; }
    void SetPadding(const FMargin& padding) { Change(padding_, padding); }

    int MainAxis() const { return static_cast<int>(layoutType_); }
    int CrossAxis() const { return 1 - MainAxis(); }
    int GetSpacing(int axis) const { return axis == 0 ? colSpacing_ : rowSpacing_; }
    bool IsFillAlignment(int axis) const { return GetAlignment(axis) == 3; }
    bool HasFillAlignment() const { return IsFillAlignment(0) || IsFillAlignment(1); }
    /// Returns the fraction of the free space that the alignment leaves before the items: 0 at the beginning, 0.5 in the middle, 1 at the end.
    float GetAlignmentOffset(int axis) const { return IsFillAlignment(axis) ? 0 : static_cast<float>(GetAlignment(axis)) * 0.5f; }
    bool IsFlipped(int axis) const { return axis == 0 ? flipHorizontal_ : flipVertical_; }
    bool FlipMainAxis() const { return IsFlipped(MainAxis()); }

    // --- Virtual items ---
    bool isVirtual = false;  ///< true: only the items in view have widgets; the container, not this tool, moves them to their places
    int virtualNum = 0;  ///< the number of items, in view or not
    bool virtualSameSize = false;  ///< true: all items have the same size
    bool virtualSetSize = false;  ///< true: the container's `UOffsetTool` places the items, not this tool
    /// Set by the container: returns the size of an item along `axis`. `crossSize`: the item's size along the other axis, or -1 if it isn't known
    /// yet.
    std::function<float(int index, int axis, float crossSize)> onGetVirtualSize;
    /// Returns the template of an item. The container sets this function only if some items have a row or column to themselves (`IndependentLayout`).
    std::function<UWidget*(int index)> onGetVirtualItem;

    // --- Results of the last layout ---
    engine::Vector2 PreferredSize() const { return preferredSize_; }  ///< the size that the content needs for all its items, as of the last layout
    bool ValidCacheTrans() const { return validCacheTrans_; }  ///< true if the last layout has finished, so that the items' places can be read
    int ChildrenCount() const { return pattern_ ? pattern_->count : static_cast<int>(cachedTrans_.size()); }
    FItemRect GetCachedTrans(int index) const { return pattern_ ? pattern_->At(index) : cachedTrans_[static_cast<size_t>(index)]; }
    const Widgets& GetChildren() const { return childrenWidgets_; }

    void SetChildAlongAxis(UWidget& item, int axis, float inset, float size) const;
    void SetItem(const FItemRect& rect, UWidget& item, float z) const;
    void SetVirtualItem(int index, UWidget& item) const;

    // --- Finding the items in a part of the content ---
    /// Gives the first and the last item that lie at least partly in the range; false if there are none. `viewRange`: left, top, right and bottom,
    /// from the content's upper left corner. Only the layout's main axis counts.
    [[nodiscard]] bool TryGetIndexFromViewRange(const engine::Vector4& viewRange, int& first, int& last) const;
    /// Gives the item whose left edge is nearest to the left edge of `viewRange`. In a vertical layout, compares the upper edges instead. False if
    /// there are no items.
    [[nodiscard]] bool TryGetTopIndexFromViewRange(const engine::Vector4& viewRange, int& index) const;
    /// Gives the item to which a list snaps after a scroll: the item that begins nearest to the start of `viewRange`, with the layout's padding
    /// before it. False if there are no items.
    [[nodiscard]] bool TryGetTopIndexFromViewRangeWithPadding(const engine::Vector4& viewRange, int& index) const;
    /// Gives the item whose middle is nearest to the middle of the range, along the main axis. False if there are no items.
    [[nodiscard]] bool TryGetMidIndexFromViewRange(const engine::Vector4& viewRange, int& index) const;

    // --- Positions of the content that bring an item to the view's upper left corner; 0, 0 if there is no such item ---
    engine::Vector2 GetTargetOffsetAtIndex(int index) const { return OffsetOf(index, 0); }
    /// Returns where to scroll the content so that the item stands at the view's upper left corner, with the layout's padding before the item.
    engine::Vector2 GetTargetOffsetAtIndexWithPadding(int index) const;
    /// Returns where to scroll the content so that the item's middle is at the view's upper left corner. Add `ItemContainer::HalfView` to centre the
    /// item in the view.
    engine::Vector2 GetTargetCenterOffsetAtIndex(int index) const { return OffsetOf(index, 0.5f); }

    FIELDS(layoutType_, rowSpacing_, colSpacing_, horizontalAlignment_, verticalAlignment_, groupAlignment_, flipHorizontal_, flipVertical_, padding_)

protected:
    template <class T>
    void Change(T& setting, const T& value) {
        if (setting == value) return;
        setting = value;
        AskForLayout();
    }
    void AskForLayout();
    int GetAlignment(int axis) const { return axis == 0 ? static_cast<int>(horizontalAlignment_) : static_cast<int>(verticalAlignment_); }
    /// Returns the padding before the first item: the left or upper one, or if the layout is flipped, the right or lower one.
    float StartPadding(int axis) const;
    float PaddingSum(int axis) const { return axis == 0 ? padding_.Horizontal() : padding_.Vertical(); }
    float ViewSize(int axis) const { return axis == 0 ? viewRect_->GetRect().width : viewRect_->GetRect().height; }
    float ContentSize(int axis) const { return axis == 0 ? content_->GetRect().width : content_->GetRect().height; }
    FItemRect& CachedTrans(int index) { return cachedTrans_[static_cast<size_t>(index)]; }
    /// True if the places of all items can be computed from their indices (`FItemPattern`), so that even a long list opens fast.
    virtual bool FollowsPattern() const { return false; }
    /// Returns the size that an item needs along an axis. `crossSize`: its size along the other axis, or -1 if it isn't known yet.
    float AskSize(int index, int axis, float crossSize) const;
    /// Gives an item's widget its place and size. No-op if the container or its `UOffsetTool` does that (`isVirtual`, `virtualSetSize`).
    void PlaceChild(int index) const;
    /// Declares the items' places valid. Each override of `SetLayout` has to call it at its end.
    void MarkPlaced();

    Ref<engine::RectTransform> content_, viewRect_;
    Ref<UWidget> widget_;

    EAxis layoutType_ = EAxis::Horizontal;
    int rowSpacing_ = 0, colSpacing_ = 0;
    EHorizontalAlignment horizontalAlignment_ = EHorizontalAlignment::Left;
    EVerticalAlignment verticalAlignment_ = EVerticalAlignment::Top;
    bool groupAlignment_ = true;
    bool flipHorizontal_ = false, flipVertical_ = false;
    FMargin padding_;

    std::optional<FItemPattern> pattern_;  ///< computes each item's place from its index; empty if the places are stored one by one
    std::vector<FItemRect> cachedTrans_;  ///< the place of each item; empty if `pattern_` computes the places
    Widgets childrenWidgets_;  ///< the items' widgets; empty if only the items in view have widgets (`isVirtual`)
    engine::Vector2 preferredSize_;
    bool validCacheTrans_ = false;
    bool placesGrow_ = false;  ///< true if no item begins or ends before the previous one, so that a binary search can find items by place

    /// Converts the position of an item as seen on the screen (0: at the content's left or upper end) into its index. If the main axis is flipped,
    /// the item with the last index stands at position 0.
    int IndexAt(int step) const { return FlipMainAxis() ? ChildrenCount() - 1 - step : step; }
    /// Searches the items as they stand on the screen, from left to right or from top to bottom. Returns the first position, not before `from`, for
    /// which `holds(position)` is true; the number of items if there is none. Once `holds` is true, it must stay true for all later positions,
    /// because the search can be binary.
    template <class F>
    int FirstStep(int from, F&& holds) const;

private:
    /// Returns the distance from the content's left edge to the left edge of an item; in a vertical layout, between the upper edges. `step` counts
    /// the items as they stand on the screen, from 0 at the left or the top.
    float NearEdge(int step) const;
    /// Returns the distance from the content's left edge to the right edge of an item; in a vertical layout, from the upper to the lower edge.
    /// `step` counts the items as they stand on the screen, from 0 at the left or the top.
    float FarEdge(int step) const;
    /// Gives the index of the item that is nearest to `target`, a distance from the content's left or upper edge. False if there are no items.
    /// `placeOf` returns such a distance for an item. Its argument is the item's number on the screen, from 0 at the left or the top; in a flipped
    /// layout, that isn't the index.
    template <class F>
    bool TryGetNearest(float target, F&& placeOf, int& index) const;
    /// Returns where to scroll the content so that a point of the item is at the view's upper left corner. `share`: the point, from 0 for the item's
    /// upper left corner to 1 for the lower right one.
    engine::Vector2 OffsetOf(int index, float share) const;
};

template <class F>
int UBaseLayoutTool::FirstStep(int from, F&& holds) const {
    int until = ChildrenCount();
    if (!placesGrow_) {
        while (from < until && !holds(from)) ++from;
        return from;
    }
    while (from < until) {
        const int middle = from + (until - from) / 2;
        if (holds(middle)) until = middle;
        else from = middle + 1;
    }
    return from;
}

}  // namespace Lumora
