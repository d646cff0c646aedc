// The base of the containers whose records are shown by buttons: lists and trees.
//
//     "templateTool": { "rawItems": [ { "template": "ui/list_line" } ] },
//     "scrollTool": { "scrollType": "Vertical" }, "layoutTool": { "layoutType": "Vertical" }, "maskTool": { "maskType": "Rect" }
//
//     list.onRenderItem.AddListener(this, &SkinPanel::OnRenderItem);
//     list.SetList(std::move(records));                            // shows them at once: who listens later has missed it
//
// Items of different heights, such as messages: "enabledDynamicVirtual", and a listener of `onDynamicRenderItem` that fills the button and
// gives it its height. A record is measured once, and again by `RefreshElement`, or when somebody sets its `size` back to 0: other words,
// as those of another language, need that.
//
// A record keeps its button as long as it shows, whatever comes before it. Once it has left the view, the button shows another one, even
// under a finger that drags it: who needs to know what was taken looks in its `onBeginDrag`.
//
// The vector of records is the container's own; the records may be shared. Who changes either in place calls `RefreshList`.
// An index is a record's place in that vector.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/framework/containers/ItemContainer.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/core/FListItem.h"

namespace Lumora {

/// How keys and pads move from item to item.
enum class EItemNavigation {
    Default,  ///< as their template says
    Inner,    ///< to the one before and the one after
    Horizontal,
    Vertical,
    Automatic,
};
ENUM_NAMES(EItemNavigation, Default, Inner, Horizontal, Vertical, Automatic)

/// `PlainRecord`: the kind that templates can write.
template <class Record, class PlainRecord>
class ButtonContainer : public ItemContainer, public ISupportDefaultData {
public:
    // --- Records ---
    using Records = std::vector<std::shared_ptr<Record>>;
    Records itemData;
    void SetList(Records records);
    void SetElement(int index, std::shared_ptr<Record> record);
    Record* GetData(int index) const;  ///< null when there is none
    Record* GetData(const UButton& button) const { return GetData(GetChildIndex(button)); }
    int GetChildIndex(const UButton& button) const;  ///< -1 when it shows none
    UButton* GetChildAt(int index) const;            ///< null when it doesn't show
    /// Every button that shows a record, with the record's index.
    template <class F>
    void ForEachButton(F&& visit) const;
    void GoToItem(const UButton& button, bool isInstant);
    int SelectedIndex() const;  ///< the first one; -1: none
    Record* SelectedItem() const { return GetData(SelectedIndex()); }

    /// A button has begun to show a record; or does so, unseen, to be measured.
    FAction<UButton*, int, Record*> onRenderItem, onDynamicRenderItem;
    FAction<UButton*, FPointerEventData&, Record*> onClick, onInvalidClick;
    FAction<UButton*, FAxisEventData&, Record*> onMove;

    // --- Keys and pads ---
    EItemNavigation ItemNavigation() const { return itemNavigation_; }
    void SetItemNavigation(EItemNavigation navigation);
    int FocusedIndex() const;  ///< in the layout; -1: none
    void FocusItem(int index);

    // --- What comes with each item ---
    bool EnabledItemTooltip() const { return enabledItemTooltip_; }
    void SetEnabledItemTooltip(bool isOn);
    bool enabledLocalization = false;  ///< labels are ids of texts
    std::string redKey, guideKey;      ///< badges "redKey:id", guides "guideKey_id"; empty: the buttons keep their own

    bool UseDefaultData() const override { return useDefaultData_; }
    void PreviewInRuntime() override { TakeDefaultData(); }

    void FindMistakes(const Report& report) const override;
    void ListFields(engine::FieldList& list);

protected:
    using ItemContainer::ItemContainer;

    /// What is special about a button that shows this record: its type, whether it is selected, whether it reacts.
    virtual void SetUpButton(UButton& button, int index, Record& record) = 0;
    virtual void OnItemClicked(UButton&) {}  ///< before anybody is told

    virtual bool IsPaginated() const { return false; }
    /// A key moved on from an item. `isAlong`: in the direction of the list.
    virtual void OnItemMoved(UButton& button, FAxisEventData& eventData, bool isAlong);
    /// Scrolls to an item that the keys have reached.
    virtual void ShowReached(int layoutIndex, bool isInstant);
    bool IsBack(EMoveDirection direction) const;          ///< towards the first record
    bool FocusFrom(int index, EMoveDirection direction);  ///< the first one from there on that can have it; false: none
    bool isMoving_ = false;  ///< by keys, along the list: the next item that gets the focus is scrolled into view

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
    /// Held by whoever tells of it: those who hear may give the container others.
    std::shared_ptr<Record> RecordOf(const UButton& button) const;
    void OnClick(UContent* button, FPointerEventData& eventData);
    void OnInvalidClick(UContent* button, FPointerEventData& eventData);
    void OnMove(UContent* button, FAxisEventData& eventData);
    void OnFocus(UContent* button);
    // Made once: what scrolls by allocates nothing.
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
