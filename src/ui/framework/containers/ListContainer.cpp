#include "ui/framework/containers/ListContainer.h"

#include <fmt/core.h>

#include <algorithm>

#include "ui/framework/core/Utils.h"
#include "ui/framework/drawables/UBaseText.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/widgets/UGuide.h"

namespace Lumora {

void ListContainer::ListFields(engine::FieldList& list) {
    ItemContainer::ListFields(list);
    selection_.ListFields(list);
    list.Add("itemNavigation_, enabledItemTooltip_, applyTooltipInDepth_, redKey, guideKey", itemNavigation_, enabledItemTooltip_, applyTooltipInDepth_, redKey,
             guideKey);
    list.Add("useDefaultData_, enabledLocalization, defaultData_", useDefaultData_, enabledLocalization, defaultData_);
}

// --- Life ---

void ListContainer::OnContainerInit() {
    if (useDefaultData_) TakeDefaultData();
}

void ListContainer::TakeDefaultData() {
    if (defaultData_.empty() || !templateTool_.IsValid()) return;
    showsDefaultData_ = true;
    Records copies;
    for (const FListItem& item : defaultData_) copies.push_back(std::make_shared<FListItem>(item));
    SetList(std::move(copies));
}

void ListContainer::StartInRuntime() {
    ItemContainer::StartInRuntime();
    selection_.FollowTabController();
}

void ListContainer::OnWidgetDestroy() {
    itemData.clear();
    ItemContainer::OnWidgetDestroy();
}

void ListContainer::ClearEvent() {
    ItemContainer::ClearEvent();
    onRenderItem.ClearListener();
    onDynamicRenderItem.ClearListener();
    onClick.ClearListener();
    onInvalidClick.ClearListener();
    onMove.ClearListener();
    onSelectedChanged.ClearListener();
}

void ListContainer::OnControllerPageChanged(FController& controller, bool isInstant) {
    ItemContainer::OnControllerPageChanged(controller, isInstant);
    if (controller.controllerName == selection_.TabControllerName()) selection_.FollowTabController();
}

void ListContainer::FindMistakes(const Report& report) const {
    ItemContainer::FindMistakes(report);
    const int templates = static_cast<int>(templateTool_.rawItems.size());
    for (size_t i = 0; i < defaultData_.size(); ++i)
        if (defaultData_[i].tIndex < 0 || defaultData_[i].tIndex >= templates)
            report(fmt::format("defaultData[{}].tIndex", i), fmt::format("there are {} templates", templates));
}

// --- Records ---

void ListContainer::SetList(Records records) {
    itemData = std::move(records);
    RefreshList();
}

void ListContainer::SetElement(int index, std::shared_ptr<IListItem> record) {
    if (!GetData(index)) return;
    itemData[static_cast<size_t>(index)] = std::move(record);
    RefreshElement(index);
}

IListItem* ListContainer::GetData(int index) const {
    return index >= 0 && index < static_cast<int>(itemData.size()) ? itemData[static_cast<size_t>(index)].get() : nullptr;
}

int ListContainer::GetChildIndex(const UButton& button) const {
    int found = -1;
    ForEachButton([&](const UButton& shown, int index) { found = &shown == &button ? index : found; });
    return found;
}

UButton* ListContainer::GetChildAt(int index) const {
    UButton* found = nullptr;
    ForEachButton([&](UButton& shown, int shownIndex) { found = !found && shownIndex == index ? &shown : found; });
    return found;
}

void ListContainer::GoToItem(const UButton& button, bool isInstant) {
    const int index = IndexOf(button) == -1 ? -1 : GetChildIndex(button);
    if (index >= 0 && IsReady()) GoToIndex(index, isInstant);
}

ListContainer::Records ListContainer::GetAllSelectedData() const {
    Records selected;
    std::copy_if(itemData.begin(), itemData.end(), std::back_inserter(selected), [](const auto& record) { return record->selected; });
    return selected;
}

int ListContainer::SelectedPosition() const {
    const UButton* button = GetChildAt(SelectedIndex());
    return button ? IndexOf(*button) - FirstIndex() : -1;
}

void ListContainer::OnSelectionChanged() {
    if (IsVirtual() && itemSortingOrder == EItemSortingOrder::Selected) RefreshSortingOrder();
}

// --- A button shows a record ---

void ListContainer::RenderItem(UWidget& item, int layoutIndex) {
    const int index = DataIndexOf(layoutIndex);
    if (!GetData(index)) return;
    auto& button = static_cast<UButton&>(item);
    const std::shared_ptr<IListItem> record = itemData[static_cast<size_t>(index)];

    button.disableAllTweenEffect = true;
    selection_.SetUp(button, index, record);
    button.disableAllTweenEffect = false;
    button.onClick.SetListener(this, &ListContainer::OnItemClick, record);
    button.onInvalidClick.SetListener(this, &ListContainer::OnItemInvalidClick, record);
    button.onFocus.SetListener(this, &ListContainer::OnItemFocus);
    button.onMove.SetListener(this, &ListContainer::OnItemMove, record);
    SetTooltips(button);
    if (!redKey.empty()) button.SetRedKey(KeyOf(redKey, Defines::COLON, *record));
    if (!guideKey.empty() && button.Guide()) button.Guide()->SetGuideID(KeyOf(guideKey, Defines::UNDERSCORE, *record));

    ShowLabel(button, *record);
    onRenderItem.Invoke(&button, index, record.get());
    if (std::exchange(record->animTrigger, false)) button.InvokeCallback(EInvokeTime::Custom6, false);
}

void ListContainer::RenderForMeasure(UWidget& item, int layoutIndex) {
    const int index = DataIndexOf(layoutIndex);
    const std::shared_ptr<IListItem> record = itemData[static_cast<size_t>(index)];
    auto& button = static_cast<UButton&>(item);
    ShowLabel(button, *record);
    onDynamicRenderItem.Invoke(&button, index, record.get());
}

void ListContainer::ShowLabel(UButton& button, const IListItem& record) const {
    UBaseText* title = button.Title();
    if (title && !record.label.empty()) enabledLocalization ? title->SetTextId(record.label) : title->SetText(record.label);
    const auto* pictures = showsDefaultData_ ? dynamic_cast<const FListItem*>(&record) : nullptr;
    if (!pictures) return;
    if (auto* icon = dynamic_cast<UImage*>(button.Icon()); icon && pictures->icon) icon->SetSprite(pictures->icon.Get());
    if (auto* background = dynamic_cast<UImage*>(button.Background()); background && pictures->background) background->SetSprite(pictures->background.Get());
}

std::string ListContainer::KeyOf(const std::string& prefix, char separator, const IListItem& record) {
    return record.id.empty() ? "" : prefix + separator + record.id;
}

/// In the pool it has neither a badge nor a guide.
void ListContainer::OnItemPooled(UWidget& item) {
    auto& button = static_cast<UButton&>(item);
    if (!redKey.empty()) button.SetRedKey("");
    if (button.Guide()) button.Guide()->SetGuideID("");
}

void ListContainer::SetTooltips(UButton& item) {
    const auto set = [this](UButton& button) {
        button.Tooltip().SetEnabled(enabledItemTooltip_);
        button.Tooltip().SetParentPopupTool(&parentPopupTool_);
    };
    if (!applyTooltipInDepth_) return set(item);
    for (UButton* button : item.GetObject().GetAllInChildren<UButton>(engine::Inactive::Included)) set(*button);
}

void ListContainer::SetEnabledItemTooltip(bool isOn) {
    enabledItemTooltip_ = isOn;
    ForEachButton([this](UButton& button, int) { SetTooltips(button); });
}

// The record is held by the call: whoever hears of it may give the list others.
void ListContainer::OnItemClick(UContent* button, FPointerEventData& eventData, std::shared_ptr<IListItem> record) {
    onClick.Invoke(static_cast<UButton*>(button), eventData, record.get());
}
void ListContainer::OnItemInvalidClick(UContent* button, FPointerEventData& eventData, std::shared_ptr<IListItem> record) {
    onInvalidClick.Invoke(static_cast<UButton*>(button), eventData, record.get());
}

// --- Keys and pads ---

void ListContainer::SetItemNavigation(EItemNavigation navigation) {
    if (std::exchange(itemNavigation_, navigation) != navigation) RefreshList();
}

void ListContainer::OnItemsChanged() {
    if (itemNavigation_ == EItemNavigation::Default) return;
    const bool isInner = itemNavigation_ == EItemNavigation::Inner, isColumn = layout_.LayoutType() == EAxis::Vertical;
    const auto mode = isInner ? FNavigation::EMode::Explicit : static_cast<FNavigation::EMode>(static_cast<int>(itemNavigation_) - 1);
    const auto link = [&](UButton& from, UButton& to, bool isBack) {
        FNavigation navigation = from.Navigation();
        if (isColumn) (isBack ? navigation.selectOnUp : navigation.selectOnDown) = &to;
        else (isBack ? navigation.selectOnLeft : navigation.selectOnRight) = &to;
        from.SetNavigation(navigation);
    };
    UButton* before = nullptr;
    ForEachButton([&](UButton& button, int) {
        button.ResetNavigation(mode);
        if (isInner && before) {
            link(*before, button, layout_.FlipMainAxis());
            link(button, *before, !layout_.FlipMainAxis());
        }
        before = &button;
    });
}

int ListContainer::FocusedIndex() const {
    int focused = -1;
    ForEachButton([&](const UButton& button, int index) { focused = focused == -1 && button.IsFocus() ? index : focused; });
    return focused;
}

void ListContainer::FocusItem(int index) {
    if (UButton* button = GetChildAt(index)) button->Focus();
}

void ListContainer::FocusFrom(int index, EMoveDirection direction) {
    UContent* item = GetChildAt(index);
    if (item && !item->IsNavigable()) item = item->FindSelectable(direction);
    if (item) item->Focus();
}

void ListContainer::OnItemMove(UContent* content, FAxisEventData& eventData, std::shared_ptr<IListItem> record) {
    const Ref<UButton> button = static_cast<UButton*>(content);
    onMove.Invoke(button.Get(), eventData, record.get());
    if (!button) return;
    const EMoveDirection direction = eventData.MoveDir();
    const bool isUpright = direction == EMoveDirection::Up || direction == EMoveDirection::Down;
    OnItemMoved(*button, eventData, direction != EMoveDirection::None && isUpright == (layout_.LayoutType() == EAxis::Vertical));
}

void ListContainer::OnItemFocus(UContent* button) {
    if (std::exchange(isMoving_, false) && scroll_.IsScrollable() && !IsPaginated()) ShowFocused(static_cast<UButton&>(*button));
}

}  // namespace Lumora
