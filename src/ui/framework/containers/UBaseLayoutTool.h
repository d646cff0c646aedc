// What all layout tools share: where the items of a container stand, and which of them lie in a stretch of it.
//
// Each layout runs in three steps: `PrepareLayout` collects the items, `CalculateLayout` measures them, `SetLayout` places them. The
// answers come from the places of the last one. Virtual items are known by number alone: no widget is touched for them.
//
// Owned by the container, whose widget hears of each changed setting. Axis 0 is horizontal, 1 vertical. Lines follow each other along
// the main axis.
#pragma once

#include <array>
#include <functional>
#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/canvas/RectTransform.h"
#include "ui/framework/core/Alignment.h"
#include "ui/framework/core/FMargin.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

/// By axis: distance from the content's left and upper edge, or from the right and the lower one when flipped.
struct FItemRect {
    std::array<float, 2> inset{}, size{};
    float End(int axis) const { return inset[static_cast<size_t>(axis)] + size[static_cast<size_t>(axis)]; }
    bool operator==(const FItemRect&) const = default;
};

/// Where items stand that are all alike: counted, not kept one by one.
struct FItemPattern {
    int count = 0, perLine = 1;
    int mainAxis = 0;
    FItemRect first;
    std::array<float, 2> step{};  ///< by axis, from one item to the next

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
    /// With its owner.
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
    bool GroupAlignment() const { return groupAlignment_; }  ///< each line by itself, not all lines of a page together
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
    /// Which share of the free space lies before the items.
    float GetAlignmentOffset(int axis) const { return IsFillAlignment(axis) ? 0 : static_cast<float>(GetAlignment(axis)) * 0.5f; }
    bool IsFlipped(int axis) const { return axis == 0 ? flipHorizontal_ : flipVertical_; }
    bool FlipMainAxis() const { return IsFlipped(MainAxis()); }

    // --- Virtual items ---
    bool isVirtual = false;
    int virtualNum = 0;
    bool virtualSameSize = false;  ///< all are as large as the first one
    bool virtualSetSize = false;  ///< somebody else places them
    /// How large an item is along an axis, for its size along the other one; -1: not known yet.
    std::function<float(int index, int axis, float crossSize)> onGetVirtualSize;
    /// The widget that stands for an item: its template.
    std::function<UWidget*(int index)> onGetVirtualItem;

    // --- The last layout ---
    engine::Vector2 PreferredSize() const { return preferredSize_; }  ///< what the content should be large
    bool ValidCacheTrans() const { return validCacheTrans_; }
    int ChildrenCount() const { return pattern_ ? pattern_->count : static_cast<int>(cachedTrans_.size()); }
    FItemRect GetCachedTrans(int index) const { return pattern_ ? pattern_->At(index) : cachedTrans_[static_cast<size_t>(index)]; }
    const Widgets& GetChildren() const { return childrenWidgets_; }

    void SetChildAlongAxis(UWidget& item, int axis, float inset, float size) const;
    void SetItem(const FItemRect& rect, UWidget& item, float z) const;
    void SetVirtualItem(int index, UWidget& item) const;

    // --- Items by place. `viewRange`: left, top, right and bottom of what shows, from the content's upper left corner ---
    [[nodiscard]] bool TryGetIndexFromViewRange(const engine::Vector4& viewRange, int& first, int& last) const;
    /// The item that begins nearest to the view's beginning.
    [[nodiscard]] bool TryGetTopIndexFromViewRange(const engine::Vector4& viewRange, int& index) const;
    [[nodiscard]] bool TryGetTopIndexFromViewRangeWithPadding(const engine::Vector4& viewRange, int& index) const;
    /// The item whose middle is nearest to the view's middle.
    [[nodiscard]] bool TryGetMidIndexFromViewRange(const engine::Vector4& viewRange, int& index) const;

    // --- Where the content has to stand to bring an item to the view's upper left corner; 0, 0 for none ---
    engine::Vector2 GetTargetOffsetAtIndex(int index) const { return OffsetOf(index, 0); }
    engine::Vector2 GetTargetOffsetAtIndexWithPadding(int index) const;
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
    /// The padding on the side that insets count from.
    float StartPadding(int axis) const;
    float PaddingSum(int axis) const { return axis == 0 ? padding_.Horizontal() : padding_.Vertical(); }
    float ViewSize(int axis) const { return axis == 0 ? viewRect_->GetRect().width : viewRect_->GetRect().height; }
    float ContentSize(int axis) const { return axis == 0 ? content_->GetRect().width : content_->GetRect().height; }
    FItemRect& CachedTrans(int index) { return cachedTrans_[static_cast<size_t>(index)]; }
    /// Long lists open fast because of it.
    virtual bool FollowsPattern() const { return false; }
    /// What an item asks for along an axis.
    float AskSize(int index, int axis, float crossSize) const;
    /// Puts a widget that is no virtual item where its index has its place.
    void PlaceChild(int index) const;
    /// At the end of each placing.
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

    std::optional<FItemPattern> pattern_;  ///< in place of the places below
    std::vector<FItemRect> cachedTrans_;
    Widgets childrenWidgets_;
    engine::Vector2 preferredSize_;
    bool validCacheTrans_ = false;
    bool placesGrow_ = false;  ///< along the main axis, no item begins or ends before the one in front of it

    /// Items in the order in which the view meets them: backwards when the main axis is flipped. `step` counts from 0.
    int IndexAt(int step) const { return FlipMainAxis() ? ChildrenCount() - 1 - step : step; }
    /// The first step from `from` on for which `holds`; the count when there is none. What holds for one holds for all behind it as
    /// long as places grow, which makes the search short.
    template <class F>
    int FirstStep(int from, F&& holds) const;

private:
    float NearEdge(int step) const;  ///< from the content's beginning
    float FarEdge(int step) const;
    /// The last step up to which the distance between `placeOf(step)` and `target` has not grown.
    template <class F>
    bool TryGetNearest(float target, F&& placeOf, int& index) const;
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
