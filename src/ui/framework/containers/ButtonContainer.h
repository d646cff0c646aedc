// The base of the containers that show each record with a button: lists (`ListContainer`) and trees (`UTree`).
//
//     "templateTool": { "rawItems": [ { "template": "ui/list_line" } ] },
//     "scrollTool": { "scrollType": "Vertical" }, "layoutTool": { "layoutType": "Vertical" }, "maskTool": { "maskType": "Rect" }
//
//     list.onRenderItem.AddListener(this, &SkinPanel::OnRenderItem);
//     list.SetList(std::move(records));                            // shows the records at once, so add the listeners before
//
// For items of different heights, such as messages, set "enabledDynamicVirtual", and add a listener of `onDynamicRenderItem` that fills the button
// and gives it its height. The measured height is kept in the record's `size`. `RefreshElement` measures a record again, and so does the next layout
// after its `size` was set to 0. That is needed whenever its text changes, for instance with the language.
//
// As long as a record is in view, the same button shows it, whatever records come or go before it. After the record has left the view, its button
// shows another one, even if a finger is dragging that button: to know which record is dragged, take note of it in the button's `onBeginDrag`.
//
// The container owns the vector `itemData`; the records in it may be shared. After changing the vector or a record in place, call `RefreshList`. An
// index is a record's position in `itemData`, unless its name says `layoutIndex`.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/framework/containers/ItemContainer.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/core/FListItem.h"

namespace Lumora {

/// How keys and gamepads move the focus from item to item. The last three are modes of `FNavigation`.
enum class EItemNavigation {
    Default,  ///< as the item's template says
    Inner,    ///< to the previous and the next item
    Horizontal,
    Vertical,
    Automatic,
};
ENUM_NAMES(EItemNavigation, Default, Inner, Horizontal, Vertical, Automatic)

/// `PlainRecord`: the record type that templates can contain as default data, `FListItem` or `FTreeItem`.
template <class Record, class PlainRecord>
class ButtonContainer : public ItemContainer, public ISupportDefaultData {
public:
    // --- Records ---
    using Records = std::vector<std::shared_ptr<Record>>;
    Records itemData;
    void SetList(Records records);
    void SetElement(int index, std::shared_ptr<Record> record);
    Record* GetData(int index) const;  ///< null if there is no such record
    Record* GetData(const UButton& button) const { return GetData(GetChildIndex(button)); }
    int GetChildIndex(const UButton& button) const;  ///< of the record that the button shows; -1 if it shows none
    UButton* GetChildAt(int index) const;            ///< null if no button shows the record
    /// Calls `visit(button, index)` for every button that shows a record; `index` is the record's.
    template <class F>
    void ForEachButton(F&& visit) const;
    void GoToItem(const UButton& button, bool isInstant);
    int SelectedIndex() const;  ///< of the first selected record; -1 if none is selected
    Record* SelectedItem() const { return GetData(SelectedIndex()); }

    /// `onRenderItem`: a button begins to show a record, or shows it anew. `onDynamicRenderItem`: a button is filled only to measure the record's
    /// size; here the index is the layout index.
    FAction<UButton*, int, Record*> onRenderItem, onDynamicRenderItem;
    FAction<UButton*, FPointerEventData&, Record*> onClick, onInvalidClick;
    FAction<UButton*, FAxisEventData&, Record*> onMove;

    // --- Keys and pads ---
    EItemNavigation ItemNavigation() const { return itemNavigation_; }
    void SetItemNavigation(EItemNavigation navigation);
    int FocusedIndex() const;  ///< the layout index of the item that has the focus; -1 if none has it
    void FocusItem(int index);

    // --- Tooltips, texts, badges and guides of the items ---
    bool EnabledItemTooltip() const { return enabledItemTooltip_; }
    void SetEnabledItemTooltip(bool isOn);
    bool enabledLocalization = false;  ///< labels are text ids
    std::string redKey, guideKey;  ///< badge keys are "redKey:id", guide ids "guideKey_id"; if empty, the buttons keep their own

    bool UseDefaultData() const override { return useDefaultData_; }
    void PreviewInRuntime() override { TakeDefaultData(); }

    void FindMistakes(const Report& report) const override;
    void ListFields(engine::FieldList& list);

protected:
    using ItemContainer::ItemContainer;

    /// Prepares a button to show this record: its type, whether it is selected, and whether it is interactable.
    virtual void SetUpButton(UButton& button, int index, Record& record) = 0;
    virtual void OnItemClicked(UButton&) {}  ///< called before `onClick`

    virtual bool IsPaginated() const { return false; }
    /// Called when a direction key is pressed on an item, before the focus moves. `isAlong`: the direction lies along the list.
    virtual void OnItemMoved(UButton& button, FAxisEventData& eventData, bool isAlong);
    /// Scrolls to an item that has got the focus by a key.
    virtual void ShowReached(int layoutIndex, bool isInstant);
    /// True if the direction leads towards the first record.
    bool IsBack(EMoveDirection direction) const;
    /// Gives the focus to the item at `index`, or to the next one in this direction that can have it. False if there is none.
    bool FocusFrom(int index, EMoveDirection direction);
    bool isMoving_ = false;  ///< a key has moved along the list: the next item that gets the focus is scrolled into view

    int ItemCount() const override { return static_cast<int>(itemData.size()); }
    IBaseItem* BaseItemAt(int layoutIndex) const override { return GetData(DataIndexOf(layoutIndex)); }
    void RenderItem(UWidget& item, int layoutIndex) override;
    std::shared_ptr<const void> RecordAt(int layoutIndex) const override;
    void RenderForMeasure(UWidget& item, int layoutIndex) override;
    void OnItemPooled(UWidget& item) override;
    void OnItemsChanged() override;
    void OnContainerInit() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;

private:
    void TakeDefaultData();
    void ShowLabel(UButton& button, const Record& record) const;
    void SetTooltips(UButton& item);
    static std::string KeyOf(const std::string& prefix, char separator, const Record& record);
    /// The shared pointer keeps the record alive for the length of an event, even if a listener gives the container other records.
    std::shared_ptr<Record> RecordOf(const UButton& button) const;
    void OnClick(UContent* button, FPointerEventData& eventData);
    void OnInvalidClick(UContent* button, FPointerEventData& eventData);
    void OnMove(UContent* button, FAxisEventData& eventData);
    void OnFocus(UContent* button);
    // Created once, so that binding the buttons while scrolling allocates nothing.
    const engine::Callback<UContent*, FPointerEventData&> click_{this, &ButtonContainer::OnClick},
        invalidClick_{this, &ButtonContainer::OnInvalidClick};
    const engine::Callback<UContent*, FAxisEventData&> move_{this, &ButtonContainer::OnMove};
    const engine::Callback<UContent*> focus_{this, &ButtonContainer::OnFocus};

    EItemNavigation itemNavigation_ = EItemNavigation::Default;
    bool enabledItemTooltip_ = true, applyTooltipInDepth_ = false;
    bool useDefaultData_ = false, showsDefaultData_ = false;
    std::vector<PlainRecord> defaultData_;
};

template <class Record, class PlainRecord>
template <class F>
void ButtonContainer<Record, PlainRecord>::ForEachButton(F&& visit) const {
    for (size_t i = 0; i < Items().size(); ++i) {
        auto* button = static_cast<UButton*>(Items()[i].Get());
        const int index = DataIndexOf(FirstIndex() + static_cast<int>(i));
        if (button && GetData(index)) visit(*button, index);
    }
}

extern template class ButtonContainer<IListItem, FListItem>;
extern template class ButtonContainer<ITreeItem, FTreeItem>;

}  // namespace Lumora
