#include "ui/controls/USelector.h"

#include "ui/containers/UList.h"
#include "ui/drawables/UImage.h"
#include "ui/widgets/EventListeners.h"

namespace Lumora {

REGISTER_COMPONENT(USelector)

void USelector::ListFields(engine::FieldList& list) {
    UOptionContent::ListFields(list);
    list.Add("placeHolderPath_, popupTool, hideOnClick, cancelSupport", placeHolderPath_, popupSetting, hideOnClick, cancelSupport);
    redDot_.ListFields(list);
    list.Key("redDot", "copiedRedDot");  // a name for copies only: in templates, `templateKey` chooses the badge
}

// --- Life ---

void USelector::CacheInRuntime() {
    UOptionContent::CacheInRuntime();
    placeHolder_ = FindPart<UWidget>(placeHolderPath_);
}

void USelector::OnInit() {
    UOptionContent::OnInit();
    Clicks().onSubmit = {this, &USelector::OnSubmit};
    Clicks().onCancel = {this, &USelector::OnCancel};
    popupTool_.defaultTemplate = UIConfig::Instance().selectorPopup;
    popupTool_.onRenderPopup.SetListener(this, &USelector::FillPopup);
    popupTool_.onPopup.SetListener(this, &USelector::OnPopup);
}

void USelector::OnEnableInRuntime() {
    UOptionContent::OnEnableInRuntime();
    Expand(Defines::C_EXPAND_CLOSED, true);
}

void USelector::StartInRuntime() {
    UOptionContent::StartInRuntime();
    redDot_.Start(*this);
    Expand(Defines::C_EXPAND_CLOSED, true);
}

void USelector::OnWidgetDestroy() {
    redDot_.Release(*this);
    popupTool_.ClosePopup(true);
    UOptionContent::OnWidgetDestroy();
}

void USelector::ClearEvent() {
    UOptionContent::ClearEvent();
    onOptionClick.ClearListener();
    onSelectedChanged.ClearListener();
    onRenderPopup.ClearListener();
    onRenderSelector.ClearListener();
}

// --- Opening and closing ---

void USelector::OnClick(FPointerEventData& eventData) {
    if (!ReactsTo(eventData)) return;
    IsPopup() ? popupTool_.ClosePopup(false) : popupTool_.OpenPopup();
    UOptionContent::OnClick(eventData);
}

void USelector::OnSubmit(FBaseEventData&) {
    if (!Reacts()) return;
    if (!IsPopup()) popupTool_.OpenPopup();
    InvokeCallback(EInvokeTime::Submit, false);
}

void USelector::OnCancel(FBaseEventData&) {
    if (!Reacts()) return;
    popupTool_.ClosePopup(false);
    InvokeCallback(EInvokeTime::Cancel, false);
}

void USelector::OnNonInteractable() {
    popupTool_.ClosePopup(true);
    UOptionContent::OnNonInteractable();
}

void USelector::InstantClearState() {
    popupTool_.ClosePopup(true);
    UOptionContent::InstantClearState();
}

void USelector::OnPopup(bool isOpen) {
    EvaluateAndTransitionToState();
    Expand(isOpen ? Defines::C_EXPAND_OPENED : Defines::C_EXPAND_CLOSED, false);
}

void USelector::Expand(FText page, bool isInstant) {
    if (HasStarted() && GetObject().IsActive()) TryChangePage(Defines::C_EXPAND, page, isInstant || disableAllTweenEffect);
}

// --- Its list ---

void USelector::FillPopup(UComponent* popup) {
    UList* list = UPopupTool::ListOf(*popup, EGroupType::Radio, cancelSupport);
    if (!list) return;
    list->redKey = RedKey();
    list->enabledLocalization = enabledLocalization;
    list->itemData = options;
    list->onRenderItem.AddListener(this, &USelector::OnRenderItem);
    list->onSelectedChanged.SetListener(this, &USelector::OnListSelected);
    list->onClick.SetListener(this, &USelector::OnItemClick);
    onRenderPopup.Invoke(popup, list);
    list->RefreshList();
    int first, last;
    const bool isInView = list->TryGetVisualRange(first, last) && SelectedIndex() >= first && SelectedIndex() < last;
    if (SelectedIndex() >= 0 && !isInView) list->GoToIndex(SelectedIndex(), true);
}

/// Also refreshes the list if it is open.
void USelector::RefreshOptions() {
    UOptionContent::RefreshOptions();
    UComponent* popup = IsPopup() ? popupTool_.PopupInstance() : nullptr;
    if (UList* list = popup ? popup->GetChild<UList>(Defines::NAME_LIST, 2) : nullptr) list->SetList(options);
}

void USelector::OnRenderItem(UButton* button, int, IListItem* item) {
    ClickEventListener::Get(button->GetObject()).onCancel = {this, &USelector::OnItemCancel};
    const auto* record = UseDefaultData() ? dynamic_cast<const FListItem*>(item) : nullptr;
    if (!record) return;
    if (auto* icon = dynamic_cast<UImage*>(button->Icon()); icon && record->icon) icon->SetSprite(record->icon.Get());
    if (auto* background = dynamic_cast<UImage*>(button->Background()); background && record->background)
        background->SetSprite(record->background.Get());
}

void USelector::OnItemCancel(FBaseEventData& eventData) {
    OnCancel(eventData);
    Focus();
}

void USelector::OnListSelected(ListContainer* list) {
    const int chosen = list->SelectedIndex();
    SetSelectedIndex(chosen);
    if (SelectedIndex() != chosen) list->SelectItem(SelectedIndex(), false);  // a listener has selected another option
}

void USelector::OnItemClick(UButton* button, FPointerEventData& eventData, IListItem* item) {
    onOptionClick.Invoke(button, eventData, item);
    if (hideOnClick) popupTool_.ClosePopup(false);
}

// --- Looks ---

void USelector::UpdateVisuals() {
    if (HasStarted() && placeHolder_) placeHolder_->SetVisibility(SelectedItem() ? EVisibility::Collapsed : EVisibility::SelfHitTestInvisible);
    UOptionContent::UpdateVisuals();
}

}  // namespace Lumora
