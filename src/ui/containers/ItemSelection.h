// The selection of a list: which records are selected. It is stored in the records (`IListItem::selected`); the buttons only show it.
//
// A list in which only one record can be selected (`Radio`) may be coupled with an `FController` of the component around it. Selecting the record
// with index 2 then switches the controller to its state 2, and the other way round.
#pragma once

#include <string>

#include "engine/base/Callback.h"
#include "ui/containers/Items.h"
#include "ui/core/Defines.h"

namespace Lumora {

class FController;
class ListContainer;
class UButton;

enum class EGroupType {
    None,  ///< nothing can be selected
    Radio,  ///< at most one record can be selected
    Check,  ///< any number of records can be selected, or at most `checkMax`
};
ENUM_NAMES(EGroupType, None, Radio, Check)

class ItemSelection {
public:
    explicit ItemSelection(ListContainer& list);

    EGroupType groupType = EGroupType::None;
    bool cancelSupport = false;  ///< true: a press on the selected record of a `Radio` list deselects it
    /// How many records the player can select in a `Check` list; 0: any number. While that many are selected, the other buttons can't be pressed.
    int checkMax = 0;
    bool IsLocked() const { return checkLock_; }  ///< true if as many records are selected as `checkMax` allows; after `SelectAll` also with fewer

    /// Selects the record at `index`; an index without a record deselects all. `sendCallback`: raises `onSelectedChanged` of the list.
    void SelectItem(int index, bool sendCallback);
    void SelectAll(bool sendCallback);
    void DeselectAll(bool sendCallback);

    const std::string& TabControllerName() const { return tabControllerName_; }
    void SetTabControllerName(const std::string& name);
    /// Returns the `FController` that is coupled with the selection: selecting another record changes its state, and the other way round. Null if
    /// there is none, if the list isn't a `Radio` list, or if the list hasn't started yet.
    FController* TabController() const;
    /// Selects the record with the same index as the current state of `TabController`, without raising `onSelectedChanged`.
    void FollowTabController();

    // --- Called by the list ---
    /// Prepares a button to show whether its record is selected, and to select the record when the player presses the button.
    void SetUp(UButton& button, int index, const IListItem& record);
    void UpdateLock();  ///< updates `IsLocked`: if `checkMax` records are selected, the player can't select more
    /// Called after a record was added, removed or changed: updates which buttons can be pressed. While `checkMax` records are selected, the buttons
    /// of all others can't.
    void FollowLock();

    FIELDS(groupType, cancelSupport, checkMax, tabControllerName_)

private:
    void OnButtonSelect(UButton& button, bool isSelected);
    void SelectOnly(const IListItem& record, int index);
    void TurnTabTo(int page);
    void Mirror(UButton& button, const IListItem& record) const;
    void MirrorAll() const;
    void Tell(bool sendCallback);

    ListContainer& list_;
    bool checkLock_ = false;
    std::string tabControllerName_ = Defines::EMPTY;
    const engine::Callback<UButton*, bool> selectChange_;
};

}  // namespace Lumora
