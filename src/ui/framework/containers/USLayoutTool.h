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
    bool useCenterOffset = false;    ///< room at both ends, so that the first and the last item can stand in the view's middle
    bool disableMainOffset = false;  ///< the line begins at the edge, whatever its alignment

    void PrepareLayout() override;
    void CalculateLayout() override;
    void SetLayout() override;

    engine::Vector2 PreferredBaseSize() const { return preferredBaseSize_; }  ///< without the room at both ends

    // --- Loops ---
    bool HasLoop() const { return IsValid() && ChildrenCount() > 0 && Period() >= 1; }
    float Period() const { return MainAxis() == 0 ? preferredSize_.x : preferredSize_.y; }  ///< the length of a turn
    int ItemAt(int loopIndex) const;  ///< the index of the item that stands there; -1 without items
    FItemRect GetLoopCachedTrans(int loopIndex) const;
    /// The middle of an item, from the content's left or upper edge.
    float GetLoopOffsetPos(int loopIndex) const;
    void SetLoopVirtualItem(int loopIndex, UWidget& item) const;
    void SetLoopItemWithOffset(int loopIndex, UWidget& item, const engine::Vector3& offset) const;
    [[nodiscard]] bool TryGetLoopIndexFromViewRange(const engine::Vector4& viewRange, int& first, int& last) const;
    /// The item whose middle is nearest to the view's middle.
    [[nodiscard]] bool TryGetLoopMidIndexFromViewRange(const engine::Vector4& viewRange, int& index) const;
    /// Where the content has to stand to bring the middle of an item to the view's left or upper edge.
    engine::Vector2 GetTargetLoopCenterOffsetAtIndex(int loopIndex) const;

    FIELDS_AND(UBaseLayoutTool, useCenterOffset)

private:
    /// A part of the content. `begin` and `end` count from the beginning of the turn in which the part begins.
    struct Stretch {
        int turn;
        float begin, end;
    };
    [[nodiscard]] bool StretchOf(const engine::Vector4& viewRange, Stretch& stretch) const;
    int TurnOf(int loopIndex) const;
    // The edges of the item at a step, as `IndexAt` counts them; here the steps go on from turn to turn.
    float BeginOf(int step) const;
    float EndOf(int step) const;
    template <class F>
    int FirstLoopStep(int from, F&& holds) const;
    int LoopIndexAt(int step, int turn) const;

    engine::Vector2 boundingSize_;  ///< x: the length of all items along the main axis, y: the largest size across it
    float frontOffset_ = 0, backOffset_ = 0;  ///< the room at both ends that `useCenterOffset` adds
    engine::Vector2 preferredBaseSize_;
};

}  // namespace Lumora
