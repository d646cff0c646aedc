#include "ui/controls/UOptionContent.h"

#include <algorithm>

#include "ui/drawables/UBaseText.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

void UOptionContent::ListFields(engine::FieldList& list) {
    UContent::ListFields(list);
    list.Add("tabControllerName_, enabledLocalization, useDefaultData_, defaultData_, selectedIndex_", tabControllerName_, enabledLocalization,
             useDefaultData_, defaultData_, selectedIndex_);
}

// --- Life ---

void UOptionContent::OnInit() {
    UContent::OnInit();
    if (useDefaultData_) TakeDefaultData();
}
void UOptionContent::OnEnableInRuntime() {
    UContent::OnEnableInRuntime();
    UpdateVisuals();
}
void UOptionContent::StartInRuntime() {
    UContent::StartInRuntime();
    FollowTabController();
    UpdateVisuals();
}

void UOptionContent::TakeDefaultData() {
    showsDefaultData_ = true;
    Options copies;
    for (const FListItem& item : defaultData_) copies.push_back(std::make_shared<FListItem>(item));
    SetOptions(std::move(copies));
}

// --- Selection ---

void UOptionContent::SetOptions(Options newOptions) {
    options = std::move(newOptions);
    RefreshOptions();
}
void UOptionContent::RefreshOptions() {
    MarkSelected();
    UpdateVisuals();
}

IListItem* UOptionContent::SelectedItem() const {
    bool exists = selectedIndex_ >= 0 && selectedIndex_ < static_cast<int>(options.size());
    return exists ? options[static_cast<size_t>(selectedIndex_)].get() : nullptr;
}

int UOptionContent::Clamped(int index) const { return std::min(std::max(index, -1), static_cast<int>(options.size()) - 1); }

void UOptionContent::Set(int index, bool sendCallback) {
    if (Clamped(index) != selectedIndex_) SelectOption(index, sendCallback);
}

void UOptionContent::SelectOption(int index, bool sendCallback) {
    selectedIndex_ = Clamped(index);
    MarkSelected();
    UpdateVisuals();
    if (sendCallback) OnSelectedChanged();
    if (FController* tab = TabController()) tab->TryChangePage(selectedIndex_, disableAllTweenEffect, true);
}

void UOptionContent::MarkSelected() {
    const IListItem* selected = SelectedItem();
    for (const auto& option : options) option->selected = option.get() == selected;
}

// --- The coupled controller ---

FController* UOptionContent::TabController() const { return FController::Around(*this, tabControllerName_); }
void UOptionContent::SetTabControllerName(const std::string& name) {
    if (std::exchange(tabControllerName_, name) != name && HasStarted()) FollowTabController();
}
void UOptionContent::FollowTabController() {
    if (const FController* tab = TabController()) Set(tab->CurrentPage().pageIndex, true);
}
void UOptionContent::OnControllerPageChanged(FController& controller, bool isInstant) {
    UContent::OnControllerPageChanged(controller, isInstant);
    if (controller.controllerName == tabControllerName_) FollowTabController();
}

// --- Looks ---

void UOptionContent::UpdateVisuals() {
    if (!HasStarted()) return;
    IListItem* item = SelectedItem();
    EVisibility visibility = item ? EVisibility::SelfHitTestInvisible : EVisibility::Collapsed;
    if (Title()) Title()->SetVisibility(visibility);
    if (Icon()) Icon()->SetVisibility(visibility);
    if (!item) return;
    if (Title() && !item->label.empty()) enabledLocalization ? Title()->SetTextId(item->label) : Title()->SetText(item->label);
    const auto* record = showsDefaultData_ ? dynamic_cast<const FListItem*>(item) : nullptr;
    if (auto* icon = dynamic_cast<UImage*>(Icon()); icon && record && record->icon) icon->SetSprite(record->icon.Get());
    OnRenderOption(selectedIndex_, *item);
}

}  // namespace Lumora
