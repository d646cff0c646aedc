// A one-line list without an end: after its last record the first one follows again, and so on in both directions.
//
// A layout index is a position in the endless list (`loopIndex`), and may be any whole number: with 4 records, 4 is the first record again, and -1
// the last. If the view is longer than all records together, it shows some of them several times. See MiddleList.h for how scrolling and selection
// are connected.
#pragma once

#include <vector>

#include "ui/containers/MiddleList.h"
#include "ui/containers/ULScrollTool.h"

namespace Lumora {

class ULoopList final : public MiddleList {
public:
    ULoopList() : MiddleList(scrollTool_) {}

    /// Seconds; used with `scrollWheelSelect`. A step of the mouse wheel selects the next or previous record only if the last step was longer ago
    /// than this. Faster steps scroll the list.
    float scrollWheelThreshold = 0.2f;

    /// Converts a position in the endless list (with 4 records, 4 is the first record again, and -1 the last) into the record's position in
    /// `itemData`.
    int ConvertToBaseIndex(int loopIndex) const;
    /// Converts a record's position in `itemData` into a position in the endless list. The record appears there again and again: returns a position
    /// in view, or if there is none, the nearest to the view.
    int ConvertToLoopIndex(int index) const;
    /// Returns all buttons that show the record at `index`: several if the view is longer than all records together.
    std::vector<UButton*> GetChildrenAt(int index) const;
    /// Scrolls by whole items and brings one to the middle of the view. `deltaIndex`: by how many items; negative: backwards. No-op while the list is
    /// disabled.
    void GoNext(int deltaIndex, bool isInstant);

    /// Returns the place and size of an item in the content. `loopIndex`: the item's position in the endless list. With 4 records, 4 is the first
    /// record again, and -1 the last.
    FItemRect GetCachedTransAtIndex(int loopIndex) const override { return layoutTool_.GetLoopCachedTrans(loopIndex); }
    bool TryGetVisualRange(int& first, int& last) const override { return layoutTool_.TryGetLoopIndexFromViewRange(GetViewRange(), first, last); }
    engine::Vector4 GetViewRange() const override { return scrollTool_.GetLoopContentViewRange(); }

    void ListFields(engine::FieldList& list);

protected:
    bool HasItem(int loopIndex) const override { return BaseItemAt(loopIndex) != nullptr; }
    int DataIndexOf(int loopIndex) const override { return layoutTool_.ItemAt(loopIndex); }
    std::optional<int> LayoutIndexOf(int index) const override;
    bool TryGetWindow(int& first, int& last) const override { return TryGetVisualRange(first, last); }
    void PlaceItem(int loopIndex, UWidget& item) const override { layoutTool_.SetLoopVirtualItem(loopIndex, item); }
    Vector2 TargetOf(int loopIndex) const override { return layoutTool_.GetTargetLoopCenterOffsetAtIndex(loopIndex) + HalfView(); }
    bool TryGetMiddle(int& loopIndex) const override { return layoutTool_.TryGetLoopMidIndexFromViewRange(GetViewRange(), loopIndex); }
    int NextTo(int index, int step) const override { return (index + step + ItemCount()) % ItemCount(); }
    int SelectedPosition() const override { return -1; }
    float PreferredSize(int axis) const override { return axis == 0 ? RectSize().x : RectSize().y; }  // an endless list fits any size
    bool TryWheelSelect() override;
    void RefreshOffset() override;
    void OnContentSized() override;
    void OnInit() override;

private:
    ULScrollTool scrollTool_;
    double lastWheel_ = 0;  ///< when the wheel last moved, in seconds of `Time::UnscaledNow`
    float length_ = 0;  ///< length of the view along the list in the last layout, in units
};

}  // namespace Lumora
