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
    Radio,  ///< at most one record
    Check,  ///< any number of records, or at most `checkMax`
};
ENUM_NAMES(EGroupType, None, Radio, Check)

class ItemSelection {
public:
    explicit ItemSelection(ListContainer& list);

    EGroupType groupType = EGroupType::None;
    bool cancelSupport = false;  ///< a press on the selected record of a radio list deselects it
    int checkMax = 0;            ///< how many records can be selected; once they are, the others can't be pressed. 0: no limit
    bool IsLocked() const { return checkLock_; }  ///< `checkMax` is reached

    /// Selects a record; an index without a record deselects all. `sendCallback`: raises the list's `onSelectedChanged`.
    void SelectItem(int index, bool sendCallback);
    void SelectAll(bool sendCallback);
    void DeselectAll(bool sendCallback);

    const std::string& TabControllerName() const { return tabControllerName_; }
    void SetTabControllerName(const std::string& name);
    FController* TabController() const;  ///< null if there is none, or if this is no radio list
    void FollowTabController();  ///< selects the record of the controller's page

    // --- Called by the list ---
    /// Prepares a button that begins to show a record.
    void SetUp(UButton& button, int index, const IListItem& record);
    void UpdateLock();  ///< counts the selected records
    void FollowLock();  ///< after a record was added, removed or changed: also updates the buttons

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
