#include "ui/containers/UTScrollTool.h"

#include "ui/widgets/UWidget.h"

namespace Lumora {

void UTScrollTool::ListFields(engine::FieldList& list) {
    UBaseScrollTool::ListFields(list);
    list.Add("vVisibility, rawVerticalbar_, vSpacing, useLeftbar_", bar_.visibility, rawVerticalbar_, bar_.spacing, useLeftbar_);
}

void UTScrollTool::SetVSpacing(float spacing) {
    bar_.spacing = spacing;
    OnSetProperty();
}

void UTScrollTool::SetUseLeftbar(bool isOn) {
    useLeftbar_ = isOn;
    OnSetProperty();
}

void UTScrollTool::OnSetScrollType(EScrollType, bool) {
    if (ApplyScrollType(EScrollType::Vertical, true)) bar_.Make(rawVerticalbar_);
}

/// Places the bar beside the rows, from the view's upper edge to the table's lower one.
void UTScrollTool::PrepareLayout() {
    if (!IsValid()) return;
    const engine::Rect& table = Widget()->GetRectTransform()->GetRect();
    const float header = table.Top() - (viewRect_->LocalPosition().y + viewRect_->GetRect().Top());
    const float room = bar_.Room(), taken = bar_.IsFloating() ? 0 : room;
    if (room > 0) {
        const float side = useLeftbar_ ? 0 : 1;
        engine::RectTransform& bar = *bar_.Made()->GetRectTransform();
        bar.SetPivot({side, 0});
        bar.SetAnchors({side, 0}, {side, 1});
        bar.SetAnchoredPosition({});
        bar.SetSizeDelta({bar.SizeDelta().x, -header});
    }
    viewRect_->SetPivot({useLeftbar_ ? 1.0f : 0.0f, 0});
    viewRect_->SetAnchors({0, 0}, {1, 1});
    viewRect_->SetAnchoredPosition({});
    viewRect_->SetSizeDelta({-taken, -header});
}

void UTScrollTool::FinishLayout() {
    if (!IsValid()) return;
    UpdateBounds();
    bar_.UpdateHandle({});
    UpdatePrevData();
    isLayoutDirty_ = true;
}

void UTScrollTool::OnUpdateScroll() {
    if (!isLayoutDirty_) return;
    isLayoutDirty_ = false;
    ReturnToView();
    bar_.UpdateVisibility();
}

void UTScrollTool::OnScrollEnd() {
    bar_.UpdateHandle({});
    bar_.UpdateVisibility();
}

void UTScrollTool::OnEndDrag(FPointerEventData& eventData) {
    UBaseScrollTool::OnEndDrag(eventData);
    if (eventData.Button() == EInputButton::Left) bar_.UpdateVisibility();
}

}  // namespace Lumora
