#include "ui/drawables/UShadow.h"

#include <array>
#include <utility>

#include "engine/scene/ClassRegistry.h"
#include "ui/drawables/UMatOutline.h"

namespace Lumora {

REGISTER_COMPONENT(UShadow)
REGISTER_COMPONENT(UOutline)

void UBaseShadow::SetEffectColor(const engine::Color& color) {
    effectColor_ = color;
    MarkDirty();
}

void UBaseShadow::SetEffectDistance(Vector2 distance) {
    distance = {engine::Clamp(distance.x, -MAX_EFFECT_DISTANCE, MAX_EFFECT_DISTANCE),
                engine::Clamp(distance.y, -MAX_EFFECT_DISTANCE, MAX_EFFECT_DISTANCE)};
    if (distance == effectDistance_) return;
    effectDistance_ = distance;
    MarkDirty();
}

void UBaseShadow::SetUseGraphicAlpha(bool isOn) {
    useGraphicAlpha_ = isOn;
    MarkDirty();
}

void UBaseShadow::AddCopies(VertexHelper& mesh, std::span<const Vector2> ways) const {
    const int count = mesh.CurrentVertCount();
    const std::vector<uint16_t> shape = mesh.Streams().indices;
    std::vector<uint16_t> triangles;
    triangles.reserve(shape.size() * (ways.size() + 1));
    for (Vector2 way : ways) {
        for (uint16_t corner : shape) triangles.push_back(static_cast<uint16_t>(corner + mesh.CurrentVertCount()));
        for (int i = 0; i < count; ++i) {
            UIVertex vertex = mesh.GetUIVertex(i);
            vertex.position += engine::Vector3(way.x, way.y);
            engine::Color color = effectColor_;
            if (useGraphicAlpha_) color.a *= static_cast<float>(vertex.color.a) / 255;
            vertex.color = color.ToBytes();
            mesh.AddVert(vertex);
        }
    }
    triangles.insert(triangles.end(), shape.begin(), shape.end());
    mesh.Streams().indices = std::move(triangles);
}

void UShadow::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled()) return;
    const size_t first = mesh.Streams().positions.size();
    AddCopies(mesh, std::array{EffectDistance()});
    std::vector<engine::Vector4>& edges = mesh.Streams().uv2;
    if (GetObject().Get<UMatOutline>())
        for (size_t i = first; i < edges.size(); ++i) edges[i].z = edges[i].w = 0;  // no outline: so Outline.glsl recognises shadows
}

void UOutline::SetUseOutline8(bool isOn) {
    useOutline8_ = isOn;
    MarkDirty();
}

void UOutline::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled()) return;
    const float x = EffectDistance().x, y = EffectDistance().y;
    const std::array<Vector2, 8> ways{{{x, y}, {x, -y}, {-x, y}, {-x, -y}, {-x, 0}, {0, -y}, {x, 0}, {0, y}}};
    AddCopies(mesh, std::span(ways).first(useOutline8_ ? 8 : 4));
}

}  // namespace Lumora
