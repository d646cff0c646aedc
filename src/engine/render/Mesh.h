// Triangles made by code, with the streams that canvases and effects write, and a renderer for them.
#pragma once

#include <optional>
#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

/// Streams other than the positions may be empty. All can be read back.
struct Mesh {
    std::vector<Vector3> positions, normals;
    std::vector<Vector4> tangents;
    std::vector<Color::Bytes> colors;
    std::vector<Vector4> uv0, uv1, uv2, uv3;
    std::vector<uint16_t> indices;

    void Clear();
    bool IsEmpty() const { return indices.empty(); }
    /// Lower left and size around all positions.
    Rect Bounds() const;
    /// The channels among these that it has, and their values for all corners.
    uint8_t Channels(uint8_t named) const;
    void AddValues(uint8_t channels, std::vector<Vector4>& values) const;
    /// Hands the mesh to a batcher that was told material and texture, placed by a matrix; alpha is multiplied.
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
