#include "ui/drawables/URoundMask.h"

#include <array>

#include "engine/canvas/Canvas.h"
#include "engine/render/Camera.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/MaskMaterials.h"
#include "ui/core/MaskUtilities.h"
#include "ui/core/SetPropertyUtility.h"

namespace Lumora {

REGISTER_COMPONENT(URoundMask)

namespace {

/// Returns the mask's rectangle on the screen, turned upright around its middle. The bounding box of a turned mask would be larger, and so would be
/// the circle.
engine::Rect UprightOnScreen(const engine::RectTransform& rect, const engine::Camera* camera) {
    std::array<Vector3, 4> corners = rect.WorldCorners();
    if (camera)
        for (Vector3& corner : corners) corner = camera->WorldToScreen(corner);
    const Vector2 middle = ExtensionMethod::GetScreenRectBound(rect, camera).Center();
    const Vector2 size{(corners[3] - corners[0]).XY().Length(), (corners[1] - corners[0]).XY().Length()};
    return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

}  // namespace

void URoundMask::SetSoftness(float softness) {
    if (SetProperty(softness_, softness)) mustTell_ = true;
}

void URoundMask::PerformClipping() {
    if (!RootCanvas()) return;
    engine::Rect bounds = UprightOnScreen(*GetRectTransform(), RootCanvas()->EventCamera());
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
