// The base of lists, in which a player can select records: `UList`, `UCentralList` and `ULoopList`.
//
// See ButtonContainer.h for the records and their buttons.
#pragma once

#include "ui/containers/ButtonContainer.h"
#include "ui/containers/ItemSelection.h"

namespace Lumora {

class ListContainer : public ButtonContainer<IListItem, FListItem> {
public:
    void RefreshElement(int index) override;

    // --- Selection. Its settings, such as how many records can be selected, are in `Selection()` ---
    FAction<ListContainer*> onSelectedChanged;
    ItemSelection& Selection() { return selection_; }
    const ItemSelection& Selection() const { return selection_; }
    void SelectItem(int index, bool sendCallback) { selection_.SelectItem(index, sendCallback); }
    void SelectAll(bool sendCallback) { selection_.SelectAll(sendCallback); }
    void DeselectAll(bool sendCallback) { selection_.DeselectAll(sendCallback); }
    Records GetAllSelectedData() const;
    std::vector<int> GetAllSelectedIndex() const;
    virtual void OnSelectionChanged();  ///< called when the selection has changed, before `onSelectedChanged` is raised
    virtual void AfterPress() {}  ///< called when the player has changed the selection, after `onSelectedChanged` was raised

    void ListFields(engine::FieldList& list);

protected:
    using ButtonContainer::ButtonContainer;

    void SetUpButton(UButton& button, int index, IListItem& record) override { selection_.SetUp(button, index, record); }
    int SelectedPosition() const override;
    void BeforeRefresh() override { selection_.UpdateLock(); }
    void AfterRefresh() override { selection_.FollowTabController(); }
    void StartInRuntime() override;
    void ClearEvent() override;
    void OnControllerPageChanged(FController& controller, bool isInstant) override;

private:
    ItemSelection selection_{*this};
};

}  // namespace Lumora
