#include "ui/core/VertexHelper.h"

#include <stdexcept>

using engine::Color, engine::Mesh, engine::Vector3, engine::Vector4;

namespace Lumora {

namespace {

/// Adds a value to a list that stays empty while all values are the default. The first other value also adds the default for all earlier
/// vertices.
template <class T>
void AddOptional(std::vector<T>& stream, const T& value, const T& usual, size_t count) {
    if (stream.empty() && value == usual) return;
    stream.resize(count, usual);
    stream.push_back(value);
}

/// Adds the default value for one more vertex, unless the list is empty.
template <class T>
void Extend(std::vector<T>& stream, const T& usual) {
    if (!stream.empty()) stream.push_back(usual);
}

template <class T>
void SetOptional(std::vector<T>& stream, const T& value, const T& usual, size_t index, size_t count) {
    if (stream.empty() && value == usual) return;
    stream.resize(count, usual);
    stream[index] = value;
}

template <class T>
T GetOptional(const std::vector<T>& stream, const T& usual, size_t index) {
    return index < stream.size() ? stream[index] : usual;
}

}  // namespace

UIVertex VertexHelper::GetUIVertex(int index) const {
    auto i = static_cast<size_t>(index);
    UIVertex vertex;
    vertex.position = mesh_.positions.at(i);
    vertex.color = GetOptional(mesh_.colors, vertex.color, i);
    vertex.uv0 = GetOptional(mesh_.uv0, {}, i);
    vertex.uv1 = GetOptional(mesh_.uv1, {}, i);
    vertex.uv2 = GetOptional(mesh_.uv2, {}, i);
    vertex.uv3 = GetOptional(mesh_.uv3, {}, i);
    vertex.normal = GetOptional(mesh_.normals, DEFAULT_NORMAL, i);
    vertex.tangent = GetOptional(mesh_.tangents, DEFAULT_TANGENT, i);
    return vertex;
}

void VertexHelper::SetUIVertex(const UIVertex& vertex, int index) {
    size_t i = static_cast<size_t>(index), count = mesh_.positions.size();
    mesh_.positions.at(i) = vertex.position;
    SetOptional(mesh_.colors, vertex.color, {255, 255, 255, 255}, i, count);
    SetOptional(mesh_.uv0, vertex.uv0, {}, i, count);
    SetOptional(mesh_.uv1, vertex.uv1, {}, i, count);
    SetOptional(mesh_.uv2, vertex.uv2, {}, i, count);
    SetOptional(mesh_.uv3, vertex.uv3, {}, i, count);
    SetOptional(mesh_.normals, vertex.normal, DEFAULT_NORMAL, i, count);
    SetOptional(mesh_.tangents, vertex.tangent, DEFAULT_TANGENT, i, count);
}

void VertexHelper::AddVert(const Vector3& position, Color::Bytes color, const Vector4& uv0) {
    mesh_.positions.push_back(position);
    mesh_.colors.push_back(color);
    mesh_.uv0.push_back(uv0);
    Extend(mesh_.uv1, {});
    Extend(mesh_.uv2, {});
    Extend(mesh_.uv3, {});
    Extend(mesh_.normals, DEFAULT_NORMAL);
    Extend(mesh_.tangents, DEFAULT_TANGENT);
}

void VertexHelper::AddVert(const UIVertex& vertex) {
    size_t count = mesh_.positions.size();
    mesh_.positions.push_back(vertex.position);
    mesh_.colors.push_back(vertex.color);
    mesh_.uv0.push_back(vertex.uv0);
    AddOptional(mesh_.uv1, vertex.uv1, {}, count);
    AddOptional(mesh_.uv2, vertex.uv2, {}, count);
    AddOptional(mesh_.uv3, vertex.uv3, {}, count);
    AddOptional(mesh_.normals, vertex.normal, DEFAULT_NORMAL, count);
    AddOptional(mesh_.tangents, vertex.tangent, DEFAULT_TANGENT, count);
}

void VertexHelper::AddTriangle(int a, int b, int c) {
    for (int index : {a, b, c}) mesh_.indices.push_back(static_cast<uint16_t>(index));
}

void VertexHelper::AddUIVertexQuad(std::span<const UIVertex, 4> corners) {
    int first = CurrentVertCount();
    for (const UIVertex& corner : corners) AddVert(corner);
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 3, first);
}

void VertexHelper::AddUIVertexStream(std::span<const UIVertex> vertices, std::span<const int> indices) {
    for (const UIVertex& vertex : vertices) AddVert(vertex);
    for (int index : indices) mesh_.indices.push_back(static_cast<uint16_t>(index));
}

void VertexHelper::GetUIVertexStream(std::vector<UIVertex>& stream) const {
    stream.clear();
    stream.reserve(mesh_.indices.size());
    for (uint16_t index : mesh_.indices) stream.push_back(GetUIVertex(index));
}

void VertexHelper::AddUIVertexTriangleStream(std::span<const UIVertex> vertices) {
    Clear();
    for (const UIVertex& vertex : vertices) {
        mesh_.indices.push_back(static_cast<uint16_t>(CurrentVertCount()));
        AddVert(vertex);
    }
}

void VertexHelper::FillMesh(Mesh& mesh) const {
    mesh.Clear();
    if (CurrentVertCount() >= VERTEX_LIMIT) throw std::length_error("Mesh can not have more than 65000 vertices");
    mesh = mesh_;
}

}  // namespace Lumora
