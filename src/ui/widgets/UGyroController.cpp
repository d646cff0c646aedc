#include "ui/widgets/UGyroController.h"

#include "engine/system/Input.h"
#include "ui/core/UpdateMgr.h"

namespace Lumora {

REGISTER_COMPONENT(UGyroController)

namespace {

engine::Curve Rising(float end) {
    engine::Curve curve;
    curve.keys = {{0, 0}, {1, end}};
    return curve;
}

}  // namespace

UGyroController::UGyroController() : xCurve(Rising(20)), yCurve(Rising(20)), xRotCurve(Rising(0)), yRotCurve(Rising(0)) {}

void UGyroController::OnEnabled() {
    if (engine::Input::GetExtras().tilt) UpdateMgr::RegisterForUpdate(this, &UGyroController::UpdateTilt);
}
void UGyroController::OnDisabled() { UpdateMgr::UnRegisterForUpdate(this, &UGyroController::UpdateTilt); }

void UGyroController::UpdateTilt() {
    const auto& tilt = engine::Input::GetExtras().tilt;
    Vector3 gravity = tilt ? tilt() : Vector3();
    gravity = {engine::Clamp(gravity.x / xLimit, -1.0f, 1.0f), engine::Clamp(gravity.y / yLimit, -1.0f, 1.0f), gravity.z};
    if ((gravity - lastGravity_).SquaredLength() < 1e-10f) return;
    lastGravity_ = gravity;

    for (size_t i = 0; i < offsetList.size(); ++i) {
        UWidget* widget = offsetList[i].Get();
        if (!widget || !widget->IsInit() || !widget->IsActiveAndEnabled()) continue;
        float place = static_cast<float>(i + 1) / static_cast<float>(offsetList.size());
        if (enabledPosGyro) {
            Vector3 target = widget->OriginLocalPos() + Vector3(gravity.x * xCurve.Evaluate(place), gravity.y * yCurve.Evaluate(place));
            if (!(target == widget->LocalPosition())) widget->SetLocalPos(target);
        }
        if (enabledRotGyro)
            widget->GetTransform().SetLocalRotation(
                engine::Quaternion::FromEuler({gravity.y * xRotCurve.Evaluate(place), -gravity.x * yRotCurve.Evaluate(place), 0}));
    }
}

}  // namespace Lumora
