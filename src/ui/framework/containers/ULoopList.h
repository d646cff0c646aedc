// A list in one line that never ends: behind its last record the first one follows, in both directions.
//
// Its items have loop indices, any whole numbers: with 4 records, -1 is the last record once more, 4 the first. A view longer than all
// records shows some of them several times; what happens to a record shows on every copy. See MiddleList.h for how it chooses.
#pragma once

#include <vector>

#include "ui/framework/containers/MiddleList.h"
#include "ui/framework/containers/ULScrollTool.h"

namespace Lumora {

class ULoopList final : public MiddleList {
public:
    ULoopList() : MiddleList(scrollTool_) {}

    /// While the wheel chooses: a step after so many seconds of rest does, those that follow it scroll.
    float scrollWheelThreshold = 0.2f;

    int ConvertToBaseIndex(int loopIndex) const;
    int ConvertToLoopIndex(int index) const;  ///< of the copy nearest to the middle of what shows
    std::vector<UButton*> GetChildrenAt(int index) const;
    /// Brings the item to the middle that stands so many items away from the one that is there.
    void GoNext(int deltaIndex, bool isInstant);

    // By loop indices, which may lie before the beginning.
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
    bool WheelChooses() override;
    void RefreshOffset() override;
    void OnContentSized() override;
    void OnInit() override;

private:
    ULScrollTool scrollTool_;
    double lastWheel_ = 0;  ///< real time
    float length_ = 0;      ///< of the view
};

}  // namespace Lumora
