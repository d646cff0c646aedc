// The base of the lists whose records are shown by buttons: `UList`, `UCentralList` and the like.
//
//     "templateTool": { "rawItems": [ { "template": "ui/list_line" } ] },
//     "scrollTool": { "scrollType": "Vertical" }, "layoutTool": { "layoutType": "Vertical" }, "maskTool": { "maskType": "Rect" }
//
//     list.onRenderItem.AddListener(this, &SkinPanel::OnRenderItem);
//     list.SetList(std::move(records));
//
// The vector of records is the list's own; the records may be shared. Who changes either in place calls `RefreshList`.
// An index is a record's place in that vector.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/framework/containers/ItemContainer.h"
#include "ui/framework/containers/ItemSelection.h"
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

class ListContainer : public ItemContainer, public ISupportDefaultData {
public:
    // --- Records ---
    using Records = std::vector<std::shared_ptr<IListItem>>;
    Records itemData;
    void SetList(Records records);
    void SetElement(int index, std::shared_ptr<IListItem> record);
    IListItem* GetData(int index) const;  ///< null when there is none
    IListItem* GetData(const UButton& button) const { return GetData(GetChildIndex(button)); }
    int GetChildIndex(const UButton& button) const;  ///< -1 when it shows none
    UButton* GetChildAt(int index) const;            ///< null when it doesn't show
    /// Every button that shows a record, with the record's index.
    template <class F>
    void ForEachButton(F&& visit) const;
    void GoToItem(const UButton& button, bool isInstant);

    /// A button has begun to show a record; or does so, unseen, to be measured.
    FAction<UButton*, int, IListItem*> onRenderItem, onDynamicRenderItem;
    FAction<UButton*, FPointerEventData&, IListItem*> onClick, onInvalidClick;
    FAction<UButton*, FAxisEventData&, IListItem*> onMove;

    // --- Selection. More of it: `Selection()` ---
    FAction<ListContainer*> onSelectedChanged;
    ItemSelection& Selection() { return selection_; }
    const ItemSelection& Selection() const { return selection_; }
    void SelectItem(int index, bool sendCallback) { selection_.SelectItem(index, sendCallback); }
    void SelectAll(bool sendCallback) { selection_.SelectAll(sendCallback); }
    void DeselectAll(bool sendCallback) { selection_.DeselectAll(sendCallback); }
    int SelectedIndex() const { return selection_.SelectedIndex(); }
    IListItem* SelectedItem() const { return GetData(SelectedIndex()); }
    Records GetAllSelectedData() const;
    virtual void OnSelectionChanged();  ///< by the selection, before anybody is told

    // --- Keys and pads ---
    EItemNavigation ItemNavigation() const { return itemNavigation_; }
    void SetItemNavigation(EItemNavigation navigation);
    int FocusedIndex() const;  ///< -1: none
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
    ListContainer(UBaseLayoutTool& layout, UBaseScrollTool& scroll) : ItemContainer(layout, scroll) {}

    /// What an index of the layout shows. Lists that repeat themselves have more of those than records.
    virtual int DataIndexOf(int layoutIndex) const { return layoutIndex; }
    virtual bool IsPaginated() const = 0;
    /// A key moved on from an item. `isAlong`: in the direction of the list.
    virtual void OnItemMoved(UButton&, FAxisEventData&, bool isAlong) { isMoving_ = isMoving_ || isAlong; }
    virtual void ShowFocused(UButton& button) = 0;
    void FocusFrom(int index, EMoveDirection direction);  ///< the first one from there on that can have it
    bool isMoving_ = false;  ///< by keys, along the list: the next item that gets the focus is scrolled into view

    int ItemCount() const override { return static_cast<int>(itemData.size()); }
    IBaseItem* BaseItemAt(int index) const override { return GetData(DataIndexOf(index)); }
    void RenderItem(UWidget& item, int index) override;
    void RenderForMeasure(UWidget& item, int index) override;
    void OnItemPooled(UWidget& item) override;
    int SelectedPosition() const override;
    void BeforeRefresh() override { selection_.UpdateLock(); }
    void AfterRefresh() override { selection_.FollowTabController(); }
    void OnItemsChanged() override;
    void OnContainerInit() override;
    void StartInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;
    void OnControllerPageChanged(FController& controller, bool isInstant) override;

private:
    void TakeDefaultData();
    void ShowLabel(UButton& button, const IListItem& record) const;
    void SetTooltips(UButton& item);
    static std::string KeyOf(const std::string& prefix, char separator, const IListItem& record);
    void OnItemClick(UContent* button, FPointerEventData& eventData, std::shared_ptr<IListItem> record);
    void OnItemInvalidClick(UContent* button, FPointerEventData& eventData, std::shared_ptr<IListItem> record);
    void OnItemMove(UContent* button, FAxisEventData& eventData, std::shared_ptr<IListItem> record);
    void OnItemFocus(UContent* button);

    ItemSelection selection_{*this};
    EItemNavigation itemNavigation_ = EItemNavigation::Default;
    bool enabledItemTooltip_ = true, applyTooltipInDepth_ = false;
    bool useDefaultData_ = false, showsDefaultData_ = false;
    std::vector<FListItem> defaultData_;
};

template <class F>
void ListContainer::ForEachButton(F&& visit) const {
    for (size_t i = 0; i < Items().size(); ++i) {
        auto* button = static_cast<UButton*>(Items()[i].Get());
        const int index = DataIndexOf(FirstIndex() + static_cast<int>(i));
        if (button && index >= 0 && index < static_cast<int>(itemData.size())) visit(*button, index);
    }
}

}  // namespace Lumora
