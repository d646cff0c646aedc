// The base of lists, trees and tables: shows records as items, which are copies of templates, and scrolls them.
//
// This class knows a record only by its layout index: its position among the items that are laid out. Each derived class decides which record stands
// at a layout index, and how it is shown: a tree leaves out the records inside closed nodes, a loop list repeats its records.
//
// A virtual container has items only for the records in view, its window: an item that leaves at one end is reused at the other. Any other container
// has one item for each record. `RefreshList` shows all records anew; scrolling only moves the window.
//
// While a container is disabled, it only stores requests to refresh or to scroll. When it is enabled again, it refreshes once, and jumps to where it
// was asked to scroll.
#pragma once

#include <memory>
#include <optional>

#include "ui/containers/IOffsetable.h"
#include "ui/containers/Items.h"
#include "ui/containers/UBaseLayoutTool.h"
#include "ui/containers/UBaseScrollTool.h"
#include "ui/containers/UMaskTool.h"
#include "ui/containers/UOffsetTool.h"
#include "ui/containers/UParentPopupTool.h"
#include "ui/containers/UPoolTool.h"
#include "ui/containers/UTemplateTool.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/widgets/IBubbleDraggable.h"
#include "ui/widgets/IScrollable.h"
#include "ui/widgets/UWidget.h"
#include "ui/widgets/WidgetCheck.h"

namespace Lumora {

/// Decides which items are drawn on top where the items of a container overlap.
enum class EItemSortingOrder {
    Ascending,  ///< later items are drawn over earlier ones
    Descending,  ///< earlier items are drawn over later ones
    /// One item is drawn in front, its neighbours behind it, and so on outwards. In pickers the item in the middle of the view is in front; in a
    /// `UList`, `topOrderIndex` chooses the item.
    Arched,
    Selected,  ///< later items are drawn over earlier ones, but the selected item over all
};
ENUM_NAMES(EItemSortingOrder, Ascending, Descending, Arched, Selected)

class ItemContainer : public UWidget, public ILayoutWidget, public IBubbleDraggable, public IScrollable, public IOffsetable, public ICheckedWidget {
public:
    // --- Items ---
    void RefreshList();
    virtual void RefreshElement(int index);  ///< shows one record anew; call it after changing that record
    /// True if only the records in view have an item (a widget). That is so if "enabledVirtual" is true and the container has a mask and scrolls
    /// along one axis only. Loop lists, and lists with "forceVirtual", are always virtual.
    bool IsVirtual() const { return isVirtual_; }
    EItemSortingOrder itemSortingOrder = EItemSortingOrder::Ascending;  ///< which items are drawn on top; has an effect only if `IsVirtual()`
    EPoolMode PoolMode() const { return poolTool_.PoolMode(); }
    void SetPoolMode(EPoolMode mode) { poolTool_.SetPoolMode(mode); }
    void RegisterToSetToPoolEvent(const engine::Callback<int, UWidget*>& listener) { poolTool_.onSetToPool.AddListener(listener); }
    void UnRegisterToSetToPoolEvent(const engine::Callback<int, UWidget*>& listener) { poolTool_.onSetToPool.RemoveListener(listener); }
    /// Returns the place and size that the last layout gave to the item with this layout index; all zero if there is none.
    virtual FItemRect GetCachedTransAtIndex(int index) const;
    /// Gives the layout indices of the first and the last item in view; false if no item is in view. A `UList` with pages gives all items of the
    /// current page and the next one instead.
    virtual bool TryGetVisualRange(int& first, int& last) const;

    // --- Drags, of the container itself or of its items ---
    FAction<FPointerEventData&> onInitDrag, onBeginDrag, onDrag, onEndDrag;
    void OnBubbleInitDrag(FPointerEventData& eventData) override;
    void OnBubbleBeginDrag(FPointerEventData& eventData) override;
    void OnBubbleDrag(FPointerEventData& eventData) override;
    void OnBubbleEndDrag(FPointerEventData& eventData) override;
    engine::RectTransform* GetRectTransform() const override { return UWidget::GetRectTransform(); }

    // --- Scrolling ---
    void GoToPos(Vector2 position, bool isInstant) override;
    /// Scrolls to the record at `index`. -1 stands for the last record, except in trees, where it does nothing.
    virtual void GoToIndex(int index, bool isInstant);
    void StopScroll() override;
    void SetScrollDisabled(bool isDisabled) override;
    Vector2 NormalizedScrollPosition() const override { return scroll_.NormalizedPosition(); }
    void SetNormalizedScrollPosition(Vector2 position) override;
    engine::Vector4 GetViewRange() const override { return scroll_.GetContentViewRange(); }
    bool NeedScrollable() const { return scroll_.NeedScrollable(); }
    void RegisterToScrollEndEvent(const engine::Callback<>& listener) override { scroll_.onScrollEnd.AddListener(listener); }
    void UnRegisterToScrollEndEvent(const engine::Callback<>& listener) override { scroll_.onScrollEnd.RemoveListener(listener); }
    void RegisterToScrollEvent(const engine::Callback<Vector2>& listener) override { scroll_.onValueChanged.AddListener(listener); }
    void UnRegisterToScrollEvent(const engine::Callback<Vector2>& listener) override { scroll_.onValueChanged.RemoveListener(listener); }

    // --- Layout ---
    int RowSpacing() const override { return layout_.RowSpacing(); }
    void SetRowSpacing(int spacing) override { layout_.SetRowSpacing(spacing); }
    int ColSpacing() const override { return layout_.ColSpacing(); }
    void SetColSpacing(int spacing) override { layout_.SetColSpacing(spacing); }
    bool FlipHorizontal() const override { return layout_.FlipHorizontal(); }
    void SetFlipHorizontal(bool isFlipped) override { layout_.SetFlipHorizontal(isFlipped); }
    bool FlipVertical() const override { return layout_.FlipVertical(); }
    void SetFlipVertical(bool isFlipped) override { layout_.SetFlipVertical(isFlipped); }
    void CalculateLayout() override;
    void SetLayout() override;
    float GetPreferredWidth(float crossSize) override { return PreferredSize(0); }
    float GetPreferredHeight(float crossSize) override { return PreferredSize(1); }
    /// True: the container resizes itself to fit its items: its width if `AdaptiveWidth` is true, its height if `AdaptiveHeight` is true.
    bool SelfAdaptive() const { return selfAdaptive_; }
    void SetSelfAdaptive(bool isOn);

    // --- Start and end animations of the items: see UOffsetTool.h ---
    bool OffsetPlayAutomatically() const override { return offsetTool_.playAutomatically; }
    void SetOffsetPlayAutomatically(bool isAutomatic) override { offsetTool_.playAutomatically = isAutomatic; }
    void PlayStartOffsetAnim(float delay) override { offsetTool_.PlayStartAnim(delay); }
    void PlayEndOffsetAnim(float delay) override { offsetTool_.PlayEndAnim(delay); }
    void PlayBaseOffsetAnim(float target, float delay, bool isInstant) override { offsetTool_.PlayBaseAnim(target, delay, isInstant); }

    void OnRectChanged() override;
    void FindMistakes(const Report& report) const override;

    FIELDS_AND(UWidget, enabledVirtual_, enabledDynamicVirtual_, itemSortingOrder, selfAdaptive_, poolTool_, templateTool_, maskTool_, offsetTool_,
               parentPopupTool_)

protected:
    /// `layout` and `scroll` are members of the derived class, which thereby chooses how items are laid out and scrolled.
    ItemContainer(UBaseLayoutTool& layout, UBaseScrollTool& scroll) : layout_(layout), scroll_(scroll) {}

    // --- What each kind of container decides. An index is a layout index, unless the comment says otherwise ---
    virtual int ItemCount() const = 0;  ///< the number of items in the layout, whether they are in view or not
    virtual bool HasItem(int index) const { return index >= 0 && index < ItemCount(); }
    /// Converts a layout index (an item's position in the layout) into the position of the item's record in the container's data.
    virtual int DataIndexOf(int layoutIndex) const { return layoutIndex; }
    /// Converts a record's position in the container's data into a layout index (an item's position in the layout). -1 stands for the last record,
    /// but in trees for none. Empty if the record isn't laid out, as inside a closed tree node.
    virtual std::optional<int> LayoutIndexOf(int index) const { return index < 0 ? ItemCount() - 1 : index; }
    /// Returns the record at a layout index; null if there is none. Tables always return null, because their records aren't `IBaseItem`s.
    virtual IBaseItem* BaseItemAt(int index) const = 0;
    virtual void RenderItem(UWidget& item, int index) = 0;
    /// Returns the record at a layout index, so that a refresh can leave the record in the item that already shows it. Null: any item may show the
    /// record.
    virtual std::shared_ptr<const void> RecordAt(int index) const { return nullptr; }
    virtual void RenderForMeasure(UWidget& item, int index) {}  ///< fills an item with a record's data, only to measure how large the item gets
    virtual void OnItemPooled(UWidget& item) {}
    virtual int SourceCount() const { return templateTool_.Count(); }  ///< the number of templates from which items are copied
    virtual const UWidget* SourceOf(int templateIndex) const;  ///< the template with this index; items are copies of it
    virtual bool CanShow() const { return templateTool_.IsValid(); }  ///< false: there is no template to copy items from, and a refresh does nothing
    /// Gives the layout indices of the first and the last record that need an item because they are in view; false if none does.
    [[nodiscard]] virtual bool TryGetWindow(int& first, int& last) const;
    virtual void PlaceItem(int index, UWidget& item) const { layout_.SetVirtualItem(index, item); }
    /// Returns the content position that brings the item at a layout index to the beginning of the view, or in a `MiddleList` to the middle.
    virtual Vector2 TargetOf(int index) const { return layout_.GetTargetOffsetAtIndexWithPadding(index); }
    virtual int TopPosition() const { return -1; }  ///< position in `Items()` of the item that `EItemSortingOrder::Arched` draws on top; -1: none
    virtual int SelectedPosition() const { return -1; }  ///< position in `Items()` of the selected item; -1: none
    virtual float PreferredSize(int axis) const { return PreferredSize(axis, layout_.PreferredSize()); }
    int TemplateOf(int index);
    /// True if a template has `IndependentLayout`. Each item that is copied from it takes a whole row, or in a horizontal layout a whole column.
    bool HasIndependentItems() const;

    // --- Hooks for derived classes ---
    virtual void OnContainerInit() {}  ///< called once, after the container's tools (layout, scrolling and so on) were initialised
    virtual void BeforeRefresh() {}
    virtual void AfterRefresh() {}  ///< called after a refresh, whether of all records or of a single one
    virtual void AfterFullRefresh() {}
    virtual void OnItemsChanged() {}  ///< called when items have got new neighbours, for instance to link them for the arrow keys
    virtual void OnContentSized() {}  ///< called during a layout: the content has its new size, but the items aren't placed yet
    virtual void OnScrolled();
    virtual void OnDragged() {}  ///< called after each step of a drag
    /// Called when the container has become ready (`IsReady`): jumps to the record or position to which it was asked to scroll before. Derived
    /// classes may add targets of their own, such as a page.
    virtual void GoWhereAsked();

    void OnInit() override;
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;

    virtual void OnWheel(FPointerEventData& eventData) { scroll_.OnScroll(eventData); }

    /// True if the container can refresh and scroll immediately. Otherwise it is disabled or was just enabled, and stores such requests for later.
    bool IsReady() const { return IsActiveAndEnabled() && !isWaiting_; }
    /// Drops the requests to scroll that are stored until the container is ready (`IsReady`).
    void ForgetWishes() {
        askedIndex_.reset();
        askedPosition_.reset();
    }
    /// Carries out a requested layout immediately, so that the container can scroll to records that were just added.
    void FinishPendingLayout();
    /// Glides to the nearest item, so that it begins at the edge of the view. Called after a scroll. No-op at the end of the content.
    void SnapToEdge();
    /// Returns how far the content has to move to bring a point from the beginning of the view to the middle.
    Vector2 HalfView() const;
    float PreferredSize(int axis, Vector2 content) const;
    engine::RectTransform& Content() const { return *content_; }
    engine::RectTransform& View() const { return *view_; }

    // --- Items shown: `items_[i]` shows the layout index `first_ + i` ---
    const Widgets& Items() const { return items_; }
    int FirstIndex() const { return first_; }
    int PositionOf(const UWidget& item) const;  ///< the item's position in `Items()`; -1 if the item isn't shown
    void InsertItem(int index);  ///< makes an item for a record that was just added
    void RemoveItem(int index);
    void DropItems();  ///< destroys all items, also the unused ones in the pool
    void RebuildWindow() { rebuildsWindow_ = true; }  ///< only for virtual containers: the next layout fills all items in view anew
    /// Lowers `last` to the last existing layout index if it is greater. False if no index is left between `first` and `last`.
    bool LimitWindow(int& first, int& last) const;
    void RefreshSortingOrder();
    virtual void RefreshOffset();

    UBaseLayoutTool& layout_;
    UBaseScrollTool& scroll_;
    UTemplateTool templateTool_;
    UMaskTool maskTool_;
    UOffsetTool offsetTool_;
    UParentPopupTool parentPopupTool_;
    bool forceVirtual_ = false;  ///< only the records in view have an item, whatever the other settings say

private:
    // --- ItemContainer.cpp: lifetime and refreshes ---
    void MakeView();
    void DecideMode();
    void OnItemTaken(int templateIndex, UWidget* item);
    void ProcessDirty();
    engine::Routine NextFrame(void (ItemContainer::*step)());

    // --- ItemContainerWindow.cpp: which records have an item ---
    static int TemplateIdOf(const UWidget& item);
    UWidget* TakeItem(int index);
    void Redraw(size_t position);
    void Release(size_t position);
    void ReleaseAll();
    void ShowAll();
    void ShowWindow(bool isForced);
    void Regroup(int first, int last);
    static void LeaveRecord(UWidget& item);
    void LeaveRecordsOutside(int first, int last);
    void Fill(size_t position);
    void PutInOrder(size_t position);

    // --- ItemContainerLayout.cpp: sizes and places of the items ---
    float VirtualSize(int index, int axis, float crossSize);
    float Measure(int index, float crossSize);
    void ForgetSize(int index);
    void ForgetSizes();
    void OnLanguageChanged();
    bool FollowSize();
    void AdaptSelf();

    // --- ItemContainerScroll.cpp ---
    void OnSetScrollType();

    bool enabledVirtual_ = true, enabledDynamicVirtual_ = false;
    bool selfAdaptive_ = false;
    UPoolTool poolTool_;
    Ref<engine::RectTransform> view_, content_;

    bool isVirtual_ = false;
    Widgets items_;
    int first_ = 0;
    Vector2 knownSize_;  ///< the container's size in the last layout

    bool isShowing_ = false;  ///< true while items are being filled with records: a refresh then has to wait for the next frame
    bool rebuildsWindow_ = false;  ///< true: the next layout fills all items in view anew, not only those that enter the view
    bool hasReportedTemplate_ = false;

    bool dataDirty_ = false;  ///< true: a refresh was asked for before the container was ready (`IsReady`)
    /// True after enabling, while the refresh waits for the next frame. Only then the container has the size at which its records are measured.
    bool isWaiting_ = false;
    engine::RoutineHandle later_;
    std::optional<int> askedIndex_;  ///< the record to scroll to when the container is ready (`IsReady`)
    std::optional<Vector2> askedPosition_;  ///< the position to scroll to when the container is ready (`IsReady`)
};

}  // namespace Lumora
