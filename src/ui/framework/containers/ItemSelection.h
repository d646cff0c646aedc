// Which records of a list are selected. The records know it; the buttons that show them only mirror it.
//
// A controller of the component around a radio list may go with it: its page is the index of the selected record, either way.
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
    None,
    Radio,  ///< one at most
    Check,  ///< any number, or up to a limit
};
ENUM_NAMES(EGroupType, None, Radio, Check)

class ItemSelection {
public:
    explicit ItemSelection(ListContainer& list);

    EGroupType groupType = EGroupType::None;
    bool cancelSupport = false;  ///< a press on the selected one of a radio list takes it back
    int checkMax = 0;            ///< so many at most; then the others can't be pressed. 0: no limit
    bool IsLocked() const { return checkLock_; }

    /// An index without a record selects none. `sendCallback`: the list tells of it.
    void SelectItem(int index, bool sendCallback);
    void SelectAll(bool sendCallback);
    void DeselectAll(bool sendCallback);

    const std::string& TabControllerName() const { return tabControllerName_; }
    void SetTabControllerName(const std::string& name);
    FController* TabController() const;  ///< null while there is none
    void FollowTabController();

    // --- By the list ---
    /// A button begins to show a record.
    void SetUp(UButton& button, int index, const IListItem& record);
    void UpdateLock();
    void FollowLock();  ///< when one record has come, gone or changed: the buttons, too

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
