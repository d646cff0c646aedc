#include "ui/framework/drawables/UMaskableGraphic.h"

#include "ui/framework/core/MaskUtilities.h"

namespace Lumora {

bool UMaskableGraphic::Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const {
    return IsActiveAndEnabled() && MaskUtilities::Raycast(GetObject(), screenPoint, eventCamera);
}

}  // namespace Lumora
