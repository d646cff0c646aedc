// The base of the containers that show each record with a button: lists (`ListContainer`) and trees (`UTree`).
//
//     "templateTool": { "rawItems": [ "ui/list_line" ] },
//     "scrollTool": { "scrollType": "Vertical" }, "layoutTool": { "layoutType": "Vertical" }, "maskTool": { "maskType": "Rect" }
//
//     list.onRenderItem.AddListener(this, &SkinPanel::OnRenderSkinItem);
//     list.SetList(std::move(records));                            // shows the records immediately: add the listeners first
//
// For items of different heights, such as messages, set "enabledDynamicVirtual", and add a listener of `onDynamicRenderItem` that fills the button
// and gives it its height. The measured height is kept in the record's `size` until the language or the width of the items changes. When the record
// itself changes, it must be measured again: call `RefreshElement`, or set `size` to 0 before the next layout.
//
// While a record stays in view, the same button shows it, even if records before it are added or removed. Once the record has left the view, its
// button may show another record, even while the player drags that button. So remember the dragged record in the button's `onBeginDrag`.
//
// The container owns the vector `itemData`; the records in it may be shared. After changing the vector or a record in place, call `RefreshList`. An
// index is a record's position in `itemData`. A layout index is an item's position in the layout: a tree, for instance, doesn't lay out the records
// inside closed nodes.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/containers/ItemContainer.h"
#include "ui/controls/UButton.h"
#include "ui/core/FListItem.h"

namespace Lumora {

/// How arrow keys and gamepads move the focus from an item.
enum class EItemNavigation {
    Default,  ///< items keep the navigation settings of their template
    Inner,  ///< up and down (in a horizontal list left and right) move the focus to the previous or the next item
    Horizontal,  ///< only left and right move the focus, to the nearest control on that side
    Vertical,  ///< only up and down move the focus, to the nearest control on that side
    Automatic,  ///< each direction moves the focus to the nearest control on that side
};
ENUM_NAMES(EItemNavigation, Default, Inner, Horizontal, Vertical, Automatic)

/// A container that shows each record with a button. `Record` is the type of the records, `IListItem` or `ITreeItem`. `PlainRecord` is the type of
/// the sample records that a UI template can contain, `FListItem` or `FTreeItem`.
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

    /// The listener fills a button with a record: for `onRenderItem` to show the record, for `onDynamicRenderItem` only to measure the button. The
    /// number is the record's position: in `itemData` for `onRenderItem`, among the laid-out items for `onDynamicRenderItem`.
    FAction<UButton*, int, Record*> onRenderItem, onDynamicRenderItem;
    FAction<UButton*, FPointerEventData&, Record*> onClick, onInvalidClick;
    FAction<UButton*, FAxisEventData&, Record*> onMove;

    // --- Keys and pads ---
    EItemNavigation ItemNavigation() const { return itemNavigation_; }
    void SetItemNavigation(EItemNavigation navigation);
    int FocusedIndex() const;  ///< the layout index (position in the layout) of the item with the keyboard focus; -1 if none has it
    void FocusItem(int index);

    // --- Tooltips, texts, badges and guides of the items ---
    bool EnabledItemTooltip() const { return enabledItemTooltip_; }
    void SetEnabledItemTooltip(bool isOn);
    bool enabledLocalization = false;  ///< true: the records' labels are text ids, to be translated
    /// The notification badge on an item's button gets the key "<redKey>:<record id>", the button's tutorial guide (`UGuide`) the id
    /// "<guideKey>_<record id>". If `redKey` or `guideKey` is empty, the container sets no such key.
    std::string redKey, guideKey;

    bool UseDefaultData() const override { return useDefaultData_; }
    void PreviewInRuntime() override { TakeDefaultData(); }

    void FindMistakes(const Report& report) const override;
    void ListFields(engine::FieldList& list);

protected:
    using ItemContainer::ItemContainer;

    /// Prepares a button to show a record: sets its button type, whether it is selected, and whether it is interactable.
    virtual void SetUpButton(UButton& button, int index, Record& record) = 0;
    virtual void OnItemClicked(UButton&) {}  ///< called when an item is clicked, before `onClick` is raised

    virtual bool IsPaginated() const { return false; }
    /// Handles an arrow key that was pressed on an item, before the focus moves. With `EItemNavigation::Inner`, scrolls on if the next item is out of
    /// view, and gives it the focus. `isAlong`: the key points in the list's direction, not across it.
    virtual void OnItemMoved(UButton& button, FAxisEventData& eventData, bool isAlong);
    /// Scrolls to the item to which an arrow key moves the focus.
    virtual void ShowReached(int layoutIndex, bool isInstant);
    /// True if the direction leads towards the first item.
    bool IsBack(EMoveDirection direction) const;
    /// Gives the focus to the item that shows the record at `index`. If that item can't have the focus, the next one in this direction gets it. False
    /// if no item shows the record, or if none can have the focus.
    bool FocusFrom(int index, EMoveDirection direction);
    /// True after the player has pressed an arrow key that points along the list, until an item gets the focus. The list then scrolls to that item,
    /// unless the list has pages.
    bool isMoving_ = false;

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
    /// Returns the record that the button shows; null if it shows none. The shared pointer keeps the record alive while an event is handled, even if
    /// a listener replaces all records.
    std::shared_ptr<Record> RecordOf(const UButton& button) const;
    void OnClick(UContent* button, FPointerEventData& eventData);
    void OnInvalidClick(UContent* button, FPointerEventData& eventData);
    void OnMove(UContent* button, FAxisEventData& eventData);
    void OnFocus(UContent* button);
    // The listeners that the container adds to each item's button. They are created only once, so that scrolling allocates nothing.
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
