// `Mesh` is a list of triangles, for example of a text or a model. `MeshRenderer` draws one that code has filled.
#pragma once

#include <optional>
#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

/// Triangles. `indices` has three entries for each triangle. The other lists have one entry for each vertex; all of them but `positions` may be
/// empty.
struct Mesh {
    std::vector<Vector3> positions, normals;
    std::vector<Vector4> tangents;
    std::vector<Color::Bytes> colors;
    std::vector<Vector4> uv0, uv1, uv2, uv3;
    std::vector<uint16_t> indices;

    void Clear();
    bool IsEmpty() const { return indices.empty(); }
    /// Returns the smallest rectangle around all vertices, ignoring z.
    Rect Bounds() const;
    /// Returns which of the channels in `named` this mesh has values for. In `named` and in the result, bit n stands for the `VertexChannel` n.
    uint8_t Channels(uint8_t named) const;
    /// Appends the values of these channels (bit n: `VertexChannel` n) to a list: first all values of the first vertex, then all of the second, and
    /// so on.
    void AddValues(uint8_t channels, std::vector<Vector4>& values) const;
    /// Adds the mesh to a batcher, whose material and texture have to be set before (`Batcher::Use`). `place` converts from the mesh's space to the
    /// world; the alpha of all vertices is multiplied by `alpha`.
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
