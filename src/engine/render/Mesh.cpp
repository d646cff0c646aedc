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

uint8_t Mesh::Channels(uint8_t named) const {
    if (!named) return 0;
    bool has[] = {!uv0.empty(), !uv1.empty(), !uv2.empty(), !uv3.empty(), !normals.empty(), !tangents.empty()};
    static_assert(std::size(has) == VERTEX_CHANNELS);
    for (int channel = 0; channel < VERTEX_CHANNELS; ++channel)
        if (!has[channel]) named = static_cast<uint8_t>(named & ~(1 << channel));
    return named;
}

void Mesh::AddValues(uint8_t channels, std::vector<Vector4>& values) const {
    if (!channels) return;
    auto has = [channels](VertexChannel channel) { return channels >> static_cast<int>(channel) & 1; };
    auto add = [&](VertexChannel channel, const std::vector<Vector4>& stream, size_t i) {
        if (has(channel)) values.push_back(i < stream.size() ? stream[i] : Vector4());
    };
    for (size_t i = 0; i < positions.size(); ++i) {
        add(VertexChannel::Uv0, uv0, i);
        add(VertexChannel::Uv1, uv1, i);
        add(VertexChannel::Uv2, uv2, i);
        add(VertexChannel::Uv3, uv3, i);
        if (has(VertexChannel::Normal)) {
            Vector3 normal = i < normals.size() ? normals[i] : Vector3();
            values.push_back({normal.x, normal.y, normal.z, 0});
        }
        add(VertexChannel::Tangent, tangents, i);
    }
}

void Mesh::Draw(Batcher& batcher, const Matrix4& place, float alpha) const {
    VertexExtras extras{Channels(batcher.Channels()), {}};
    AddValues(extras.channels, extras.values);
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
