// Triangles that are made by code, and a renderer for them.
#pragma once

#include <optional>
#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

/// Each list has one entry for each vertex, except `indices`: three of these make a triangle. Lists other than the positions may be empty.
struct Mesh {
    std::vector<Vector3> positions, normals;
    std::vector<Vector4> tangents;
    std::vector<Color::Bytes> colors;
    std::vector<Vector4> uv0, uv1, uv2, uv3;
    std::vector<uint16_t> indices;

    void Clear();
    bool IsEmpty() const { return indices.empty(); }
    /// Returns the rectangle around all positions.
    Rect Bounds() const;
    /// Returns those channels of `named` that the mesh has. A bit stands for each `VertexChannel`.
    uint8_t Channels(uint8_t named) const;
    /// Appends the values of these channels for all vertices, in the order of `VertexExtras`.
    void AddValues(uint8_t channels, std::vector<Vector4>& values) const;
    /// Adds the mesh to a batcher, whose material and texture have to be set before. `place` leads from the mesh's space to the world; the
    /// alpha of all vertices is multiplied by `alpha`.
    void Draw(class Batcher& batcher, const Matrix4& place, float alpha = 1) const;
};

class MeshRenderer final : public Renderer {
public:
    Mesh mesh;
    AssetRef<Texture> texture;

    void Draw(Batcher& batcher, const Camera& camera) override;

    FIELDS_AND(Renderer, texture)
};

}  // namespace engine
