// Lays items out in one row or one column, which may repeat without end.
//
// In a loop, the line of items repeats in both directions; each repetition is a turn. A loop index may be any whole number: with 4 items, -1 is the
// last item of the turn before, 4 the first of the next one. The functions with loop indices need at least one item, and a turn that is at least one
// unit long: `HasLoop`.
//
// Pickers, carousels and page indicators place their items with it.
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
    /// True if there are items to repeat; the functions that take a loop index need that.
    bool HasLoop() const { return IsValid() && ChildrenCount() > 0 && Period() >= 1; }
    /// The length of all items together, after which they repeat.
    float Period() const { return MainAxis() == 0 ? preferredSize_.x : preferredSize_.y; }
    /// Converts a loop index (with 4 items, 4 is the first item again, and -1 the last) into the item's index from 0 on. -1 without items.
    int ItemAt(int loopIndex) const;
    FItemRect GetLoopCachedTrans(int loopIndex) const;
    /// Returns where the middle of an item lies, as a distance from the content's left or upper edge.
    float GetLoopOffsetPos(int loopIndex) const;
    void SetLoopVirtualItem(int loopIndex, UWidget& item) const;
    void SetLoopItemWithOffset(int loopIndex, UWidget& item, const engine::Vector3& offset) const;
    [[nodiscard]] bool TryGetLoopIndexFromViewRange(const engine::Vector4& viewRange, int& first, int& last) const;
    /// Gives the item whose middle is nearest to the middle of the view; false if there are no items.
    [[nodiscard]] bool TryGetLoopMidIndexFromViewRange(const engine::Vector4& viewRange, int& index) const;
    /// Returns the content position that brings the middle of an item to the view's left or upper edge.
    engine::Vector2 GetTargetLoopCenterOffsetAtIndex(int loopIndex) const;

    FIELDS_AND(UBaseLayoutTool, useCenterOffset)

private:
    /// A part of the endlessly repeated items. `turn`: the number of the repetition in which it begins; `begin` and `end` are distances from the
    /// beginning of that repetition.
    struct Stretch {
        int turn;
        float begin, end;
    };
    [[nodiscard]] bool StretchOf(const engine::Vector4& viewRange, Stretch& stretch) const;
    int TurnOf(int loopIndex) const;
    float BeginOf(int step) const;  ///< where item number `step` begins, counted on from one repetition of the items to the next
    float EndOf(int step) const;  ///< where item number `step` ends, counted on from one repetition of the items to the next
    template <class F>
    int FirstLoopStep(int from, F&& holds) const;
    int LoopIndexAt(int step, int turn) const;

    engine::Vector2 boundingSize_;  ///< x: the length of all items along the main axis; y: the largest item size across it
    float frontOffset_ = 0, backOffset_ = 0;  ///< the room that `useCenterOffset` adds before the first item and behind the last one
    engine::Vector2 preferredBaseSize_;
};

}  // namespace Lumora
