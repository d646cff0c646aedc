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

/// Tells how arrow keys and gamepads move the focus from item to item. The last three are the modes of `FNavigation` with the same names.
enum class EItemNavigation {
    Default,  ///< items keep the navigation settings of their template
    Inner,  ///< an arrow key moves the focus to the previous or the next item
    Horizontal,
    Vertical,
    Automatic,
};
ENUM_NAMES(EItemNavigation, Default, Inner, Horizontal, Vertical, Automatic)

/// Shows records as buttons. `Record` is the type of the records, `IListItem` or `ITreeItem`; `PlainRecord` is the type of sample records that a
/// template can contain, `FListItem` or `FTreeItem`.
template <class Record, class PlainRecord>
class ButtonContainer : public ItemContainer, public ISupportDefaultData {
public:
    // --- Records ---
    using Records = std::vector<std::shared_ptr<Record>>;
    Records itemData;
    void SetList(Records records);
    void SetElement(int index, std::shared_ptr<Record> record);
    Record* GetData(int index) const;  ///< the record at this position of `itemData`; null if there is none
    Record* GetData(const UButton& button) const { return GetData(GetChildIndex(button)); }
    int GetChildIndex(const UButton& button) const;  ///< the position in `itemData` of the record that the button shows; -1 if it shows none
    UButton* GetChildAt(int index) const;  ///< the button that shows the record at this position of `itemData`; null if none does
    /// Calls `visit(button, index)` for every button that shows a record; `index` is the record's position in `itemData`.
    template <class F>
    void ForEachButton(F&& visit) const;
    void GoToItem(const UButton& button, bool isInstant);
    int SelectedIndex() const;  ///< the position in `itemData` of the first selected record; -1 if none is selected
    Record* SelectedItem() const { return GetData(SelectedIndex()); }

    /// `onRenderItem`: raised when a button begins to show a record, or shows it anew; the listener fills the button. `onDynamicRenderItem`: raised
    /// to measure how large a button gets with a record; the listener fills the button, and the index is the layout index.
    FAction<UButton*, int, Record*> onRenderItem, onDynamicRenderItem;
    FAction<UButton*, FPointerEventData&, Record*> onClick, onInvalidClick;
    FAction<UButton*, FAxisEventData&, Record*> onMove;

    // --- Keys and pads ---
    EItemNavigation ItemNavigation() const { return itemNavigation_; }
    void SetItemNavigation(EItemNavigation navigation);
    int FocusedIndex() const;  ///< the layout index of the item that has the keyboard focus; -1 if none has it
    void FocusItem(int index);

    // --- Tooltips, texts, badges and guides of the items ---
    bool EnabledItemTooltip() const { return enabledItemTooltip_; }
    void SetEnabledItemTooltip(bool isOn);
    bool enabledLocalization = false;  ///< true: the records' labels are text ids, to be translated
    /// The badge of an item has the key "redKey:id", its guide the id "guideKey_id", where "id" is the record's id. If empty, the buttons keep the
    /// keys of their template.
    std::string redKey, guideKey;

    bool UseDefaultData() const override { return useDefaultData_; }
    void PreviewInRuntime() override { TakeDefaultData(); }

    void FindMistakes(const Report& report) const override;
    void ListFields(engine::FieldList& list);

protected:
    using ItemContainer::ItemContainer;

    /// Prepares a button to show a record: sets its button type, whether it is selected, and whether it is interactable.
    virtual void SetUpButton(UButton& button, int index, Record& record) = 0;
    virtual void OnItemClicked(UButton&) {}  ///< called at a click on an item, before `onClick`

    virtual bool IsPaginated() const { return false; }
    /// Called when an arrow key is pressed on an item, before the focus moves. `isAlong`: the key's direction lies along the list, not across it.
    virtual void OnItemMoved(UButton& button, FAxisEventData& eventData, bool isAlong);
    /// Scrolls to an item that has got the focus by an arrow key.
    virtual void ShowReached(int layoutIndex, bool isInstant);
    /// True if the direction leads towards the first record.
    bool IsBack(EMoveDirection direction) const;
    /// Gives the focus to the item at `index`, or if that can't have it, to the next item in this direction that can. False if there is none.
    bool FocusFrom(int index, EMoveDirection direction);
    bool isMoving_ = false;  ///< an arrow key was pressed along the list: the item that gets the focus next is scrolled into view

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
    /// Returns the record that the button shows. The shared pointer keeps it alive for the length of an event, even if a listener replaces all
    /// records.
    std::shared_ptr<Record> RecordOf(const UButton& button) const;
    void OnClick(UContent* button, FPointerEventData& eventData);
    void OnInvalidClick(UContent* button, FPointerEventData& eventData);
    void OnMove(UContent* button, FAxisEventData& eventData);
    void OnFocus(UContent* button);
    // The listeners that every item gets. They are created once, so that scrolling allocates nothing.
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
