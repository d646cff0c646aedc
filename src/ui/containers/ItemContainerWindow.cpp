// Which records of a container have an item, and which items are drawn over which.
#include <algorithm>
#include <map>
#include <memory>
#include <utility>

#include "engine/base/Log.h"
#include "engine/canvas/EventSystem.h"
#include "ui/containers/ItemContainer.h"
#include "ui/containers/QuietLayout.h"
#include "ui/controls/UButton.h"
#include "ui/core/Mark.h"

namespace Lumora {

/// Returns the index of the template from which an item was copied; the pool keeps items apart by it. Rows of tables have only the template 0.
int ItemContainer::TemplateIdOf(const UWidget& item) {
    const auto* button = dynamic_cast<const UButton*>(&item);
    return button ? button->itemId : 0;
}

/// Shows the record of the item at this position of `items_` anew. If the record needs another template by now, another item replaces this one.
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
        engine::LogErrorAt(this, "record {} (id \"{}\"): there is no template {}; rawItems has {}", index, record->id, record->tIndex,
                           templateTool_.Count());
    return 0;
}

bool ItemContainer::HasIndependentItems() const {
    for (int i = 0; i < templateTool_.Count(); ++i)
        if (templateTool_.GetItem(i)->IndependentLayout()) return true;
    return false;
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

/// Prepares `items_` for the records from `first` to `last`. A record keeps the item that shows it already, so that a drag, typing or a tooltip
/// goes on. The other items are released.
void ItemContainer::Regroup(int first, int last) {
    std::multimap<std::weak_ptr<const void>, Ref<UWidget>*, std::owner_less<>> shown;  // by record, which may have several items in a loop list
    for (Ref<UWidget>& item : items_)
        if (const auto* button = dynamic_cast<const UButton*>(item.Get())) shown.emplace(button->itemRecord, &item);
    Widgets kept(static_cast<size_t>(std::max(last - first + 1, 0)));
    bool livesOn = false;  // false if all records were replaced by new ones: then each item keeps focus and tooltip for the new record
    for (int index = first; index <= last; ++index) {
        const auto record = RecordAt(index);
        const auto own = record ? shown.find(record) : shown.end();
        if (own == shown.end() || TemplateIdOf(**own->second) != TemplateOf(index)) continue;
        kept[static_cast<size_t>(index - first)] = std::exchange(*own->second, {});
        shown.erase(own);
        livesOn = true;
    }
    for (size_t i = 0; i < items_.size(); ++i)
        if (items_[i] && livesOn) LeaveRecord(*items_[i]);
    ReleaseAll();
    items_ = std::move(kept);
    first_ = first;
}

void ItemContainer::ShowAll() {
    Mark showing(isShowing_);
    Regroup(0, ItemCount() - 1);
    for (int i = 0; HasItem(i) && IsAlive(); ++i) {
        const size_t position = static_cast<size_t>(i);
        if (position >= items_.size()) items_.resize(position + 1);
        if (!items_[position]) items_[position] = TakeItem(i);
        UWidget* item = items_[position].Get();
        item->GetObject().MoveToLast();
        RenderItem(*item, i);
    }
    poolTool_.SetToPool();
    OnItemsChanged();
}

bool ItemContainer::TryGetWindow(int& first, int& last) const {
    return layout_.TryGetIndexFromViewRange(scroll_.GetContentViewRange(), first, last) && LimitWindow(first, last);
}

/// Records may have been removed from the container's data since the last refresh.
bool ItemContainer::LimitWindow(int& first, int& last) const {
    last = std::min(last, ItemCount() - 1);
    return first <= last;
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
    if (isForced) Regroup(first, last);
    else LeaveRecordsOutside(first, last);
    if (last < first_ || first > shownLast()) ReleaseAll();
    while (!items_.empty() && shownLast() > last) Release(items_.size() - 1);
    for (; !items_.empty() && first_ < first; ++first_) Release(0);

    // Makes room for the new items at both ends, so that each item that stays keeps its layout index.
    const size_t stayed = items_.size(), before = stayed > 0 ? static_cast<size_t>(first_ - first) : 0;
    items_.insert(items_.begin(), before, {});
    first_ = first;
    items_.resize(static_cast<size_t>(last - first + 1));
    for (size_t i = 0; i < items_.size(); ++i)
        if (isForced || i < before || i >= before + stayed) Fill(i);
    poolTool_.SetToPool();
    RefreshSortingOrder();
    OnItemsChanged();
}

/// Takes focus, tooltip and drag from an item that is about to show another record, because they belonged to the old record. If only a copy of the
/// item is dragged, the drag goes on.
void ItemContainer::LeaveRecord(UWidget& item) {
    const engine::Object* selected = engine::EventSystem::Get().Selected();
    if (selected && selected->IsChildOf(item.GetObject())) UContent::GlobalUnFocus();
    auto* button = dynamic_cast<UButton*>(&item);
    if (!button) return;
    button->Tooltip().Close();
    if (UComponent::DraggingWidget() == button) button->CancelDrag();
}

void ItemContainer::LeaveRecordsOutside(int first, int last) {
    for (size_t i = 0; i < items_.size(); ++i) {
        const int index = first_ + static_cast<int>(i);
        if (items_[i] && (index < first || index > last)) LeaveRecord(*items_[i]);
    }
}

void ItemContainer::Fill(size_t position) {
    const int index = first_ + static_cast<int>(position);
    if (!HasItem(index) || !IsAlive()) return;
    if (!items_[position]) items_[position] = TakeItem(index);
    UWidget* item = items_[position].Get();
    if (!enabledDynamicVirtual_) PlaceItem(index, *item);
    RenderItem(*item, index);
    if (enabledDynamicVirtual_) PlaceItem(index, *item);
}

int ItemContainer::PositionOf(const UWidget& item) const {
    const auto found = std::find(items_.begin(), items_.end(), &item);
    return found == items_.end() ? -1 : static_cast<int>(found - items_.begin());
}

/// Moves an item's object next to its neighbour's. If the container isn't virtual, its layout follows the order of the objects, among which
/// there are also unused ones from the pool.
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

}  // namespace Lumora
