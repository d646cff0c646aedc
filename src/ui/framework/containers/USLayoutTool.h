// Lays items out in one row or one column, which may repeat without end.
//
// In a loop, the line of items repeats in both directions; the code calls each repetition a turn. A loop index counts on through the turns and may be
// any integer: with 4 items, 4 is the first item again, and -1 the last one. The functions that take a loop index work only if `HasLoop`.
//
// `UCentralList`, `ULoopList` and `UPagination` place their items with this tool.
#pragma once

#include "ui/framework/containers/UBaseLayoutTool.h"

namespace Lumora {

class USLayoutTool final : public UBaseLayoutTool {
public:
    bool useCenterOffset = false;  ///< true: leaves room at both ends, so that even the first and the last item can stand in the middle of the view
    bool disableMainOffset = false;  ///< true: the line of items begins at the content's edge, whatever its alignment

    void PrepareLayout() override;
    void CalculateLayout() override;
    void SetLayout() override;

    /// The size that the content needs, without the room that `useCenterOffset` adds at both ends.
    engine::Vector2 PreferredBaseSize() const { return preferredBaseSize_; }

    // --- Loops ---
    /// True if there are items, and they are at least one unit long together. The functions that take a loop index work only then.
    bool HasLoop() const { return IsValid() && ChildrenCount() > 0 && Period() >= 1; }
    /// The distance after which the items repeat: the length of all of them together, with spacing and padding.
    float Period() const { return MainAxis() == 0 ? preferredSize_.x : preferredSize_.y; }
    /// Converts a loop index (with 4 items, 4 is the first item again, and -1 the last) into the item's index from 0 on. -1 without items.
    int ItemAt(int loopIndex) const;
    FItemRect GetLoopCachedTrans(int loopIndex) const;
    /// Returns where the middle of an item lies, as a distance from the content's left or upper edge.
    float GetLoopOffsetPos(int loopIndex) const;
    void SetLoopVirtualItem(int loopIndex, UWidget& item) const;
    void SetLoopItemWithOffset(int loopIndex, UWidget& item, const engine::Vector3& offset) const;
    [[nodiscard]] bool TryGetLoopIndexFromViewRange(const engine::Vector4& viewRange, int& first, int& last) const;
    /// Gives the loop index of the item whose middle is nearest to the middle of `viewRange`; false if there are no items.
    [[nodiscard]] bool TryGetLoopMidIndexFromViewRange(const engine::Vector4& viewRange, int& index) const;
    /// Returns the content position that brings the middle of an item to the view's left or upper edge.
    engine::Vector2 GetTargetLoopCenterOffsetAtIndex(int loopIndex) const;

    FIELDS_AND(UBaseLayoutTool, useCenterOffset)

private:
    /// A part of the endless line of items. `turn`: the number of the repetition in which the part begins; `begin` and `end` are distances from the
    /// beginning of that repetition.
    struct Stretch {
        int turn;
        float begin, end;
    };
    [[nodiscard]] bool StretchOf(const engine::Vector4& viewRange, Stretch& stretch) const;
    int TurnOf(int loopIndex) const;
    float BeginOf(int step) const;  ///< where an item begins; `step` counts on through the repetitions: with 4 items, 4 is the first one again
    float EndOf(int step) const;  ///< where an item ends; `step` counts on through the repetitions: with 4 items, 4 is the first one again
    template <class F>
    int FirstLoopStep(int from, F&& holds) const;
    int LoopIndexAt(int step, int turn) const;

    engine::Vector2 boundingSize_;  ///< x: the length of all items along the main axis, with spacing; y: the largest item size across it
    float frontOffset_ = 0, backOffset_ = 0;  ///< the room that `useCenterOffset` adds before the first item and behind the last one
    engine::Vector2 preferredBaseSize_;
};

}  // namespace Lumora
