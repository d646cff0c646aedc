// The base of lists, trees and tables: shows records as items, which are copies of templates, and scrolls them.
//
// This class knows a record only by its layout index: its number among the items that are laid out. Each derived class decides which record stands at
// a layout index, and how it is shown: a tree leaves out what is inside closed nodes, a loop list repeats its records.
//
// A virtual container has items only for the records in view, its window: an item that leaves at one end is reused at the other. Any other container
// has one item for each record. `RefreshList` shows all records anew; scrolling only moves the window.
//
// While a container is disabled, it only remembers what is asked of it. When it is enabled again, it refreshes once, and jumps once to where it was
// asked to scroll.
#pragma once

#include <memory>
#include <optional>

#include "ui/framework/containers/IOffsetable.h"
#include "ui/framework/containers/Items.h"
#include "ui/framework/containers/UBaseLayoutTool.h"
#include "ui/framework/containers/UBaseScrollTool.h"
#include "ui/framework/containers/UMaskTool.h"
#include "ui/framework/containers/UOffsetTool.h"
#include "ui/framework/containers/UParentPopupTool.h"
#include "ui/framework/containers/UPoolTool.h"
#include "ui/framework/containers/UTemplateTool.h"
#include "ui/framework/core/CanvasUpdateMgr.h"
#include "ui/framework/widgets/IBubbleDraggable.h"
#include "ui/framework/widgets/IScrollable.h"
#include "ui/framework/widgets/UWidget.h"
#include "ui/framework/widgets/WidgetCheck.h"

namespace Lumora {

/// Which items are drawn over which.
enum class EItemSortingOrder {
    Ascending,  ///< later items over earlier ones
    Descending,  ///< earlier items over later ones
    Arched,  ///< one item is on top; the farther another is from it, the lower it lies
    Selected,  ///< like `Ascending`, but with the selected item on top
};
ENUM_NAMES(EItemSortingOrder, Ascending, Descending, Arched, Selected)

class ItemContainer : public UWidget, public ILayoutWidget, public IBubbleDraggable, public IScrollable, public IOffsetable, public ICheckedWidget {
public:
    // --- Items ---
    void RefreshList();
    virtual void RefreshElement(int index);  ///< shows one record anew
    /// True if "enabledVirtual" is on, the container scrolls along one axis, and it has a mask. Loop lists always are virtual.
    bool IsVirtual() const { return isVirtual_; }
    EItemSortingOrder itemSortingOrder = EItemSortingOrder::Ascending;  ///< virtual containers only
    EPoolMode PoolMode() const { return poolTool_.PoolMode(); }
    void SetPoolMode(EPoolMode mode) { poolTool_.SetPoolMode(mode); }
    void RegisterToSetToPoolEvent(const engine::Callback<int, UWidget*>& listener) { poolTool_.onSetToPool.AddListener(listener); }
    void UnRegisterToSetToPoolEvent(const engine::Callback<int, UWidget*>& listener) { poolTool_.onSetToPool.RemoveListener(listener); }
    /// Returns where the layout has placed the item at a layout index; all zero if there is none.
    virtual FItemRect GetCachedTransAtIndex(int index) const;
    /// Gives the layout indices of the first and the last item in view; false if there is none.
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
    virtual void GoToIndex(int index, bool isInstant);  ///< -1: to the last record
    void StopScroll() override;
    void SetScrollDisabled(bool isDisabled) override;
    Vector2 NormalizedScrollPosition() const override { return scroll_.NormalizedPosition(); }
    void SetNormalizedScrollPosition(Vector2 position) override { scroll_.SetNormalizedPosition(position); }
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
    bool SelfAdaptive() const { return selfAdaptive_; }  ///< the container takes the size that its items need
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
    /// The two tools are members of the derived class, which thereby chooses how items are laid out and scrolled.
    ItemContainer(UBaseLayoutTool& layout, UBaseScrollTool& scroll) : layout_(layout), scroll_(scroll) {}

    // --- What each kind of container decides. An index is a layout index, unless the comment says otherwise ---
    virtual int ItemCount() const = 0;  ///< how many layout indices there are
    virtual bool HasItem(int index) const { return index >= 0 && index < ItemCount(); }
    /// Returns the position in the container's data of the record at a layout index.
    virtual int DataIndexOf(int layoutIndex) const { return layoutIndex; }
    /// Returns the layout index of the record at position `index` of the data; -1 stands for the last record. Empty if the record isn't laid out.
    virtual std::optional<int> LayoutIndexOf(int index) const { return index < 0 ? ItemCount() - 1 : index; }
    /// Returns the record at an index. Null if there is none, and always in tables, whose records have neither a template nor a size of their own.
    virtual IBaseItem* BaseItemAt(int index) const = 0;
    virtual void RenderItem(UWidget& item, int index) = 0;
    /// Returns what identifies the record: in a refresh, the button that shows a record goes on showing it, even at another index. Null: the item
    /// isn't kept for its record.
    virtual std::shared_ptr<const void> RecordAt(int index) const { return nullptr; }
    virtual void RenderForMeasure(UWidget& item, int index) {}  ///< fills an item only to measure it
    virtual void OnItemPooled(UWidget& item) {}
    // The templates from which items are copied. While `CanShow` is false, refreshes show nothing.
    virtual int SourceCount() const { return templateTool_.Count(); }
    virtual const UWidget* SourceOf(int templateIndex) const;
    virtual bool CanShow() const { return templateTool_.IsValid(); }
    /// Gives the first and the last index that need an item; false if none does.
    [[nodiscard]] virtual bool TryGetWindow(int& first, int& last) const;
    virtual void PlaceItem(int index, UWidget& item) const { layout_.SetVirtualItem(index, item); }
    /// Returns the position of the content that brings an item into view.
    virtual Vector2 TargetOf(int index) const { return layout_.GetTargetOffsetAtIndexWithPadding(index); }
    // Positions in `Items()`, -1 if there is none: the item on top in the order `Arched`, and the selected one.
    virtual int TopPosition() const { return -1; }
    virtual int SelectedPosition() const { return -1; }
    virtual float PreferredSize(int axis) const { return PreferredSize(axis, layout_.PreferredSize()); }
    int TemplateOf(int index);
    bool HasIndependentItems() const;  ///< some template has `IndependentLayout`: its items take a whole line

    // --- Hooks for derived classes ---
    virtual void OnContainerInit() {}  ///< the tools are initialised
    virtual void BeforeRefresh() {}
    virtual void AfterRefresh() {}  ///< after a refresh of all records or of one
    virtual void AfterFullRefresh() {}
    virtual void OnItemsChanged() {}  ///< other items are shown than before
    virtual void OnContentSized() {}  ///< the content has its new size; the items aren't placed yet
    virtual void OnScrolled();
    virtual void OnDragged() {}  ///< the content has followed the finger
    /// Jumps to the index or position that was asked for while the container was disabled. Derived classes may add targets of their own, such as a
    /// page.
    virtual void GoWhereAsked();

    void OnInit() override;
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;

    virtual void OnWheel(FPointerEventData& eventData) { scroll_.OnScroll(eventData); }

    /// True if the container is enabled, and its first refresh isn't waiting for the next frame.
    bool IsReady() const { return IsActiveAndEnabled() && !isWaiting_; }
    /// Drops the scroll targets that were asked for while the container was disabled.
    void ForgetWishes() {
        askedIndex_.reset();
        askedPosition_.reset();
    }
    void SnapToEdge();  ///< scrolls on until an item begins at the edge of the view
    /// Returns what to add to a content position that brings an item to the edge of the view, to bring it to the middle instead.
    Vector2 HalfView() const;
    float PreferredSize(int axis, Vector2 content) const;
    engine::RectTransform& Content() const { return *content_; }
    engine::RectTransform& View() const { return *view_; }

    // --- Items shown: `items_[i]` shows the layout index `first_ + i` ---
    const Widgets& Items() const { return items_; }
    int FirstIndex() const { return first_; }
    int PositionOf(const UWidget& item) const;  ///< in `Items()`; -1 if the item isn't shown
    void InsertItem(int index);  ///< for a record that was just added
    void RemoveItem(int index);
    void DropItems();  ///< destroys all items, also the unused ones in the pool
    void RebuildWindow() { rebuildsWindow_ = true; }  ///< the next layout shows all items anew
    /// Keeps a range within the existing records; false if nothing is left of it.
    bool LimitWindow(int& first, int& last) const;
    void RefreshSortingOrder();
    virtual void RefreshOffset();

    UBaseLayoutTool& layout_;
    UBaseScrollTool& scroll_;
    UTemplateTool templateTool_;
    UMaskTool maskTool_;
    UOffsetTool offsetTool_;
    UParentPopupTool parentPopupTool_;
    bool forceVirtual_ = false;  ///< virtual whatever the other settings are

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

    bool isShowing_ = false;  ///< items are being filled, so a refresh has to wait for the next frame
    bool rebuildsWindow_ = false;  ///< the next layout shows all items anew, not only those that enter the view
    bool hasReportedTemplate_ = false;

    bool dataDirty_ = false;  ///< a refresh was asked for while the container was disabled
    bool isWaiting_ = false;  ///< just enabled: measures its records in the next frame, after the layout around it
    engine::RoutineHandle later_;
    std::optional<int> askedIndex_;  ///< asked for while the container was disabled, like `askedPosition_`
    std::optional<Vector2> askedPosition_;
};

}  // namespace Lumora
