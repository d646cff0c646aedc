// The base of lists in one line whose middle matters: pickers and carousels.
//
// The item nearest to the middle of the view can come to rest right there, and be chosen: at the end of each scroll, or already while the
// finger drags. The other way round, an item that was chosen can come to the middle. All but the first is for radio lists.
#pragma once

#include "ui/framework/containers/ListContainer.h"
#include "ui/framework/containers/USLayoutTool.h"

namespace Lumora {

class MiddleList : public ListContainer {
public:
    bool itemSnapping = false;       ///< comes to rest with an item in the middle
    bool autoSelect = false;         ///< chooses what it comes to rest at
    bool snapSelect = false;         ///< brings what is chosen to the middle
    bool quickSelect = false;        ///< chooses while it is dragged
    bool scrollWheelSelect = false;  ///< the wheel chooses the next one

    int RowCount() const override { return 1; }
    void SetRowCount(int) override {}
    int ColCount() const override { return 1; }
    void SetColCount(int) override {}

    void GoToIndex(int index, bool isInstant) override;
    void GoToPos(Vector2 position, bool isInstant) override;
    void StopScroll() override;
    /// Before it is closed: what it rolls past right now counts as chosen, as if it had come to rest there.
    void ChooseNow();

    void ListFields(engine::FieldList& list);

protected:
    explicit MiddleList(UBaseScrollTool& scroll) : ListContainer(layoutTool_, scroll) {}

    /// The layout's index of the item nearest to the middle of the view.
    [[nodiscard]] virtual bool TryGetMiddle(int& index) const = 0;
    /// The neighbour that the wheel chooses; -1: none.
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
    /// While it chooses with the wheel: this step does, and doesn't scroll.
    virtual bool WheelChooses() { return true; }

    USLayoutTool layoutTool_;

private:
    bool Chooses(bool mode) const { return mode && IsRadio() && !IsPaginated(); }
    bool IsRadio() const;
    void OnScrollEnd();
    void SelectMiddle();
    void SnapToSelected(bool isInstant);
    /// In the next frame: then the layout is in place.
    void BringToMiddle(int index, bool isInstant);
    engine::Routine GoThere(int index, bool isInstant);

    engine::RoutineHandle way_;
};

}  // namespace Lumora
