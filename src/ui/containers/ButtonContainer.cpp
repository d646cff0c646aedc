#include "ui/containers/ButtonContainer.h"

#include <fmt/core.h>

#include <algorithm>
#include <utility>

#include "ui/drawables/UBaseText.h"
#include "ui/drawables/UImage.h"
#include "ui/widgets/UGuide.h"

namespace Lumora {

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::ListFields(engine::FieldList& list) {
    ItemContainer::ListFields(list);
    list.Add("itemNavigation_, enabledItemTooltip_, applyTooltipInDepth_, redKey, guideKey", itemNavigation_, enabledItemTooltip_,
             applyTooltipInDepth_, redKey, guideKey);
    list.Add("useDefaultData_, enabledLocalization, defaultData_", useDefaultData_, enabledLocalization, defaultData_);
}

// --- Life ---

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::OnContainerInit() {
    if (HasIndependentItems()) layout_.onGetVirtualItem = [this](int layoutIndex) { return templateTool_.GetItem(TemplateOf(layoutIndex)); };
    if (useDefaultData_) TakeDefaultData();
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::TakeDefaultData() {
    if (defaultData_.empty() || !templateTool_.IsValid()) return;
    showsDefaultData_ = true;
    Records copies;
    for (const PlainRecord& item : defaultData_) copies.push_back(std::make_shared<PlainRecord>(item));
    SetList(std::move(copies));
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::OnWidgetDestroy() {
    itemData.clear();
    ItemContainer::OnWidgetDestroy();
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::ClearEvent() {
    ItemContainer::ClearEvent();
    onRenderItem.ClearListener();
    onDynamicRenderItem.ClearListener();
    onClick.ClearListener();
    onInvalidClick.ClearListener();
    onMove.ClearListener();
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::FindMistakes(const Report& report) const {
    ItemContainer::FindMistakes(report);
    const int templates = static_cast<int>(templateTool_.rawItems.size());
    for (size_t i = 0; i < defaultData_.size(); ++i)
        if (defaultData_[i].tIndex < 0 || defaultData_[i].tIndex >= templates)
            report(fmt::format("defaultData[{}].tIndex", i),
                   fmt::format("there is no template {}; rawItems has {}", defaultData_[i].tIndex, templates));
}

// --- Records ---

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::SetList(Records records) {
    itemData = std::move(records);
    RefreshList();
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::SetElement(int index, std::shared_ptr<Record> record) {
    if (!GetData(index)) return;
    itemData[static_cast<size_t>(index)] = std::move(record);
    RefreshElement(index);
}

template <class Record, class PlainRecord>
Record* ButtonContainer<Record, PlainRecord>::GetData(int index) const {
    return index >= 0 && index < static_cast<int>(itemData.size()) ? itemData[static_cast<size_t>(index)].get() : nullptr;
}

template <class Record, class PlainRecord>
int ButtonContainer<Record, PlainRecord>::GetChildIndex(const UButton& button) const {
    const int position = PositionOf(button);
    return position == -1 ? -1 : DataIndexOf(FirstIndex() + position);
}

template <class Record, class PlainRecord>
UButton* ButtonContainer<Record, PlainRecord>::GetChildAt(int index) const {
    UButton* found = nullptr;
    ForEachButton([&](UButton& shown, int shownIndex) { found = !found && shownIndex == index ? &shown : found; });
    return found;
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::GoToItem(const UButton& button, bool isInstant) {
    const int index = GetChildIndex(button);
    if (index >= 0 && IsReady()) GoToIndex(index, isInstant);
}

template <class Record, class PlainRecord>
int ButtonContainer<Record, PlainRecord>::SelectedIndex() const {
    const auto found = std::find_if(itemData.begin(), itemData.end(), [](const auto& record) { return record->selected; });
    return found == itemData.end() ? -1 : static_cast<int>(found - itemData.begin());
}

// --- A button shows a record ---

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::RenderItem(UWidget& item, int layoutIndex) {
    const int index = DataIndexOf(layoutIndex);
    if (!GetData(index)) return;
    auto& button = static_cast<UButton&>(item);
    const std::shared_ptr<Record> record = itemData[static_cast<size_t>(index)];

    button.itemRecord = record;
    button.disableAllTweenEffect = true;
    SetUpButton(button, index, *record);
    button.disableAllTweenEffect = false;
    button.onClick.SetListener(click_);
    button.onInvalidClick.SetListener(invalidClick_);
    button.onFocus.SetListener(focus_);
    button.onMove.SetListener(move_);
    SetTooltips(button);
    if (!redKey.empty()) button.SetRedKey(KeyOf(redKey, Defines::COLON, *record));
    if (!guideKey.empty() && button.Guide()) button.Guide()->SetGuideID(KeyOf(guideKey, Defines::UNDERSCORE, *record));

    ShowLabel(button, *record);
    onRenderItem.Invoke(&button, index, record.get());
    if (std::exchange(record->animTrigger, false)) button.InvokeCallback(EInvokeTime::Custom6, false);
}

template <class Record, class PlainRecord>
std::shared_ptr<const void> ButtonContainer<Record, PlainRecord>::RecordAt(int layoutIndex) const {
    const int index = DataIndexOf(layoutIndex);
    return GetData(index) ? itemData[static_cast<size_t>(index)] : nullptr;
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::RenderForMeasure(UWidget& item, int layoutIndex) {
    const std::shared_ptr<Record> record = itemData[static_cast<size_t>(DataIndexOf(layoutIndex))];
    auto& button = static_cast<UButton&>(item);
    ShowLabel(button, *record);
    onDynamicRenderItem.Invoke(&button, layoutIndex, record.get());
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::ShowLabel(UButton& button, const Record& record) const {
    UBaseText* title = button.Title();
    if (title && !record.label.empty()) {
        if (!button.itemTitle) button.itemTitle = {title->TextId(), title->Text()};
        enabledLocalization ? title->SetTextId(record.label) : title->SetText(record.label);
    } else if (title && button.itemTitle) {  // the title still shows the label of the record before
        const auto [id, text] = *std::exchange(button.itemTitle, {});
        title->SetTextId(id);
        title->SetText(text);
        title->RefreshLocalization();
    }
    const auto* pictures = showsDefaultData_ ? dynamic_cast<const PlainRecord*>(&record) : nullptr;
    if (!pictures) return;
    if (auto* icon = dynamic_cast<UImage*>(button.Icon()); icon && pictures->icon) icon->SetSprite(pictures->icon.Get());
    if (auto* background = dynamic_cast<UImage*>(button.Background()); background && pictures->background)
        background->SetSprite(pictures->background.Get());
}

template <class Record, class PlainRecord>
std::string ButtonContainer<Record, PlainRecord>::KeyOf(const std::string& prefix, char separator, const Record& record) {
    return record.id.empty() ? "" : prefix + separator + record.id;
}

/// An item that goes to the pool loses its badge, the id of its guide, and its tooltip.
template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::OnItemPooled(UWidget& item) {
    auto& button = static_cast<UButton&>(item);
    if (!redKey.empty()) button.SetRedKey("");
    if (button.Guide()) button.Guide()->SetGuideID("");
    button.Tooltip().Close();
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::SetTooltips(UButton& item) {
    const auto set = [this](UButton& button) {
        button.Tooltip().SetEnabled(enabledItemTooltip_);
        button.Tooltip().SetParentPopupTool(&parentPopupTool_);
    };
    if (!applyTooltipInDepth_) return set(item);
    for (UButton* button : item.GetObject().GetAllInChildren<UButton>(engine::Inactive::Included)) set(*button);
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::SetEnabledItemTooltip(bool isOn) {
    enabledItemTooltip_ = isOn;
    ForEachButton([this](UButton& button, int) { SetTooltips(button); });
}

template <class Record, class PlainRecord>
std::shared_ptr<Record> ButtonContainer<Record, PlainRecord>::RecordOf(const UButton& button) const {
    const int index = GetChildIndex(button);
    return GetData(index) ? itemData[static_cast<size_t>(index)] : nullptr;
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::OnClick(UContent* content, FPointerEventData& eventData) {
    auto* button = static_cast<UButton*>(content);
    const std::shared_ptr<Record> record = RecordOf(*button);
    if (!record) return;
    OnItemClicked(*button);
    onClick.Invoke(button, eventData, record.get());
}
template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::OnInvalidClick(UContent* content, FPointerEventData& eventData) {
    auto* button = static_cast<UButton*>(content);
    if (const std::shared_ptr<Record> record = RecordOf(*button)) onInvalidClick.Invoke(button, eventData, record.get());
}

// --- Keys and pads ---

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::SetItemNavigation(EItemNavigation navigation) {
    if (std::exchange(itemNavigation_, navigation) != navigation) RefreshList();
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::OnItemsChanged() {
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

template <class Record, class PlainRecord>
int ButtonContainer<Record, PlainRecord>::FocusedIndex() const {
    const auto found =
        std::find_if(Items().begin(), Items().end(), [](const Ref<UWidget>& item) { return item && static_cast<UButton*>(item.Get())->IsFocus(); });
    return found == Items().end() ? -1 : FirstIndex() + static_cast<int>(found - Items().begin());
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::FocusItem(int index) {
    if (UButton* button = GetChildAt(index)) button->Focus();
}

template <class Record, class PlainRecord>
bool ButtonContainer<Record, PlainRecord>::FocusFrom(int index, EMoveDirection direction) {
    UContent* item = GetChildAt(index);
    if (item && !item->IsNavigable()) item = item->FindSelectable(direction);
    if (item) item->Focus();
    return item;
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::OnMove(UContent* content, FAxisEventData& eventData) {
    const Ref<UButton> button = static_cast<UButton*>(content);
    if (const std::shared_ptr<Record> record = RecordOf(*button)) onMove.Invoke(button.Get(), eventData, record.get());
    if (!button) return;
    const EMoveDirection direction = eventData.MoveDir();
    const bool isUpright = direction == EMoveDirection::Up || direction == EMoveDirection::Down;
    OnItemMoved(*button, eventData, direction != EMoveDirection::None && isUpright == (layout_.LayoutType() == EAxis::Vertical));
}

/// If no item in view can get the focus next, scrolls to the next enabled record outside the view, and gives its item the focus.
template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::OnItemMoved(UButton& button, FAxisEventData& eventData, bool isAlong) {
    isMoving_ = isMoving_ || isAlong;
    const EMoveDirection direction = eventData.MoveDir();
    if (!isAlong || itemNavigation_ != EItemNavigation::Inner || button.FindSelectable(direction)) return;
    const int step = IsBack(direction) ? -1 : 1;
    int next = step < 0 ? FirstIndex() - 1 : FirstIndex() + static_cast<int>(Items().size());
    const auto record = [&] { return GetData(DataIndexOf(next)); };
    for (int left = ItemCount(); left > 0 && record() && record()->disabled; --left) next += step;
    if (!record()) return;
    isMoving_ = false;
    ShowReached(next, true);
    if (FocusFrom(DataIndexOf(next), direction)) eventData.Use();
}

template <class Record, class PlainRecord>
bool ButtonContainer<Record, PlainRecord>::IsBack(EMoveDirection direction) const {
    return (direction == EMoveDirection::Left || direction == EMoveDirection::Up) != layout_.FlipMainAxis();
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::OnFocus(UContent* button) {
    const bool isShown = std::exchange(isMoving_, false) && scroll_.IsScrollable() && !IsPaginated();
    if (isShown) ShowReached(FirstIndex() + PositionOf(static_cast<UButton&>(*button)), disableAllTweenEffect);
}

template <class Record, class PlainRecord>
void ButtonContainer<Record, PlainRecord>::ShowReached(int layoutIndex, bool isInstant) {
    scroll_.GoToPos(layout_.GetTargetOffsetAtIndex(layoutIndex) + HalfView(), isInstant);
}

template class ButtonContainer<IListItem, FListItem>;
template class ButtonContainer<ITreeItem, FTreeItem>;

}  // namespace Lumora
