#include "ui/framework/drawables/URoundMask.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/framework/core/ExtensionMethod.h"
#include "ui/framework/core/MaskMaterials.h"
#include "ui/framework/core/MaskUtilities.h"
#include "ui/framework/core/SetPropertyUtility.h"

namespace Lumora {

REGISTER_COMPONENT(URoundMask)

void URoundMask::SetSoftness(float softness) {
    if (SetProperty(softness_, softness)) mustTell_ = true;
}

void URoundMask::PerformClipping() {
    if (!RootCanvas()) return;
    engine::Rect bounds = ExtensionMethod::GetScreenRectBound(*GetRectTransform(), RootCanvas()->EventCamera());
    if (bounds == screenBounds_ && !mustTell_) return;
    screenBounds_ = bounds;
    mustTell_ = false;
    RoundMaskMaterial::UpdateRoundMaskInfo(*this);
}

bool URoundMask::IsRaycastLocationValid(Vector2 screenPoint, const engine::Camera* eventCamera) const {
    return !IsActiveAndEnabled() || ignoreRaycastValid || GetRectTransform()->ContainsScreenPoint(screenPoint, eventCamera);
}

void URoundMask::OnEnableInRuntime() {
    UWidget::OnEnableInRuntime();
    CanvasUpdateMgr::RegisterClipper(this);
}

void URoundMask::OnDisableInRuntime() {
    UWidget::OnDisableInRuntime();
    CanvasUpdateMgr::UnRegisterClipper(this);
}

void URoundMask::OnDefaultShow() {
    UWidget::OnDefaultShow();
    mustTell_ = true;
    MaskUtilities::NotifyStencilStateChanged(*this);
}

void URoundMask::OnDefaultHide() {
    UWidget::OnDefaultHide();
    mustTell_ = true;
    MaskUtilities::NotifyStencilStateChanged(*this);
}

void URoundMask::OnAnimationWrote() {
    UWidget::OnAnimationWrote();
    mustTell_ = true;
}

}  // namespace Lumora
