#include "ui/containers/ListContainer.h"

#include <algorithm>

namespace Lumora {

void ListContainer::ListFields(engine::FieldList& list) {
    ButtonContainer::ListFields(list);
    selection_.ListFields(list);
    list.Add("forceVirtual_", forceVirtual_);
}

void ListContainer::StartInRuntime() {
    ButtonContainer::StartInRuntime();
    selection_.FollowTabController();
}

void ListContainer::RefreshElement(int index) {
    selection_.FollowLock();
    ButtonContainer::RefreshElement(index);
}

void ListContainer::ClearEvent() {
    ButtonContainer::ClearEvent();
    onSelectedChanged.ClearListener();
}

void ListContainer::OnControllerPageChanged(FController& controller, bool isInstant) {
    ButtonContainer::OnControllerPageChanged(controller, isInstant);
    if (controller.controllerName == selection_.TabControllerName()) selection_.FollowTabController();
}

ListContainer::Records ListContainer::GetAllSelectedData() const {
    Records selected;
    std::copy_if(itemData.begin(), itemData.end(), std::back_inserter(selected), [](const auto& record) { return record->selected; });
    return selected;
}

std::vector<int> ListContainer::GetAllSelectedIndex() const {
    std::vector<int> selected;
    for (int i = 0; i < ItemCount(); ++i)
        if (GetData(i)->selected) selected.push_back(i);
    return selected;
}

int ListContainer::SelectedPosition() const {
    const UButton* button = GetChildAt(SelectedIndex());
    return button ? PositionOf(*button) : -1;
}

void ListContainer::OnSelectionChanged() {
    if (IsVirtual() && itemSortingOrder == EItemSortingOrder::Selected) RefreshSortingOrder();
}

}  // namespace Lumora
