// The base of one-line lists in which the item in the middle of the view matters: pickers and carousels.
//
// The first five settings connect scrolling with selection. All but `itemSnapping` work only in radio lists, and none of them in a list that scrolls
// in pages.
#pragma once

#include "ui/framework/containers/ListContainer.h"
#include "ui/framework/containers/USLayoutTool.h"

namespace Lumora {

class MiddleList : public ListContainer {
public:
    bool itemSnapping = false;       ///< after a scroll the nearest item glides to the middle
    bool autoSelect = false;         ///< selects the item in the middle at the end of each scroll
    bool snapSelect = false;         ///< brings an item to the middle when it is selected
    bool quickSelect = false;        ///< selects the item in the middle already while the player scrolls
    bool scrollWheelSelect = false;  ///< the wheel selects the next or the previous item

    int RowCount() const override { return 1; }
    void SetRowCount(int) override {}
    int ColCount() const override { return 1; }
    void SetColCount(int) override {}

    void GoToIndex(int index, bool isInstant) override;
    void GoToPos(Vector2 position, bool isInstant) override;
    void StopScroll() override;
    /// Selects the item that is in the middle right now, as if the list had come to rest there. For screens that may close while the list still
    /// moves. Works only with `autoSelect`.
    void ChooseNow();

    void ListFields(engine::FieldList& list);

protected:
    explicit MiddleList(UBaseScrollTool& scroll) : ListContainer(layoutTool_, scroll) {}

    /// Gives the layout index of the item nearest to the middle of the view; false if there is none.
    [[nodiscard]] virtual bool TryGetMiddle(int& index) const = 0;
    /// Returns the index that is `step` away from `index`, for the wheel; -1 if there is none.
    virtual int NextTo(int index, int step) const = 0;
    Vector2 TargetOf(int index) const override;

    void OnSelectionChanged() override;
    int TopPosition() const override;
    float PreferredSize(int axis) const override { return ItemContainer::PreferredSize(axis, layoutTool_.PreferredBaseSize()); }
    void ShowReached(int layoutIndex, bool isInstant) override { GoToPos(TargetOf(layoutIndex), isInstant); }
    void AfterFullRefresh() override;
    void OnContainerInit() override;
    void OnDisableInRuntime() override;
    void OnDragged() override;
    void OnWheel(FPointerEventData& eventData) override;
    /// Called at each step of the wheel with `scrollWheelSelect`. True: the step selects an item. False: it scrolls.
    virtual bool TryWheelSelect() { return true; }

    USLayoutTool layoutTool_;

private:
    bool Chooses(bool mode) const { return mode && IsRadio() && !IsPaginated(); }
    bool IsRadio() const;
    void OnScrollEnd();
    void SelectMiddle();
    void SnapToSelected(bool isInstant);
    /// Scrolls an item to the middle in the next frame, when the layout is up to date.
    void BringToMiddle(int index, bool isInstant);
    engine::Routine GoThere(int index, bool isInstant);

    engine::RoutineHandle way_;  ///< the wait of `BringToMiddle`
};

}  // namespace Lumora
