// Builds the mesh of a drawable: the drawable adds its vertices, effects may change them, and `FillMesh` copies the result. One helper serves all
// drawables in turn, so that its vectors keep their capacity.
//
// Normals, tangents and `uv1` to `uv3` are stored only if a vertex has a value other than the default, so that simple drawables cost no memory for
// them.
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
    /// `FillMesh` refuses a mesh with this many vertices or more.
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
    /// Adds four vertices, and the two triangles that form a quad between them.
    void AddUIVertexQuad(std::span<const UIVertex, 4> corners);
    /// Adds vertices and triangles. `indices` count from the first vertex of the whole mesh, not from the first of `vertices`.
    void AddUIVertexStream(std::span<const UIVertex> vertices, std::span<const int> indices);

    // --- As a list of triangles, three vertices each: for effects that read and replace the whole shape ---
    void GetUIVertexStream(std::vector<UIVertex>& stream) const;
    void AddUIVertexTriangleStream(std::span<const UIVertex> vertices);

    /// Copies the finished mesh into `mesh`. With `VERTEX_LIMIT` vertices or more, leaves `mesh` empty and throws `std::length_error`.
    void FillMesh(engine::Mesh& mesh) const;
    /// The mesh that is being built, for code that changes many vertices at once.
    engine::Mesh& Streams() { return mesh_; }

private:
    engine::Mesh mesh_;
};

}  // namespace Lumora
