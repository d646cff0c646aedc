// Lays out items in one row or one column. `UCentralList`, `ULoopList` and `UPagination` use this tool.
//
// `ULoopList` is an endless list: the same items repeat in both directions. A loop index is a position in the endless list. With 4 items, the
// positions 0 to 3 are the items themselves, 4 is the first item again, and -1 is the last one.
#pragma once

#include "ui/containers/UBaseLayoutTool.h"

namespace Lumora {

class USLayoutTool final : public UBaseLayoutTool {
public:
    bool useCenterOffset = false;  ///< true: leaves room at both ends, so that even the first and the last item can stand in the middle of the view
    bool disableMainOffset = false;  ///< true: the first item stands at the beginning of the content, even if the alignment says otherwise

    void PrepareLayout() override;
    void CalculateLayout() override;
    void SetLayout() override;

    /// The size that the content needs, without the room that `useCenterOffset` adds at both ends.
    engine::Vector2 PreferredBaseSize() const { return preferredBaseSize_; }

    // --- Endless lists ---
    /// True if the list can repeat: there are items, and the total length is at least one unit. The functions for endless lists work only then.
    bool HasLoop() const { return IsValid() && ChildrenCount() > 0 && Period() >= 1; }
    /// The distance after which the items repeat: the length of all items together, with spacing and padding.
    float Period() const { return MainAxis() == 0 ? preferredSize_.x : preferredSize_.y; }
    /// Returns the index of the item at a position in the endless list: with 4 items, position 4 is item 0 again. Without items, returns -1.
    int ItemAt(int loopIndex) const;
    FItemRect GetLoopCachedTrans(int loopIndex) const;
    /// Returns where the middle of an item lies, as a distance from the content's left edge, or in a column from the upper edge.
    float GetLoopOffsetPos(int loopIndex) const;
    void SetLoopVirtualItem(int loopIndex, UWidget& item) const;
    void SetLoopItemWithOffset(int loopIndex, UWidget& item, const engine::Vector3& offset) const;
    [[nodiscard]] bool TryGetLoopIndexFromViewRange(const engine::Vector4& viewRange, int& first, int& last) const;
    /// Finds the item whose middle is nearest to the middle of `viewRange`. `index`: gets the position of that item in the endless list. False if
    /// there are no items.
    [[nodiscard]] bool TryGetLoopMidIndexFromViewRange(const engine::Vector4& viewRange, int& index) const;
    /// Returns the content position that brings the middle of an item to the view's left or upper edge.
    engine::Vector2 GetTargetLoopCenterOffsetAtIndex(int loopIndex) const;

    FIELDS_AND(UBaseLayoutTool, useCenterOffset)

private:
    /// A part of the endless list, such as the part in view. The list repeats its items: `turn` is the number of the repetition in which the part
    /// begins, and can be negative. `begin` and `end` are distances from the start of that repetition.
    struct Stretch {
        int turn;
        float begin, end;
    };
    [[nodiscard]] bool StretchOf(const engine::Vector4& viewRange, Stretch& stretch) const;
    int TurnOf(int loopIndex) const;
    /// Returns the left edge of an item, or in a column the upper edge. `step`: the item's number, counted from 0 at the left or the top. The items
    /// repeat: with 4 items, step 4 is the next copy of the first item, one `Period` further.
    float BeginOf(int step) const;
    /// Returns the right edge of an item, or in a column the lower edge. `step`: the item's number, counted from 0 at the left or the top. The items
    /// repeat: with 4 items, step 4 is the next copy of the first item, one `Period` further.
    float EndOf(int step) const;
    template <class F>
    int FirstLoopStep(int from, F&& holds) const;
    int LoopIndexAt(int step, int turn) const;

    engine::Vector2 boundingSize_;  ///< x: the length of all items along the main axis, with spacing; y: the largest item size across it
    float frontOffset_ = 0, backOffset_ = 0;  ///< the room that `useCenterOffset` adds before the first item and behind the last one
    engine::Vector2 preferredBaseSize_;
};

}  // namespace Lumora
