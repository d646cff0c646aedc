#include "ui/drawables/URectMask.h"

#include <algorithm>

#include "engine/canvas/Canvas.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/MaskUtilities.h"
#include "ui/drawables/UMaskableGraphic.h"

namespace Lumora {

REGISTER_COMPONENT(URectMask)

using engine::Rect;

void URectMask::SetPadding(const engine::Vector4& padding) {
    padding_ = padding;
    MaskUtilities::Notify2DMaskStateChanged(*this);
}

void URectMask::SetSoftness(engine::Vector2Int softness) {
    softness_ = {std::max(softness.x, 0), std::max(softness.y, 0)};
    MaskUtilities::Notify2DMaskStateChanged(*this);
}

void URectMask::AddClippable(UMaskableGraphic& clippable) {
    targets_.insert(&clippable);
    areClippersStale_ = mustClip_ = true;
}

void URectMask::RemoveClippable(UMaskableGraphic& clippable) {
    clippable.SetClipRect({}, false);
    targets_.erase(&clippable);
    areClippersStale_ = mustClip_ = true;
}

// --- Clipping ------------------------------------------------------------------------------------------------------

Rect URectMask::CanvasRect() const { return ExtensionMethod::GetRectBound(*GetRectTransform(), &RootCanvas()->GetTransform()); }

Rect URectMask::ClipRect(bool& isValid) const {
    float left = -INFINITY, bottom = -INFINITY, right = INFINITY, top = INFINITY;
    for (const Ref<URectMask>& mask : clippers_) {
        if (!mask) continue;
        Rect area = mask->CanvasRect();
        const engine::Vector4& padding = mask->padding_;
        left = std::max(left, area.x + padding.x);
        bottom = std::max(bottom, area.y + padding.y);
        right = std::min(right, area.Right() - padding.z);
        top = std::min(top, area.Top() - padding.w);
    }
    isValid = std::isfinite(left) && right > left && top > bottom;
    return isValid ? Rect{left, bottom, right - left, top - bottom} : Rect();
}

void URectMask::PerformClipping() {
    if (!RootCanvas()) return;
    if (std::exchange(areClippersStale_, false)) {
        std::vector<IRectMask*> masks;
        MaskUtilities::GetRectMasksForClip(GetObject(), masks);
        clippers_.clear();
        for (IRectMask* mask : masks) clippers_.emplace_back(dynamic_cast<URectMask*>(mask));
    }
    bool isValid = false;
    Rect clip = ClipRect(isValid);
    bool isOther = std::exchange(mustClip_, false) || clip != lastClip_ || isValid != wasValid_;
    lastClip_ = clip;
    wasValid_ = isValid;
    Vector2 softness{static_cast<float>(softness_.x), static_cast<float>(softness_.y)};
    for (const Ref<UMaskableGraphic>& target : targets_) {
        if (!target || !target->CanvasRenderer()) continue;
        if (isOther) target->SetClipRect(clip, isValid);
        if (target->CanvasRenderer()->HasMovedSinceLastCall() || isOther) target->Cull(clip, isValid);
        target->SetClipSoftness(softness);
    }
}

// --- Touches -------------------------------------------------------------------------------------------------------

bool URectMask::Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const {
    return IsActiveAndEnabled() && (!maskable || MaskUtilities::Raycast(GetObject(), screenPoint, eventCamera));
}

bool URectMask::IsRaycastLocationValid(Vector2 screenPoint, const engine::Camera* eventCamera) const {
    return !IsActiveAndEnabled() || ignoreRaycastValid || GetRectTransform()->ContainsScreenPoint(screenPoint, eventCamera, padding_);
}

// --- Moments -------------------------------------------------------------------------------------------------------

void URectMask::OnEnableInRuntime() {
    URaycastableWidget::OnEnableInRuntime();
    CanvasUpdateMgr::RegisterClipper(this);
}

void URectMask::OnDisableInRuntime() {
    URaycastableWidget::OnDisableInRuntime();
    CanvasUpdateMgr::UnRegisterClipper(this);
}

void URectMask::OnDefaultShow() {
    URaycastableWidget::OnDefaultShow();
    areClippersStale_ = true;
    MaskUtilities::Notify2DMaskStateChanged(*this);
}

void URectMask::OnDefaultHide() {
    URaycastableWidget::OnDefaultHide();
    MaskUtilities::Notify2DMaskStateChanged(*this);  // the drawables leave this mask and look for another one among their ancestors
    targets_.clear();
    clippers_.clear();
}

void URectMask::OnParentChanged() {
    URaycastableWidget::OnParentChanged();
    areClippersStale_ = true;
}

void URectMask::OnCanvasChanged() {
    URaycastableWidget::OnCanvasChanged();
    areClippersStale_ = true;
}

}  // namespace Lumora
