#include "ui/widgets/UContentHost.h"

#include "ui/core/Defines.h"
#include "ui/core/Utils.h"

namespace Lumora {

void UContentHost::MakeContent(engine::Object& parent) {
    if (content_) content_->DestroySafely();  // a copy of a widget has a copy of its content, too
    content_ = Utils::InstantiateWidget(rawContent_.Source(), &parent);
    if (!content_) return;
    content_->SetBindingLayoutWidget(this);
    content_->GetObject().SetName(Defines::NAME_CONTENT);
}

void UContentHost::ClearEvent() {
    UWidget::ClearEvent();
    for (auto* slot : {&onInitDrag, &onBeginDrag, &onDrag, &onEndDrag}) slot->ClearListener();
}

void UContentHost::InitDrag(FPointerEventData& eventData) {
    DragTool().OnInitializePotentialDrag(eventData);
    onInitDrag.Invoke(eventData);
}

void UContentHost::BeginDrag(FPointerEventData& eventData) {
    DragTool().OnBeginDrag(eventData);
    onBeginDrag.Invoke(eventData);
    InvokeCallback(EInvokeTime::BeginDrag, false);
}

void UContentHost::FollowDrag(FPointerEventData& eventData) {
    DragTool().OnDrag(eventData);
    onDrag.Invoke(eventData);
}

void UContentHost::EndDrag(FPointerEventData& eventData) {
    DragTool().OnEndDrag(eventData);
    onEndDrag.Invoke(eventData);
    InvokeCallback(EInvokeTime::EndDrag, false);
}

void UContentHost::OnRectChanged() {
    UWidget::OnRectChanged();
    if (IsActiveAndEnabled() && IsRootLayoutWidget()) SetLayoutDirty();
}

}  // namespace Lumora
