#include "ui/controls/UAutoComplete.h"

#include "ui/containers/UList.h"
#include "ui/widgets/EventListeners.h"

namespace Lumora {

REGISTER_COMPONENT(UAutoComplete)

namespace {

/// Makes a record from "id|what is shown", or from a text that is both. A "|" at the very end belongs to the text.
std::shared_ptr<FListItem> RecordOf(const std::string& candidate) {
    auto record = std::make_shared<FListItem>();
    const size_t bar = candidate.find('|');
    const bool hasLabel = bar != std::string::npos && bar + 1 < candidate.size();
    record->id = hasLabel ? candidate.substr(0, bar) : candidate;
    record->label = hasLabel ? candidate.substr(bar + 1) : candidate;
    return record;
}

}  // namespace

void UAutoComplete::ListFields(engine::FieldList& list) {
    UInputField::ListFields(list);
    list.Add("popupTool", popupSetting);
}

// --- Life ---

void UAutoComplete::OnInit() {
    UInputField::OnInit();
    popupTool_.defaultTemplate = UIConfig::Instance().selectorPopup;
    popupTool_.onRenderPopup.SetListener(this, &UAutoComplete::FillPopup);
}

void UAutoComplete::OnDisableInRuntime() {
    popupTool_.ClosePopup(true);
    UInputField::OnDisableInRuntime();
}

void UAutoComplete::OnWidgetDestroy() {
    popupTool_.ClosePopup(true);
    candidates_.clear();
    UInputField::OnWidgetDestroy();
}

void UAutoComplete::ClearEvent() {
    UInputField::ClearEvent();
    onAutoComplete = nullptr;
}

void UAutoComplete::PreviewInRuntime() {
    onAutoComplete = [](const std::string&) { return Candidates{"0", "1", "2", "3", "4", "5", "6", "7", "8", "9"}; };
}

// --- Text ---

void UAutoComplete::SendOnValueChanged() {
    if (const auto ask = onAutoComplete) candidates_ = ask(Text());
    if (onAutoComplete && !candidates_.empty() && IsActiveAndEnabled()) popupTool_.OpenPopup();
    else popupTool_.ClosePopup(false);
    UInputField::SendOnValueChanged();
}

void UAutoComplete::SendOnSubmit(bool isEnter) {
    if (isEnter && !candidates_.empty()) popupTool_.ClosePopup(false);
    UInputField::SendOnSubmit(isEnter);
}

// --- Its list ---

void UAutoComplete::FillPopup(UComponent* popup) {
    UList* list = candidates_.empty() ? nullptr : UPopupTool::ListOf(*popup, EGroupType::None);
    if (!list) return;
    list->onRenderItem.AddListener(this, &UAutoComplete::OnRenderItem);
    list->onClick.SetListener(this, &UAutoComplete::OnItemClick);
    UList::Records records;
    for (const std::string& candidate : candidates_) records.push_back(RecordOf(candidate));
    list->SetList(std::move(records));
}

void UAutoComplete::OnRenderItem(UButton* button, int, IListItem*) {
    ClickEventListener::Get(button->GetObject()).onCancel = {this, &UAutoComplete::OnItemCancel};
}

void UAutoComplete::OnItemCancel(FBaseEventData&) {
    popupTool_.ClosePopup(false);
    Focus();
}

void UAutoComplete::OnItemClick(UButton*, FPointerEventData&, IListItem* item) {
    SetText(item->id);
    WriteOn();
}

// --- Keys ---

UContent* UAutoComplete::Leave(UContent* neighbour) {
    const UComponent* popup = popupTool_.IsOpen() ? popupTool_.PopupInstance() : nullptr;
    for (const UComponent* around = neighbour; popup && around; around = around->ParentComponent())
        if (around == popup) return neighbour;
    popupTool_.ClosePopup(false);
    return neighbour;
}

}  // namespace Lumora
