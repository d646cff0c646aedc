#include "ui/widgets/UScrollRect.h"

#include <utility>

#include "ui/controls/UComponent.h"
#include "ui/core/Defines.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/Utils.h"
#include "ui/widgets/EventListeners.h"

namespace Lumora {

REGISTER_COMPONENT(UScrollRect)

// --- Lifecycle ---------------------------------------------------------------------------------------------------------

engine::RectTransform& UScrollRect::View() {
    if (view_) return *view_;
    engine::Object* view = GetObject().FindChild(Defines::NAME_VIEW);
    if (!view) view = &Utils::CreateUIObject(Defines::NAME_VIEW, &GetObject());
    view_ = dynamic_cast<engine::RectTransform*>(&view->GetTransform());
    ExtensionMethod::AnchorFill(*view_);
    return *view_;
}

void UScrollRect::OnInit() {
    UContentHost::OnInit();
    Utils::DestroyAllChildren(View().GetObject());
    maskTool_.Init(this, view_.Get());
    MakeContent(view_->GetObject());
    scrollTool_.Init(this, view_.Get(), content_ ? content_->GetRectTransform() : nullptr, {this, &UScrollRect::ListenForScrollType});
    scrollTool_.onPageChanged.AddListener(this, &UScrollRect::OnPageChanged);
    zoomTool_.Init(&scrollTool_);
}

void UScrollRect::OnEnableInRuntime() {
    UContentHost::OnEnableInRuntime();
    const auto page = std::exchange(pendingPage_, {});
    const auto pos = std::exchange(pendingPos_, {});
    if (page) GoToPage(*page, true);
    else if (pos) GoToPos(*pos, true);
    scrollTool_.Enable();
}

void UScrollRect::StartInRuntime() {
    UContentHost::StartInRuntime();
    FollowPageController();
}

void UScrollRect::OnDisableInRuntime() {
    scrollTool_.Disable();
    UContentHost::OnDisableInRuntime();
}

void UScrollRect::OnWidgetDestroy() {
    scrollTool_.End();
    maskTool_.End();
    zoomTool_.End();
    UContentHost::OnWidgetDestroy();
}

void UScrollRect::FindMistakes(const Report& report) const {
    maskTool_.FindMistakes(report);
    scrollTool_.FindMistakes(report);
    zoomTool_.FindMistakes(report);
}

// --- Input -------------------------------------------------------------------------------------------------------------

void UScrollRect::ListenForScrollType() {
    engine::Object& object = GetObject();
    if (!scrollTool_.IsScrollable()) {
        if (!HasStarted()) return;
        GestureEventListener::Remove(object);
        DragEventListener::Remove(object);
        ScrollEventListener::Remove(object);
    } else if (zoomTool_.EnabledZoom()) {
        auto& listener = GestureEventListener::Get(object);
        listener.onZoom = {this, [this](float delta) { zoomTool_.OnZoom(delta); }};
        TakeDrags(listener);
    } else {
        ScrollEventListener::Get(object).onScroll = {this, [this](FPointerEventData& eventData) { scrollTool_.OnScroll(eventData); }};
        TakeDrags(DragEventListener::Get(object));
    }
}

// --- Requests to scroll ------------------------------------------------------------------------------------------------

// The content may have been filled in this frame. It is laid out first, because pages and positions depend on its size.

void UScrollRect::GoToPos(Vector2 pos, bool isInstant) {
    if (!IsActiveAndEnabled()) {
        pendingPos_ = pos;
        return;
    }
    pendingPos_.reset();
    CanvasUpdateMgr::ForceRebuildLayoutImmediateIfDirty(this);
    scrollTool_.GoToPos(pos, isInstant);
}

void UScrollRect::GoToPage(int page, bool isInstant) {
    if (!IsActiveAndEnabled()) {
        pendingPage_ = page;
        return;
    }
    pendingPage_.reset();
    CanvasUpdateMgr::ForceRebuildLayoutImmediateIfDirty(this);
    scrollTool_.GoToPage(page < 0 ? PageMax() - 1 : page, isInstant);
}

void UScrollRect::SetScrollDisabled(bool isDisabled) {
    scrollTool_.Stop();
    scrollTool_.scrollDisabled = isDisabled;
}

// --- Pages -------------------------------------------------------------------------------------------------------------

FController* UScrollRect::PageController() const {
    return scrollTool_.EnabledPagination() ? FController::Around(*this, pageControllerName_.controllerName) : nullptr;
}

void UScrollRect::SetPageControllerName(const std::string& name) {
    if (pageControllerName_ == name) return;
    pageControllerName_.controllerName = name;
    FollowPageController();
}

void UScrollRect::FollowPageController() {
    if (const FController* controller = PageController()) GoToPage(controller->CurrentPage().pageIndex, false);
}

void UScrollRect::OnControllerPageChanged(FController& controller, bool isInstant) {
    UContentHost::OnControllerPageChanged(controller, isInstant);
    if (pageControllerName_ == controller.controllerName) FollowPageController();
}

void UScrollRect::OnPageChanged(int page) {
    if (FController* controller = PageController()) controller->TryChangePage(page, disableAllTweenEffect, true);
}

// --- Layout ------------------------------------------------------------------------------------------------------------

float UScrollRect::GetPreferredWidth(float crossSize) {
    return content_ ? content_->GetPreferredWidth(crossSize) : UContentHost::GetPreferredWidth(crossSize);
}
float UScrollRect::GetPreferredHeight(float crossSize) {
    return content_ ? content_->GetPreferredHeight(crossSize) : UContentHost::GetPreferredHeight(crossSize);
}

void UScrollRect::CalculateLayout() {
    scrollTool_.PrepareLayout();
    if (content_) CanvasUpdateMgr::MeasureLayout(content_.Get());
}

void UScrollRect::SetLayout() {
    if (selfAdaptive_) TakeTargetSize();
    if (content_) CanvasUpdateMgr::PlaceLayout(content_.Get());
    scrollTool_.FinishLayout();
}

void UScrollRect::SetSelfAdaptive(bool isOn) {
    if (selfAdaptive_ == isOn) return;
    selfAdaptive_ = isOn;
    if (isOn) TakeTargetSize();
}

}  // namespace Lumora
