// The sizes of a container's records, and the places of their items.
#include <utility>

#include "ui/containers/ItemContainer.h"
#include "ui/containers/QuietLayout.h"
#include "ui/core/Mark.h"

namespace Lumora {

// --- Measuring records ---

float ItemContainer::VirtualSize(int index, int axis, float crossSize) {
    const int templates = templateTool_.Count();
    const Vector2 size = templates > 0 ? templateTool_.GetSize(templates == 1 ? 0 : TemplateOf(index)) : Vector2{};
    IBaseItem* record = enabledDynamicVirtual_ && axis == layout_.MainAxis() ? BaseItemAt(index) : nullptr;
    if (!record || record->size == -1) return axis == 0 ? size.x : size.y;
    if (record->size == 0) record->size = Measure(index, crossSize);
    return record->size;
}

/// Fills an item with the record and measures it. The item goes back to the pool before anything is drawn.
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

/// Makes the next layout measure the record anew, unless the record has its template's size.
void ItemContainer::ForgetSize(int index) {
    if (IBaseItem* record = BaseItemAt(index); record && record->size != -1) record->size = 0;
}

/// Makes the next layout measure all records anew, and fill all items in view with them.
void ItemContainer::ForgetSizes() {
    for (int i = 0; i < ItemCount(); ++i) ForgetSize(i);
    rebuildsWindow_ = true;
}

/// Labels can be longer or shorter in the new language.
void ItemContainer::OnLanguageChanged() {
    if (!isVirtual_ || !enabledDynamicVirtual_) return;
    ForgetSizes();
    SetLayoutDirty();
}

/// Stores the container's present size. Returns false if it hasn't changed; otherwise the records whose size depends on it will be measured anew.
bool ItemContainer::FollowSize() {
    if (knownSize_ == RectSize()) return false;
    knownSize_ = RectSize();
    if (isVirtual_ && enabledDynamicVirtual_ && (layout_.HasFillAlignment() || HasIndependentItems())) ForgetSizes();
    return true;
}

void ItemContainer::OnRectChanged() {
    UWidget::OnRectChanged();
    if (!IsInit() || !IsActiveAndEnabled() || !layout_.ValidCacheTrans() || !FollowSize() || !isVirtual_) return;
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
    // The layout around the container may have given it another size than the one in which its records were measured.
    if (FollowSize() && isVirtual_ && enabledDynamicVirtual_) CanvasUpdateMgr::MeasureAgain();
    AdaptSelf();
    knownSize_ = RectSize();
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
        ShowWindow(std::exchange(rebuildsWindow_, false));
        if (!IsAlive()) return;  // a listener that filled an item has destroyed the container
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
    if (selfAdaptive_) TakeTargetSize();
}

}  // namespace Lumora
