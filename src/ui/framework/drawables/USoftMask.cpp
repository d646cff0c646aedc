#include "ui/framework/drawables/USoftMask.h"

#include "engine/scene/ClassRegistry.h"

namespace Lumora {

REGISTER_COMPONENT(USoftMask)

bool USoftMask::IsRaycastLocationValid(engine::Vector2 screenPoint, const engine::Camera* eventCamera) const {
    if (!IsActiveAndEnabled() || ignoreRaycastValid) return true;
    return GetRectTransform()->ContainsScreenPoint(screenPoint, eventCamera) != inverse_;
}

}  // namespace Lumora
