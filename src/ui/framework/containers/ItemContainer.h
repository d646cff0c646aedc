// The base of lists, trees and tables: shows records as items made from templates, and scrolls them.
//
// It knows records by their index in the layout only. Each kind says which record stands there, and how it is shown: a tree leaves some
// out, a loop repeats them.
//
// A virtual container has items for the part in view alone, its window; what leaves at one end comes back at the other. Any other has one
// for each record. `RefreshList` shows the records anew; scrolling changes the ends of the window.
//
// What is asked of a container that is off is remembered: once it is on again, one refresh follows, and one jump to where it was sent.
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

/// Which items cover which.
enum class EItemSortingOrder {
    Ascending,   ///< later ones the earlier ones
    Descending,
    Arched,      ///< one is on top, the others lie the deeper the farther they are from it
    Selected,    ///< the selected one is on top
};
ENUM_NAMES(EItemSortingOrder, Ascending, Descending, Arched, Selected)

class ItemContainer : public UWidget, public ILayoutWidget, public IBubbleDraggable, public IScrollable, public IOffsetable, public ICheckedWidget {
public:
    // --- Its items ---
    void RefreshList();
    virtual void RefreshElement(int index);  ///< one record
    bool IsVirtual() const { return isVirtual_; }
    EItemSortingOrder itemSortingOrder = EItemSortingOrder::Ascending;  ///< of a virtual container
    EPoolMode PoolMode() const { return poolTool_.PoolMode(); }
    void SetPoolMode(EPoolMode mode) { poolTool_.SetPoolMode(mode); }
    void RegisterToSetToPoolEvent(const engine::Callback<int, UWidget*>& listener) { poolTool_.onSetToPool.AddListener(listener); }
    void UnRegisterToSetToPoolEvent(const engine::Callback<int, UWidget*>& listener) { poolTool_.onSetToPool.RemoveListener(listener); }
    /// Where the layout has put it; zero for one that it doesn't know. These two speak of indices in the layout.
    virtual FItemRect GetCachedTransAtIndex(int index) const;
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
    virtual void GoToIndex(int index, bool isInstant);  ///< -1: the last one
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
    bool SelfAdaptive() const { return selfAdaptive_; }  ///< takes the size that its items ask for
    void SetSelfAdaptive(bool isOn);

    // --- Coming and going ---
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
    /// Tools of the derived class: which layout, which way of scrolling.
    ItemContainer(UBaseLayoutTool& layout, UBaseScrollTool& scroll) : layout_(layout), scroll_(scroll) {}

    // --- What each kind says ---
    virtual int ItemCount() const = 0;  ///< in the layout
    virtual bool HasItem(int index) const { return index >= 0 && index < ItemCount(); }
    virtual int DataIndexOf(int layoutIndex) const { return layoutIndex; }
    /// The place of a record in the layout, -1 standing for the last one. None while it has no place.
    virtual std::optional<int> LayoutIndexOf(int index) const { return index < 0 ? ItemCount() - 1 : index; }
    /// Null for records without a template and a size of their own.
    virtual IBaseItem* BaseItemAt(int index) const = 0;
    virtual void RenderItem(UWidget& item, int index) = 0;
    /// For buttons: with it their item goes on, whatever its index. Null: with none.
    virtual std::shared_ptr<const void> RecordAt(int index) const { return nullptr; }
    virtual void RenderForMeasure(UWidget& item, int index) {}
    virtual void OnItemPooled(UWidget& item) {}
    // What items are copied from, and whether it is there.
    virtual int SourceCount() const { return templateTool_.Count(); }
    virtual const UWidget* SourceOf(int templateIndex) const;
    virtual bool CanShow() const { return templateTool_.IsValid(); }
    /// The items that show now; false when there are none.
    [[nodiscard]] virtual bool TryGetWindow(int& first, int& last) const;
    virtual void PlaceItem(int index, UWidget& item) const { layout_.SetVirtualItem(index, item); }
    /// Where the content has to stand to show it.
    virtual Vector2 TargetOf(int index) const { return layout_.GetTargetOffsetAtIndexWithPadding(index); }
    /// Which of the shown items lies on top of the others; -1 for none.
    virtual int TopPosition() const { return -1; }
    virtual int SelectedPosition() const { return -1; }
    virtual float PreferredSize(int axis) const { return PreferredSize(axis, layout_.PreferredSize()); }
    int TemplateOf(int index);
    bool HasIndependentItems() const;  ///< that take a line of their own

    // --- Moments ---
    virtual void OnContainerInit() {}  ///< its tools are ready
    virtual void BeforeRefresh() {}
    virtual void AfterRefresh() {}     ///< of the whole list or of one element
    virtual void AfterFullRefresh() {}
    virtual void OnItemsChanged() {}   ///< others show than before
    virtual void OnContentSized() {}   ///< before the items are placed
    virtual void OnScrolled();
    virtual void OnDragged() {}        ///< the content has followed the finger
    /// The one jump that was asked for while it was off. Others may know of stronger wishes.
    virtual void GoWhereAsked();

    void OnInit() override;
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;
    void ClearEvent() override;

    virtual void OnWheel(FPointerEventData& eventData) { scroll_.OnScroll(eventData); }

    /// On, and not waiting for its first refresh.
    bool IsReady() const { return IsActiveAndEnabled() && !isWaiting_; }
    void ForgetWishes() {
        askedIndex_.reset();
        askedPosition_.reset();
    }
    void SnapToEdge();  ///< comes to rest with an item at the edge of the view
    Vector2 HalfView() const;  ///< from an item's place at the view's edge to its middle
    float PreferredSize(int axis, Vector2 content) const;
    engine::RectTransform& Content() const { return *content_; }
    engine::RectTransform& View() const { return *view_; }

    // --- Items shown: `items_[i]` shows index `first_ + i` ---
    const Widgets& Items() const { return items_; }
    int FirstIndex() const { return first_; }
    int PositionOf(const UWidget& item) const;  ///< in `Items()`; -1 when it doesn't show
    void InsertItem(int index);  ///< for a record that has just come
    void RemoveItem(int index);
    void DropItems();      ///< the hidden ones, too
    void RebuildWindow() { rebuildsWindow_ = true; }  ///< with the next layout
    bool LimitWindow(int& first, int& last) const;
    void RefreshSortingOrder();
    virtual void RefreshOffset();

    UBaseLayoutTool& layout_;
    UBaseScrollTool& scroll_;
    UTemplateTool templateTool_;
    UMaskTool maskTool_;
    UOffsetTool offsetTool_;
    UParentPopupTool parentPopupTool_;
    bool forceVirtual_ = false;

private:
    // --- ItemContainer.cpp: its life, and when it shows its records ---
    void MakeView();
    void DecideMode();
    void OnItemTaken(int templateIndex, UWidget* item);
    void ProcessDirty();
    engine::Routine NextFrame(void (ItemContainer::*step)());

    // --- ItemContainerWindow.cpp: which of them have an item ---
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

    // --- ItemContainerLayout.cpp: how large they are, and where they stand ---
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
    Vector2 knownSize_;

    bool isShowing_ = false;      ///< items are on their way: a refresh has to wait
    bool rebuildsWindow_ = false; ///< at the next placing: all of it, not only what has changed
    bool hasReportedTemplate_ = false;

    bool dataDirty_ = false;      ///< it was off when the records changed
    bool isWaiting_ = false;      ///< for the layout around it, before it measures
    engine::RoutineHandle later_;
    std::optional<int> askedIndex_;
    std::optional<Vector2> askedPosition_;
};

}  // namespace Lumora
