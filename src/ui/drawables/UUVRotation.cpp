#include "ui/drawables/UUVRotation.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/ClassRegistry.h"
#include "ui/drawables/Matrix2x3.h"

namespace Lumora {

REGISTER_COMPONENT(UUVRotation)

void UUVRotation::SetRotation(float degrees) {
    if (engine::Approximately(rotation_, degrees)) return;
    rotation_ = degrees;
    MarkDirty();
}

void UUVRotation::ModifyMesh(VertexHelper& mesh) {
    std::vector<engine::Vector4>& places = mesh.Streams().uv0;
    if (!IsActiveAndEnabled() || places.empty()) return;
    auto [left, right] = std::ranges::minmax(places, {}, &engine::Vector4::x);
    auto [bottom, top] = std::ranges::minmax(places, {}, &engine::Vector4::y);
    engine::Rect area{left.x, bottom.y, right.x - left.x, top.y - bottom.y};
    if (area.width <= 0 || area.height <= 0) return;
    float angle = rotation_ * engine::DEGREES_TO_RADIANS;
    Matrix2x3 turn(area, std::cos(angle), std::sin(angle));
    for (engine::Vector4& place : places) {
        Vector2 share = turn * Vector2(place.x, place.y);
        place = {area.x + area.width * share.x, area.y + area.height * share.y, 0, 0};
    }
}

}  // namespace Lumora
