#include "ui/framework/containers/ItemContainer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "ui/framework/containers/QuietLayout.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/core/Mark.h"
#include "ui/framework/core/Utils.h"
#include "ui/framework/widgets/EventListeners.h"
#include "ui/framework/widgets/LayoutHost.h"

namespace Lumora {

namespace {

/// Under which template an item goes back to the pool. Rows of tables have but one.
int TemplateIdOf(const UWidget& item) {
    const auto* button = dynamic_cast<const UButton*>(&item);
    return button ? button->itemId : 0;
}

engine::RectTransform& MakeRect(const char* name, engine::Object& parent) {
    return dynamic_cast<engine::RectTransform&>(Utils::CreateUIObject(name, &parent).GetTransform());
}

}  // namespace

// --- Its life ---

void ItemContainer::OnInit() {
    UWidget::OnInit();
    templateTool_.Init();
    MakeView();
    poolTool_.Init(SourceCount());
    poolTool_.onGetFromPool.AddListener({this, &ItemContainer::OnItemTaken});
    poolTool_.onSetToPool.AddListener({this, [this](int, UWidget* item) { OnItemPooled(*item); }});
    maskTool_.Init(this, view_.Get());
    scroll_.Init(this, view_.Get(), content_.Get(), {this, &ItemContainer::OnSetScrollType});
    layout_.Init(this, view_.Get(), content_.Get());
    offsetTool_.Init(this, {this, &ItemContainer::RefreshOffset});
    parentPopupTool_.widget = this;
    DecideMode();
    scroll_.onValueChanged.AddListener({this, [this](Vector2) { OnScrolled(); }});
    OnContainerInit();
}

void ItemContainer::OnItemTaken(int, UWidget* item) {
    item->SetActive(true);  // its template may lie hidden in the same tree
    item->SetBindingLayoutWidget(this);
}

/// What a template shows in its view is there for whoever draws it.
void ItemContainer::MakeView() {
    engine::Object* view = GetObject().FindChild(Defines::NAME_VIEW);
    view_ = view ? dynamic_cast<engine::RectTransform*>(&view->GetTransform()) : &MakeRect(Defines::NAME_VIEW, GetObject());
    const std::vector<engine::Object*> shown = view_->GetObject().Children();
    for (engine::Object* child : shown) engine::Destroy(child);
    view_->SetAnchors({0, 0}, {1, 1});
    view_->SetAnchoredPosition({});
    view_->SetSizeDelta({});

    content_ = &MakeRect(Defines::NAME_CONTENT, view_->GetObject());
    content_->SetPivot({0, 1});
    content_->SetAnchors({0, 1}, {0, 1});
    content_->SetAnchoredPosition({});
    content_->SetSize(RectSize());
}

void ItemContainer::DecideMode() {
    isVirtual_ = forceVirtual_ || (enabledVirtual_ && scroll_.IsSingleScroll() && maskTool_.MaskType() != EMaskType::None);
    layout_.isVirtual = isVirtual_;
    layout_.virtualSetSize = offsetTool_.enabledOffset;
    layout_.onGetVirtualSize = [this](int index, int axis, float crossSize) { return VirtualSize(index, axis, crossSize); };
}

void ItemContainer::OnSetScrollType() {
    if (scroll_.IsScrollable()) {
        ScrollEventListener::Get(GetObject()).onScroll = {this, &ItemContainer::OnWheel};
        DragEventListener& drags = DragEventListener::Get(GetObject());
        drags.onInitDrag = {this, &ItemContainer::OnBubbleInitDrag};
        drags.onBeginDrag = {this, &ItemContainer::OnBubbleBeginDrag};
        drags.onDrag = {this, &ItemContainer::OnBubbleDrag};
        drags.onEndDrag = {this, &ItemContainer::OnBubbleEndDrag};
    } else if (HasStarted()) {
        ScrollEventListener::Remove(GetObject());
        DragEventListener::Remove(GetObject());
    }
}

void ItemContainer::OnEnableInRuntime() {
    UWidget::OnEnableInRuntime();
    // Records are measured in the width that the layout around the container gives it.
    isWaiting_ = dataDirty_ && isVirtual_ && enabledDynamicVirtual_;
    if (isWaiting_) later_ = Start(NextFrame(&ItemContainer::ProcessDirty));
    else ProcessDirty();
}

engine::Routine ItemContainer::NextFrame(void (ItemContainer::*step)()) {
    co_await engine::NextFrame();
    (this->*step)();
}

void ItemContainer::ProcessDirty() {
    isWaiting_ = false;
    if (dataDirty_) RefreshList();
    GoWhereAsked();
    scroll_.Enable();
    offsetTool_.Enable();
}

void ItemContainer::GoWhereAsked() {
    const std::optional<int> index = std::exchange(askedIndex_, {});
    const std::optional<Vector2> position = std::exchange(askedPosition_, {});
    if (index) GoToIndex(*index, true);
    else if (position) GoToPos(*position, true);
}

void ItemContainer::OnDisableInRuntime() {
    if (later_.IsRunning()) dataDirty_ = true;
    later_.Stop();
    isWaiting_ = false;
    scroll_.Disable();
    UWidget::OnDisableInRuntime();
}

void ItemContainer::OnWidgetDestroy() {
    scroll_.End();
    offsetTool_.End();
    maskTool_.End();
    layout_.End();
    poolTool_.OnDestroy();
    items_.clear();
    UWidget::OnWidgetDestroy();
}

void ItemContainer::ClearEvent() {
    UWidget::ClearEvent();
    for (auto* drags : {&onInitDrag, &onBeginDrag, &onDrag, &onEndDrag}) drags->ClearListener();
}

void ItemContainer::FindMistakes(const Report& report) const {
    templateTool_.FindMistakes(report);
    maskTool_.FindMistakes(report);
}

// --- Showing records ---

void ItemContainer::RefreshList() {
    if (!IsReady()) {
        dataDirty_ = true;
        return;
    }
    if (isShowing_) {  // asked for by somebody who was just shown an item
        if (!later_.IsRunning()) later_ = Start(NextFrame(&ItemContainer::RefreshList));
        return;
    }
    dataDirty_ = false;
    hasReportedTemplate_ = false;
    BeforeRefresh();
    if (!CanShow()) return;
    if (isVirtual_) RebuildWindow();
    else ShowAll();
    CanvasUpdateMgr::ForceRebuildLayoutImmediate(this);
    AfterRefresh();
    AfterFullRefresh();
}

void ItemContainer::RefreshElement(int index) {
    if (!IsReady()) {
        dataDirty_ = true;
        return;
    }
    if (!CanShow()) return;
    BeforeRefresh();
    for (size_t i = 0; i < items_.size() && !(isVirtual_ && enabledDynamicVirtual_); ++i)
        if (DataIndexOf(first_ + static_cast<int>(i)) == index) Redraw(i);
    AfterRefresh();
}

/// It may need another template by now.
void ItemContainer::Redraw(size_t position) {
    const int index = first_ + static_cast<int>(position);
    UWidget* item = items_[position].Get();
    if (!item || !HasItem(index)) return;
    if (TemplateIdOf(*item) != TemplateOf(index)) {
        poolTool_.AddToBuffer(TemplateIdOf(*item), *item);
        item = TakeItem(index);
        items_[position] = item;
        poolTool_.SetToPool();
        PutInOrder(position);
        if (isVirtual_) PlaceItem(index, *item);
        if (isVirtual_ && offsetTool_.enabledOffset) RefreshOffset();
        OnItemsChanged();
    }
    RenderItem(*item, index);
}

const UWidget* ItemContainer::SourceOf(int templateIndex) const { return templateTool_.GetItem(templateIndex); }

int ItemContainer::TemplateOf(int index) {
    const IBaseItem* record = BaseItemAt(index);
    if (!record || (record->tIndex >= 0 && record->tIndex < templateTool_.Count())) return record ? record->tIndex : 0;
    if (!std::exchange(hasReportedTemplate_, true))
        engine::LogErrorAt(this, "record {} (id \"{}\") asks for template {}, and there are {}", index, record->id, record->tIndex, templateTool_.Count());
    return 0;
}

UWidget* ItemContainer::TakeItem(int index) {
    const int id = TemplateOf(index);
    UWidget* item = poolTool_.GetFromPool(id, *SourceOf(id), &content_->GetObject());
    if (auto* button = dynamic_cast<UButton*>(item)) button->itemId = id;
    return item;
}

void ItemContainer::Release(size_t position) {
    if (UWidget* item = items_[position].Get()) poolTool_.AddToBuffer(TemplateIdOf(*item), *item);
    items_.erase(items_.begin() + static_cast<std::ptrdiff_t>(position));
}

void ItemContainer::ReleaseAll() {
    while (!items_.empty()) Release(items_.size() - 1);
}

void ItemContainer::DropItems() {
    ReleaseAll();
    poolTool_.ClearPool();
}

void ItemContainer::ShowAll() {
    Mark showing(isShowing_);
    ReleaseAll();
    first_ = 0;
    for (int i = 0; HasItem(i) && !IsTornDown(); ++i) {
        UWidget* item = TakeItem(i);
        item->GetObject().MoveToLast();
        items_.emplace_back(item);
        RenderItem(*item, i);
    }
    poolTool_.SetToPool();
    OnItemsChanged();
}

bool ItemContainer::TryGetWindow(int& first, int& last) const {
    return layout_.TryGetIndexFromViewRange(scroll_.GetContentViewRange(), first, last) && LimitWindow(first, last);
}

/// Somebody may have taken records away without a refresh.
bool ItemContainer::LimitWindow(int& first, int& last) const {
    last = std::min(last, ItemCount() - 1);
    return first <= last;
}

void ItemContainer::RebuildWindow() {
    rebuildsWindow_ = true;
    ReleaseAll();
}

void ItemContainer::ShowWindow(bool isForced) {
    if (isShowing_ || !layout_.ValidCacheTrans() || !IsActiveAndEnabled()) return;
    int first, last;
    if (!TryGetWindow(first, last)) {
        ReleaseAll();
        poolTool_.SetToPool();
        return;
    }
    const auto shownLast = [this] { return first_ + static_cast<int>(items_.size()) - 1; };
    if (!isForced && !items_.empty() && first == first_ && last == shownLast()) {
        poolTool_.SetToPool();
        if (itemSortingOrder == EItemSortingOrder::Arched) RefreshSortingOrder();
        return;
    }

    QuietLayout quiet(this);
    Mark showing(isShowing_);
    if (isForced || last < first_ || first > shownLast()) ReleaseAll();
    while (!items_.empty() && shownLast() > last) Release(items_.size() - 1);
    for (; !items_.empty() && first_ < first; ++first_) Release(0);

    // Each item keeps its index while the others come.
    const size_t stayed = items_.size(), before = stayed > 0 ? static_cast<size_t>(first_ - first) : 0;
    items_.insert(items_.begin(), before, {});
    first_ = first;
    items_.resize(static_cast<size_t>(last - first + 1));
    for (size_t i = 0; i < items_.size(); ++i)
        if (i < before || i >= before + stayed) Fill(i);
    poolTool_.SetToPool();
    RefreshSortingOrder();
    OnItemsChanged();
}

void ItemContainer::Fill(size_t position) {
    const int index = first_ + static_cast<int>(position);
    UWidget* item = HasItem(index) ? TakeItem(index) : nullptr;
    if (!item) return;
    items_[position] = item;
    if (!enabledDynamicVirtual_) PlaceItem(index, *item);
    RenderItem(*item, index);
    if (enabledDynamicVirtual_) PlaceItem(index, *item);
}

int ItemContainer::PositionOf(const UWidget& item) const {
    const auto found = std::find(items_.begin(), items_.end(), &item);
    return found == items_.end() ? -1 : static_cast<int>(found - items_.begin());
}

/// The layout of a container that isn't virtual follows the order of its children, and pooled ones lie between them.
void ItemContainer::PutInOrder(size_t position) {
    engine::Object& object = items_[position]->GetObject();
    const bool isFirst = position == 0;
    const size_t neighbour = isFirst ? 1 : position - 1;
    if (neighbour >= items_.size() || !items_[neighbour]) return;
    int place = items_[neighbour]->GetObject().SiblingIndex() + (isFirst ? 0 : 1);
    if (object.SiblingIndex() < place) --place;
    object.SetSiblingIndex(place);
}

void ItemContainer::InsertItem(int index) {
    if (isVirtual_ || !IsReady() || isShowing_) return RefreshList();
    if (!CanShow()) return;
    const size_t position = static_cast<size_t>(index);
    UWidget* item = TakeItem(index);
    items_.emplace(items_.begin() + index, item);
    PutInOrder(position);
    RenderItem(*item, index);
    OnItemsChanged();
}

void ItemContainer::RemoveItem(int index) {
    if (isVirtual_ || !IsReady() || isShowing_) return RefreshList();
    if (!CanShow()) return;
    Release(static_cast<size_t>(index));
    poolTool_.SetToPool();
    OnItemsChanged();
}

void ItemContainer::RefreshSortingOrder() {
    const int count = static_cast<int>(items_.size()), top = itemSortingOrder == EItemSortingOrder::Arched ? TopPosition() : -1;
    const auto toFront = [this](int position) {
        if (UWidget* item = items_[static_cast<size_t>(position)].Get()) item->GetObject().MoveToLast();
    };
    const auto toBack = [this](int position) {
        if (UWidget* item = items_[static_cast<size_t>(position)].Get()) item->GetObject().MoveToFirst();
    };
    if (top >= 0 && top < count) {
        toFront(top);
        for (int away = 1; away < count; ++away) {
            if (top - away >= 0) toBack(top - away);
            if (top + away < count) toBack(top + away);
        }
    } else if (itemSortingOrder == EItemSortingOrder::Descending) {
        for (int i = 0; i < count; ++i) toBack(i);
    } else {
        for (int i = 0; i < count; ++i) toFront(i);
        const int selected = itemSortingOrder == EItemSortingOrder::Selected ? SelectedPosition() : -1;
        if (selected >= 0 && selected < count) toFront(selected);
    }
}

void ItemContainer::RefreshOffset() {
    if (layout_.ValidCacheTrans()) offsetTool_.DoGeneralOffset(items_, first_, *content_, *view_, layout_);
}

// --- Measuring records ---

float ItemContainer::VirtualSize(int index, int axis, float crossSize) {
    const int templates = templateTool_.Count();
    const Vector2 size = templates > 0 ? templateTool_.GetSize(templates == 1 ? 0 : TemplateOf(index)) : Vector2{};
    IBaseItem* record = enabledDynamicVirtual_ && axis == layout_.MainAxis() ? BaseItemAt(index) : nullptr;
    if (!record || record->size == -1) return axis == 0 ? size.x : size.y;
    if (record->size == 0) record->size = Measure(index, crossSize);
    return record->size;
}

/// Shows it to find out, unseen.
float ItemContainer::Measure(int index, float crossSize) {
    QuietLayout quiet(this);
    Mark showing(isShowing_);
    UWidget* item = TakeItem(index);
    if (!item) return 0;
    if (crossSize >= 0) layout_.MainAxis() == 0 ? item->SetSizeY(crossSize) : item->SetSizeX(crossSize);
    RenderForMeasure(*item, index);
    const float size = item->GetTargetSize(layout_.MainAxis(), crossSize);
    poolTool_.AddToBuffer(TemplateIdOf(*item), *item);
    return size;
}

void ItemContainer::OnRectChanged() {
    UWidget::OnRectChanged();
    if (!IsInit() || !IsActiveAndEnabled() || !layout_.ValidCacheTrans() || knownSize_ == RectSize()) return;
    knownSize_ = RectSize();
    if (!isVirtual_) return;
    movesWindow_ = true;
    if (enabledDynamicVirtual_ && (layout_.HasFillAlignment() || HasIndependentItems())) {
        for (int i = 0; i < ItemCount(); ++i)
            if (IBaseItem* record = BaseItemAt(i); record && record->size != -1) record->size = 0;
        rebuildsWindow_ = true;
    }
    if (!CanvasUpdateMgr::IsRebuildingLayout()) CanvasUpdateMgr::ForceRebuildLayoutImmediate(this);
}

// --- Layout ---

FItemRect ItemContainer::GetCachedTransAtIndex(int index) const {
    return index >= 0 && index < layout_.ChildrenCount() ? layout_.GetCachedTrans(index) : FItemRect{};
}

bool ItemContainer::TryGetVisualRange(int& first, int& last) const {
    return layout_.TryGetIndexFromViewRange(scroll_.GetContentViewRange(), first, last);
}

void ItemContainer::CalculateLayout() {
    if (dataDirty_) return;
    scroll_.PrepareLayout();
    layout_.virtualNum = ItemCount();
    layout_.virtualSameSize = !enabledDynamicVirtual_ && templateTool_.Count() == 1;
    layout_.PrepareLayout();
    layout_.CalculateLayout();
}

void ItemContainer::SetLayout() {
    if (dataDirty_) return;
    AdaptSelf();
    const Vector2 size = layout_.PreferredSize();
    switch (scroll_.ScrollType()) {
        case EScrollType::None: content_->SetSize(RectSize()); break;
        case EScrollType::Horizontal: content_->SetWidth(size.x); break;
        case EScrollType::Vertical: content_->SetHeight(size.y); break;
        case EScrollType::Both: content_->SetSize(size); break;
    }
    OnContentSized();
    layout_.SetLayout();
    scroll_.FinishLayout();
    if (isVirtual_) {
        const bool isForced = std::exchange(rebuildsWindow_, false), isMoved = std::exchange(movesWindow_, false);
        if (isForced || isMoved) ShowWindow(isForced);
        for (size_t i = 0; i < items_.size(); ++i)
            if (UWidget* item = items_[i].Get()) PlaceItem(first_ + static_cast<int>(i), *item);
    }
    if (offsetTool_.enabledOffset) RefreshOffset();
}

float ItemContainer::PreferredSize(int axis, Vector2 content) const {
    const Vector2 around = view_ ? RectSize() - view_->GetRect().Size() : Vector2{};
    return axis == 0 ? content.x + around.x : content.y + around.y;
}

void ItemContainer::SetSelfAdaptive(bool isOn) {
    if (std::exchange(selfAdaptive_, isOn) != isOn) AdaptSelf();
}

void ItemContainer::AdaptSelf() {
    if (selfAdaptive_) TakeTargetSize(*this);
}

// --- Scrolling ---

void ItemContainer::OnScrolled() {
    if (isVirtual_) ShowWindow(false);
    if (offsetTool_.enabledOffset) RefreshOffset();
}

void ItemContainer::GoToPos(Vector2 position, bool isInstant) {
    if (IsReady()) scroll_.GoToPos(position, isInstant);
    else askedPosition_ = position;
}

void ItemContainer::GoToIndex(int index, bool isInstant) {
    if (!IsReady()) askedIndex_ = index;
    else if (const std::optional<int> place = LayoutIndexOf(index)) scroll_.GoToPos(TargetOf(*place), isInstant);
}

Vector2 ItemContainer::HalfView() const {
    const Vector2 half = RectSize() * 0.5f;
    return {scroll_.IsHorizontal() ? half.x : 0, scroll_.IsVertical() ? -half.y : 0};
}

/// At the end of the content the last item stays whole.
void ItemContainer::SnapToEdge() {
    constexpr float AT_END = 0.01f;
    const Vector2 position = NormalizedScrollPosition();
    const bool isAtEnd = (scroll_.IsVertical() && std::abs(position.y) <= AT_END) || (scroll_.IsHorizontal() && std::abs(position.x - 1) <= AT_END);
    int index;
    if (!isAtEnd && layout_.TryGetTopIndexFromViewRangeWithPadding(GetViewRange(), index)) scroll_.GoToPos(TargetOf(index), false);
}

void ItemContainer::StopScroll() { scroll_.Stop(); }

void ItemContainer::SetScrollDisabled(bool isDisabled) {
    StopScroll();
    scroll_.scrollDisabled = isDisabled;
}

void ItemContainer::OnBubbleInitDrag(FPointerEventData& eventData) {
    scroll_.OnInitializePotentialDrag(eventData);
    onInitDrag.Invoke(eventData);
}

void ItemContainer::OnBubbleBeginDrag(FPointerEventData& eventData) {
    scroll_.OnBeginDrag(eventData);
    onBeginDrag.Invoke(eventData);
    InvokeCallback(EInvokeTime::BeginDrag, false);
}

void ItemContainer::OnBubbleDrag(FPointerEventData& eventData) {
    scroll_.OnDrag(eventData);
    OnDragged();
    onDrag.Invoke(eventData);
}

void ItemContainer::OnBubbleEndDrag(FPointerEventData& eventData) {
    scroll_.OnEndDrag(eventData);
    onEndDrag.Invoke(eventData);
    InvokeCallback(EInvokeTime::EndDrag, false);
}

}  // namespace Lumora
