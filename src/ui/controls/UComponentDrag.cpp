// Dragging a component, or a copy or another widget in its place, and dropping it on another component.

#include <utility>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "ui/controls/UButton.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/Utils.h"
#include "ui/widgets/EventListeners.h"

namespace Lumora {

namespace {

/// The only drag in the program: the widget that moves, and the component to which the drag belongs.
Ref<UWidget> draggingWidget;
Ref<UComponent> rawDraggingWidget;

/// Ends the drag. The widget can be touched again, unless its visibility was changed meanwhile.
void LetGo() {
    rawDraggingWidget = nullptr;
    UWidget* moved = std::exchange(draggingWidget, nullptr).Get();
    if (moved && moved->Visibility() == EVisibility::HitTestInvisible) moved->SetVisibility(EVisibility::Visible);
}

/// The nearest component at or above the pointer's target that accepts drops. Never the dragged widget itself, which the pointer still hits in the
/// first frame of the drag.
UWidget* FindDropWidget(FPointerEventData& eventData) {
    const engine::Object* object = eventData.PointerObject();
    for (UWidget* widget = object ? object->GetInParents<UWidget>() : nullptr; widget; widget = widget->ParentWidget())
        if (auto* component = dynamic_cast<UComponent*>(widget); component && component->dropable && draggingWidget != component) return component;
    return nullptr;
}

}  // namespace

UWidget* UComponent::DraggingWidget() { return draggingWidget.Get(); }
UComponent* UComponent::RawDraggingWidget() { return rawDraggingWidget.Get(); }

void UComponent::SetDraggable(bool isDraggable) {
    if (draggable_ == isDraggable) return;
    draggable_ = isDraggable;
    OnSetDraggable(true);
    if (!draggable_) CancelDrag();
}

void UComponent::OnSetDraggable(bool isForced) {
    if (draggable_) ListenToDrags(GetObject());
    else if (isForced || HasStarted()) DragEventListener::Remove(GetObject());
}

void UComponent::ListenToDrags(engine::Object& object) {
    auto& listener = DragEventListener::Get(object);
    listener.onInitDrag = {this, &UComponent::OnWidgetInitDrag};
    listener.onBeginDrag = {this, &UComponent::OnWidgetBeginDrag};
    listener.onDrag = {this, &UComponent::OnWidgetDrag};
    listener.onEndDrag = {this, &UComponent::OnWidgetEndDrag};
}

void UComponent::OnWidgetInitDrag(FPointerEventData& eventData) {
    dropWidget_ = nullptr;
    InvokeInitDragEvent(eventData);
}

void UComponent::OnWidgetBeginDrag(FPointerEventData& eventData) {
    if (!draggable_ || draggingWidget) return;
    if (onValidateDrag && !onValidateDrag(*this, eventData)) return;

    isDragging_ = true;
    EndReplica();
    currentDrag_ = std::make_unique<Drag>();
    currentDrag_->moved = dragReplacement ? dragReplacement.Get() : this;
    currentDrag_->widgetStart = currentDrag_->moved->Position();
    currentDrag_->pointerStart = Utils::ScreenToWorldPoint(UICamera(), eventData.Position() - eventData.Delta());
    MakeReplica(*currentDrag_);
    SetBounds(*currentDrag_);

    draggingWidget = currentDrag_->moved;
    rawDraggingWidget = this;
    draggingWidget->SetVisibility(EVisibility::HitTestInvisible);  // so that the pointer hits what lies below the widget
    InvokeBeginDragEvent(eventData);
}

void UComponent::MakeReplica(Drag& drag) {
    FWidgetTemplate source = replicaSelf ? FWidgetTemplate(this) : dragReplica;
    if (!source) return;
    if (auto* button = dynamic_cast<UButton*>(source.Source())) button->Tooltip().Close();  // else an open tooltip would be copied, too
    engine::Canvas* canvas = ParentCanvas();
    UWidget* replica = Utils::InstantiateWidget(source.Source(), canvas ? &canvas->GetObject() : &GetObject());
    if (!replica) return;
    for (const std::string& path : replicaExcludePathList)
        if (engine::Object* part = replica->GetObject().FindChild(path)) part->GetTransform().SetLocalScale({0, 0, 0});

    if (engine::RectTransform* rect = replica->GetRectTransform(), *original = drag.moved->GetRectTransform(); rect && original)
        rect->SetPivot(original->Pivot());
    replica->SetPos(drag.widgetStart);
    if (autoReplicaSize) replica->SetSize(drag.moved->RectSize());
    replica->InvokeCallback(EInvokeTime::Custom5, false);
    drag.replica = drag.moved = replica;
}

void UComponent::EndReplica() {
    if (currentDrag_ && currentDrag_->replica) std::exchange(currentDrag_->replica, nullptr)->DestroySafely();
}

void UComponent::SetBounds(Drag& drag) {
    const UWidget* around = drag.moved->ParentWidget();
    if (useParentBounds) dragBounds = around ? &around->GetObject() : drag.moved->GetObject().Parent();
    const auto* area = dragBounds ? dynamic_cast<const engine::RectTransform*>(&dragBounds->GetTransform()) : nullptr;
    const engine::RectTransform* moved = drag.moved->GetRectTransform();
    drag.isBounded = area && moved;
    if (drag.isBounded) drag.bounds = ExtensionMethod::GetRectBoundWithSize(*area, *moved);
}

void UComponent::OnWidgetDrag(FPointerEventData& eventData) {
    if (!draggable_ || !isDragging_ || !currentDrag_ || !currentDrag_->moved) return;
    Vector3 place = Utils::ScreenToWorldPoint(UICamera(), eventData.Position()) - currentDrag_->pointerStart + currentDrag_->widgetStart;
    if (currentDrag_->isBounded) {
        const engine::Rect& bounds = currentDrag_->bounds;
        place.x = engine::Clamp(place.x, bounds.x, bounds.Right());
        place.y = engine::Clamp(place.y, bounds.y, bounds.Top());
    }
    currentDrag_->moved->SetPos({place.x, place.y, currentDrag_->widgetStart.z});
    InvokeDragEvent(dynamicUpdateDropWidget ? FindDropWidget(eventData) : nullptr, eventData);
}

void UComponent::RestartDragAt(const Vector3& place) {
    if (currentDrag_) currentDrag_->pointerStart = currentDrag_->widgetStart = place;
}

void UComponent::OnWidgetEndDrag(FPointerEventData& eventData) {
    if (!std::exchange(isDragging_, false) || !draggable_) return;
    InvokeEndDragEvent(FindDropWidget(eventData), eventData);

    LetGo();
    if (!currentDrag_) return;
    if (currentDrag_->replica && !customReplicaDestroy) currentDrag_->replica->DestroyWithAnim(replicaDestroyDelay, {}, EInvokeTime::Custom6);
    currentDrag_ = nullptr;
}

void UComponent::CancelDrag() {
    // If a listener of `onEndDrag` disables the component, the drag ends as usual: `OnWidgetEndDrag` goes on after the listener.
    if (!std::exchange(isDragging_, false) || rawDraggingWidget != this) return;
    LetGo();
    EndReplica();
    currentDrag_ = nullptr;
}

// --- Events ---

void UComponent::ReportDropWidget(UWidget* dropWidget) {
    if (dropWidget_ == dropWidget) return;
    if (UWidget* left = std::exchange(dropWidget_, dropWidget).Get()) onExitDropWidget.Invoke(left);
    if (dropWidget) onEnterDropWidget.Invoke(dropWidget);
}

void UComponent::InvokeBeginDragEvent(FPointerEventData& eventData) {
    onBeginDrag.Invoke(eventData);
    InvokeCallback(EInvokeTime::BeginDrag, false);
}

void UComponent::InvokeDragEvent(UWidget* dropWidget, FPointerEventData& eventData) {
    ReportDropWidget(dropWidget);
    onDrag.Invoke(dropWidget, eventData);
}

void UComponent::InvokeEndDragEvent(UWidget* dropWidget, FPointerEventData& eventData) {
    ReportDropWidget(dropWidget);
    dropWidget_ = nullptr;
    onEndDrag.Invoke(dropWidget, eventData);
    InvokeCallback(EInvokeTime::EndDrag, false);
}

}  // namespace Lumora
