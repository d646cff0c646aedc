// Collects the shape of one drawable, lets effects rewrite it, and fills a mesh with it. One helper serves all drawables in turn: lists keep
// their room.
//
// Normals, tangents and the further texture places begin to exist with the first value that is not the default, so that plain pictures
// cost nothing for them.
#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/render/Mesh.h"

namespace Lumora {

inline constexpr engine::Vector4 DEFAULT_TANGENT{1, 0, 0, -1};
inline const engine::Vector3 DEFAULT_NORMAL{0, 0, -1};

struct UIVertex {
    engine::Vector3 position;
    engine::Color::Bytes color{255, 255, 255, 255};
    engine::Vector4 uv0, uv1, uv2, uv3;
    engine::Vector3 normal = DEFAULT_NORMAL;
    engine::Vector4 tangent = DEFAULT_TANGENT;
};

class VertexHelper {
public:
    /// A mesh of this many corners or more is refused.
    static constexpr int VERTEX_LIMIT = 65000;

    VertexHelper() = default;
    explicit VertexHelper(const engine::Mesh& mesh) : mesh_(mesh) {}

    void Clear() { mesh_.Clear(); }
    int CurrentVertCount() const { return static_cast<int>(mesh_.positions.size()); }
    int CurrentIndexCount() const { return static_cast<int>(mesh_.indices.size()); }

    UIVertex GetUIVertex(int index) const;
    void SetUIVertex(const UIVertex& vertex, int index);

    void AddVert(const engine::Vector3& position, engine::Color::Bytes color, const engine::Vector4& uv0);
    void AddVert(const UIVertex& vertex);
    void AddTriangle(int a, int b, int c);
    /// Two triangles around four corners.
    void AddUIVertexQuad(std::span<const UIVertex, 4> corners);
    void AddUIVertexStream(std::span<const UIVertex> vertices, std::span<const int> indices);

    // --- As a list of triangles, three corners each: how effects read and replace a shape ---
    void GetUIVertexStream(std::vector<UIVertex>& stream) const;
    void AddUIVertexTriangleStream(std::span<const UIVertex> vertices);

    /// Throws `std::length_error`, and leaves the mesh empty, when there are too many corners.
    void FillMesh(engine::Mesh& mesh) const;
    /// The streams as they stand, for whoever moves many corners at once.
    engine::Mesh& Streams() { return mesh_; }

private:
    engine::Mesh mesh_;
};

}  // namespace Lumora
