// The part of `UWidget` for visibility, opacity, showing and hiding.
#include <utility>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Object.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

engine::Callback<const std::string&> UWidget::onPlaySound, UWidget::onStopSound;

// --- Own and inherited values ------------------------------------------------------------------------------------------

EVisibility UWidget::ParentVisibility() const {
    if (parentVisibility_ < 0) parentVisibility_ = parentWidget_ ? static_cast<int>(parentWidget_->ActualVisibility()) : 0;
    return static_cast<EVisibility>(parentVisibility_);
}

float UWidget::ParentRenderOpacity() const {
    if (parentRenderOpacity_ < 0) parentRenderOpacity_ = parentWidget_ ? parentWidget_->ActualRenderOpacity() : 1;
    return parentRenderOpacity_;
}

EVisibility UWidget::ActualVisibility() const { return visibility_ | ParentVisibility(); }
float UWidget::ActualRenderOpacity() const { return renderOpacity_ * ParentRenderOpacity(); }
bool UWidget::IsVisible() const { return !Any(ActualVisibility() & INVISIBLE); }
bool UWidget::IsRaycastable() const {
    return visibility_ == EVisibility::Visible && !Any(ParentVisibility() & UNTOUCHABLE) && ActualRenderOpacity() != 0;
}

void UWidget::SetVisibility(EVisibility visibility) {
    if (visibility_ == visibility) return;
    const bool tookPlace = std::exchange(visibility_, visibility) != EVisibility::Collapsed;
    OnVisibilityChanged(true);
    if (tookPlace != (visibility_ != EVisibility::Collapsed)) SetLayoutDirty();
}

void UWidget::SetRenderOpacity(float opacity) {
    if (renderOpacity_ == opacity) return;
    renderOpacity_ = opacity;
    OnOpacityChanged(true);
}

void UWidget::OnVisibilityChanged(bool includeChildren) {
    cachedVisibility_ = static_cast<int>(visibility_);
    SetRendererActive(IsVisible());
    SetRaycastActive(IsRaycastable());
    if (!includeChildren) return;
    ForEachChild([this](UWidget& child) {
        child.parentVisibility_ = static_cast<int>(ActualVisibility());
        child.OnVisibilityChanged(true);
    });
}

void UWidget::OnOpacityChanged(bool includeChildren) {
    cachedRenderOpacity_ = renderOpacity_;
    ApplyRendererOpacity(ActualRenderOpacity());
    SetRaycastActive(IsRaycastable());
    if (!includeChildren) return;
    ForEachChild([this](UWidget& child) {
        child.parentRenderOpacity_ = ActualRenderOpacity();
        child.OnOpacityChanged(true);
    });
}

void UWidget::RefreshVisibility(bool includeChildren) {
    parentVisibility_ = -1;
    OnVisibilityChanged(includeChildren);
}

void UWidget::RefreshOpacity(bool includeChildren) {
    parentRenderOpacity_ = -1;
    OnOpacityChanged(includeChildren);
}

void UWidget::SetRendererActive(bool isActive) {
    if (anim_) anim_->SetEnabled(isActive);
    SetEnabled(isActive);
}

void UWidget::SetActiveQuickly(bool isShown) { SetRenderOpacity(isShown ? originRenderOpacity_ : 0); }

void UWidget::SetActiveFastest(bool isShown) { GetTransform().SetLocalScale(isShown ? originLocalScale_ : Vector3()); }

// --- Showing and hiding ------------------------------------------------------------------------------------------------

void UWidget::ShowWithActive(EInvokeTime time) {
    bool wasHiding = CancelHide();
    if (!GetObject().IsActiveSelf()) return SetActive(true);  // this also plays the sound and runs the callbacks
    if (!wasHiding) return;
    TryPlayOpenSound();
    InvokeCallback(time, false);
}

void UWidget::ShowWithVisible(EInvokeTime time) {
    bool wasHiding = CancelHide();
    SetVisibility(EVisibility::Visible);  // if it was hidden, this also plays the sound and runs the callbacks
    if (!wasHiding) return;
    TryPlayOpenSound();
    InvokeCallback(time, false);
}

void UWidget::DestroyWithAnim(float seconds, engine::Callback<> then, EInvokeTime time) {
    HideWith(HideEnd::Destroy, seconds, time, std::move(then));
}
void UWidget::DeactiveWithAnim(float seconds, EInvokeTime time) { HideWith(HideEnd::Deactivate, seconds, time); }
void UWidget::DeactiveWithCollpased(float seconds, EInvokeTime time) { HideWith(HideEnd::Collapse, seconds, time); }
void UWidget::DeactiveWithHidden(float seconds, EInvokeTime time) { HideWith(HideEnd::Hide, seconds, time); }

void UWidget::HideWith(HideEnd end, float seconds, EInvokeTime time, engine::Callback<> then) {
    CancelHide();
    hideEnd_ = end;
    afterDestroy_ = std::move(then);
    if (seconds <= 0 || !IsActiveAndEnabled()) return EndHide();

    // The wait begins first, so that a callback below may already cut it short or take it back.
    isHiding_ = true;
    hide_ = Start(HideLater(seconds));
    if (end == HideEnd::Destroy) {
        shownAs_ = visibility_;
        SetVisibility(EVisibility::HitTestInvisible);  // nothing in it takes touches while it fades
    }
    TryPlayCloseSound();
    InvokeCallback(time, false);
}

bool UWidget::StopHideWait() {
    if (!hide_) return false;
    hide_.Stop();
    hide_ = {};
    return true;
}

bool UWidget::CancelHide() {
    isHiding_ = false;
    if (!StopHideWait()) return false;
    if (std::exchange(hideEnd_, HideEnd::None) == HideEnd::Destroy) {
        afterDestroy_ = {};
        if (visibility_ == EVisibility::HitTestInvisible) SetVisibility(shownAs_);
    }
    return true;
}

engine::Routine UWidget::HideLater(float seconds) {
    co_await engine::RealSeconds{seconds};
    hide_ = {};
    EndHide();
}

void UWidget::EndHide() {
    switch (std::exchange(hideEnd_, HideEnd::None)) {
        case HideEnd::None: break;
        case HideEnd::Destroy: {
            auto then = std::exchange(afterDestroy_, {});
            DestroySafely();
            then();
            break;
        }
        case HideEnd::Deactivate: SetActive(false); break;
        case HideEnd::Collapse: SetVisibility(EVisibility::Collapsed); break;
        case HideEnd::Hide: SetVisibility(EVisibility::Hidden); break;
    }
    isHiding_ = false;
}

}  // namespace Lumora
