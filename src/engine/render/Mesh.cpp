#include "engine/render/Mesh.h"

#include <algorithm>

#include "engine/render/Batcher.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"

namespace engine {

REGISTER_COMPONENT(MeshRenderer)

void Mesh::Clear() {
    positions.clear();
    normals.clear();
    tangents.clear();
    colors.clear();
    uv0.clear();
    uv1.clear();
    uv2.clear();
    uv3.clear();
    indices.clear();
}

Rect Mesh::Bounds() const {
    if (positions.empty()) return {};
    Vector3 low = positions[0], high = low;
    for (const Vector3& p : positions) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Mesh::Draw(Batcher& batcher, const Matrix4& place, float alpha) const {
    std::vector<VertexExtras> extras;
    if (!uv1.empty() || !uv2.empty()) {
        extras.resize(positions.size());
        for (size_t i = 0; i < positions.size(); ++i) {
            if (i < uv1.size()) extras[i].uv1 = uv1[i];
            if (i < uv2.size()) extras[i].uv2 = uv2[i];
        }
    }
    Vertex* vertex = batcher.AddMesh(positions.size(), indices, extras);
    for (size_t i = 0; i < positions.size(); ++i) {
        Color::Bytes color = i < colors.size() ? colors[i] : Color::Bytes{255, 255, 255, 255};
        if (alpha < 1) color.a = static_cast<uint8_t>(static_cast<float>(color.a) * alpha + 0.5f);
        *vertex++ = {place.Point(positions[i]), color, i < uv0.size() ? Vector2{uv0[i].x, uv0[i].y} : Vector2()};
    }
}

void MeshRenderer::Draw(Batcher& batcher, const Camera&) {
    if (mesh.IsEmpty()) return;
    batcher.Use(UsedMaterial(), texture ? *texture : Texture::White());
    mesh.Draw(batcher, GetTransform().LocalToWorld());
}

}  // namespace engine
