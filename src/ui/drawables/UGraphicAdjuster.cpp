#include "ui/drawables/UGraphicAdjuster.h"

#include "engine/scene/ClassRegistry.h"
#include "ui/core/Utils.h"

namespace Lumora {

REGISTER_COMPONENT(UGraphicAdjuster)

void UGraphicAdjuster::SetScale(Vector2 scale) {
    if (scale.x < 0 || scale.y < 0 || Utils::Compare(scale_, scale)) return;
    scale_ = scale;
    MarkDirty();
}

void UGraphicAdjuster::SetPosAdjustment(const engine::Vector3& way) {
    if (Utils::Compare(posAdjustment_, way)) return;
    posAdjustment_ = way;
    MarkDirty();
}

void UGraphicAdjuster::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled() || scale_.x < 0 || scale_.y < 0) return;
    for (engine::Vector3& place : mesh.Streams().positions)
        place = {place.x * scale_.x + posAdjustment_.x, place.y * scale_.y + posAdjustment_.y, posAdjustment_.z};
}

}  // namespace Lumora
