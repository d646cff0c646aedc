#include "ui/containers/ItemSelection.h"

#include <algorithm>

#include "ui/containers/ListContainer.h"
#include "ui/controls/UButton.h"

namespace Lumora {

ItemSelection::ItemSelection(ListContainer& list)
    : list_(list), selectChange_(&list, [this](UButton* button, bool isSelected) { OnButtonSelect(*button, isSelected); }) {}

void ItemSelection::UpdateLock() {
    checkLock_ = false;
    if (groupType != EGroupType::Check || checkMax <= 0) return;
    int selected = 0;
    for (const auto& record : list_.itemData) {
        if (record->selected) ++selected;
        if (selected == checkMax) checkLock_ = true;
        if (checkLock_) return;
    }
}

void ItemSelection::FollowLock() {
    if (!list_.IsActiveAndEnabled()) return;  // the refresh after enabling does it
    const bool wasLocked = checkLock_;
    UpdateLock();
    if (checkLock_ != wasLocked) MirrorAll();
}

// --- Buttons ---

void ItemSelection::SetUp(UButton& button, int index, const IListItem& record) {
    const bool isRadio = groupType == EGroupType::Radio;
    if (groupType == EGroupType::None) button.buttonType = EButtonType::Default;
    else button.buttonType = isRadio && !cancelSupport ? EButtonType::Radio : EButtonType::Check;
    Mirror(button, record);
    if (groupType == EGroupType::None) return;
    if (isRadio && record.selected) TurnTabTo(index);
    button.onSelectChanged.SetListener(selectChange_);
}

void ItemSelection::Mirror(UButton& button, const IListItem& record) const {
    if (groupType != EGroupType::None) button.SetSelected(record.selected);
    button.SetInteractable(!record.disabled && (!checkLock_ || record.selected));
}

void ItemSelection::MirrorAll() const {
    list_.ForEachButton([this](UButton& button, int index) { Mirror(button, *list_.itemData[static_cast<size_t>(index)]); });
}

void ItemSelection::OnButtonSelect(UButton& button, bool isSelected) {
    const int index = list_.GetChildIndex(button);
    IListItem* record = groupType == EGroupType::None ? nullptr : list_.GetData(index);
    if (!record) return;
    record->selected = isSelected;
    if (groupType == EGroupType::Radio) {
        if (isSelected) SelectOnly(*record, index);
        else if (const FController* tab = TabController()) TurnTabTo(tab->PageCount() - 1);
    }
    UpdateLock();
    MirrorAll();
    Tell(true);
    list_.AfterPress();
}

// --- By code ---

void ItemSelection::SelectItem(int index, bool sendCallback) {
    if (groupType == EGroupType::None) return;
    IListItem* record = list_.GetData(index);
    if (!record) return DeselectAll(sendCallback);
    record->selected = true;
    if (groupType == EGroupType::Radio) SelectOnly(*record, index);
    UpdateLock();
    MirrorAll();
    Tell(sendCallback);
}

void ItemSelection::SelectOnly(const IListItem& record, int index) {
    for (const auto& other : list_.itemData) other->selected = other.get() == &record;
    TurnTabTo(index);
}

void ItemSelection::SelectAll(bool sendCallback) {
    if (groupType != EGroupType::Check) return;
    auto selected = std::count_if(list_.itemData.begin(), list_.itemData.end(), [](const auto& record) { return record->selected; });
    for (const auto& record : list_.itemData) {
        if (record->selected || (checkMax > 0 && selected >= checkMax)) continue;
        record->selected = true;
        ++selected;
    }
    checkLock_ = checkMax > 0;
    MirrorAll();
    Tell(sendCallback);
}

void ItemSelection::DeselectAll(bool sendCallback) {
    if (groupType == EGroupType::None) return;
    for (const auto& record : list_.itemData) record->selected = false;
    checkLock_ = false;
    MirrorAll();
    Tell(sendCallback);
}

void ItemSelection::Tell(bool sendCallback) {
    list_.OnSelectionChanged();
    if (sendCallback) list_.onSelectedChanged.Invoke(&list_);
}

// --- The coupled controller ---

FController* ItemSelection::TabController() const {
    const bool isBound = groupType == EGroupType::Radio && list_.HasStarted();
    return isBound ? FController::Around(list_, tabControllerName_) : nullptr;
}

void ItemSelection::SetTabControllerName(const std::string& name) {
    if (std::exchange(tabControllerName_, name) != name) FollowTabController();
}

void ItemSelection::TurnTabTo(int page) {
    FController* tab = TabController();
    if (tab && tab->CurrentPage().pageIndex != page) tab->TryChangePage(page, list_.disableAllTweenEffect, true);
}

void ItemSelection::FollowTabController() {
    const FController* tab = TabController();
    if (!tab || list_.itemData.empty()) return;
    for (size_t i = 0; i < list_.itemData.size(); ++i) list_.itemData[i]->selected = static_cast<int>(i) == tab->CurrentPage().pageIndex;
    MirrorAll();
}

}  // namespace Lumora
