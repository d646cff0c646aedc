// The base of one-line lists in which the item in the middle of the view matters: pickers and carousels.
//
// `itemSnapping`, `autoSelect`, `snapSelect`, `quickSelect` and `scrollWheelSelect` connect scrolling with selection. They have no effect in a list
// that scrolls in pages. All but `itemSnapping` need the group type `Radio`: only one record can be selected.
#pragma once

#include "ui/containers/ListContainer.h"
#include "ui/containers/USLayoutTool.h"

namespace Lumora {

class MiddleList : public ListContainer {
public:
    bool itemSnapping = false;  ///< true: after a scroll, the item nearest to the middle of the view glides there; no effect in a list with pages
    /// True: when the list comes to rest, the item in the middle of the view is selected. Needs the group type `Radio` and a list without pages.
    bool autoSelect = false;
    /// True: an item glides to the middle of the view when it is selected. Needs the group type `Radio` and a list without pages.
    bool snapSelect = false;
    /// True: the item in the middle of the view is selected already while the player drags the list or turns the mouse wheel. Needs the group type
    /// `Radio` and a list without pages.
    bool quickSelect = false;
    /// True: the mouse wheel selects the next or the previous item, instead of scrolling. Needs the group type `Radio` and a list without pages.
    bool scrollWheelSelect = false;

    void GoToIndex(int index, bool isInstant) override;
    void GoToPos(Vector2 position, bool isInstant) override;
    void StopScroll() override;
    /// Selects the item in the middle of the view without waiting until the list has come to rest. Call it before closing a panel whose list may
    /// still move. No-op if `autoSelect` is off or has no effect, and while the list glides to an item by itself.
    void ChooseNow();

    void ListFields(engine::FieldList& list);

protected:
    explicit MiddleList(UBaseScrollTool& scroll) : ListContainer(layoutTool_, scroll) {}

    /// Finds the item nearest to the middle of the view; false if there is none. `index`: gets the item's position in the list, from 0. In an endless
    /// list (`ULoopList`), this can be any whole number, also a negative one.
    [[nodiscard]] virtual bool TryGetMiddle(int& index) const = 0;
    /// Returns the index of the record that the mouse wheel selects next; -1 if there is none. `index`: the selected record; `step`: 1 or -1.
    virtual int NextTo(int index, int step) const = 0;
    Vector2 TargetOf(int index) const override;

    void OnSelectionChanged() override;
    void AfterPress() override { SnapToSelected(false); }  // even if a listener has just scrolled elsewhere
    int TopPosition() const override;
    float PreferredSize(int axis) const override { return ItemContainer::PreferredSize(axis, layoutTool_.PreferredBaseSize()); }
    void ShowReached(int layoutIndex, bool isInstant) override { GoToPos(TargetOf(layoutIndex), isInstant); }
    void AfterFullRefresh() override;
    void OnContainerInit() override;
    void OnDisableInRuntime() override;
    void OnDragged() override;
    void OnWheel(FPointerEventData& eventData) override;
    /// Decides whether a step of the mouse wheel selects an item (true) or scrolls (false). Called only while `scrollWheelSelect` is in effect.
    virtual bool TryWheelSelect() { return true; }

    USLayoutTool layoutTool_;

private:
    bool Chooses(bool mode) const { return mode && IsRadio() && !IsPaginated(); }
    bool IsRadio() const;
    void OnScrollEnd();
    void SelectMiddle();
    void SnapToSelected(bool isInstant);
    /// Scrolls the item at a layout index to the middle of the view, in the next frame, when the layout is up to date. No-op if the list is disabled.
    void BringToMiddle(int index, bool isInstant);
    engine::Routine GoThere(int index, bool isInstant);

    engine::RoutineHandle way_;  ///< the routine with which `BringToMiddle` waits for the next frame
};

}  // namespace Lumora
