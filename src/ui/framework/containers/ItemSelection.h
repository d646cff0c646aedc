// The selection of a list: which records are selected. It is stored in the records (`IListItem::selected`); the buttons only show it.
//
// A radio list may be coupled with a controller of the component around it: the controller's page is the index of the selected record, and a change
// of either changes the other.
#pragma once

#include <string>

#include "engine/base/Callback.h"
#include "ui/framework/containers/Items.h"
#include "ui/framework/core/Defines.h"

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
    bool cancelSupport = false;  ///< true: a press on the selected record of a radio list deselects it
    int checkMax = 0;  ///< how many records can be selected at most; while so many are, the others can't be pressed. 0: no limit
    bool IsLocked() const { return checkLock_; }  ///< true if as many records are selected as `checkMax` allows

    /// Selects the record at `index`; an index without a record deselects all. `sendCallback`: raises `onSelectedChanged` of the list.
    void SelectItem(int index, bool sendCallback);
    void SelectAll(bool sendCallback);
    void DeselectAll(bool sendCallback);

    const std::string& TabControllerName() const { return tabControllerName_; }
    void SetTabControllerName(const std::string& name);
    /// The controller that is coupled with the selection; null if there is none, or if the list isn't a radio list.
    FController* TabController() const;
    void FollowTabController();  ///< selects the record whose index is the current page of the coupled controller

    // --- Called by the list ---
    /// Prepares a button to show whether its record is selected, and to select the record when it is pressed.
    void SetUp(UButton& button, int index, const IListItem& record);
    void UpdateLock();  ///< counts the selected records, to find out whether `checkMax` is reached
    /// Called after a record was added, removed or changed: counts the selected records again, and locks or unlocks the buttons of the others.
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
