#include "ui/drawables/PictureShapes.h"

#include <cmath>
#include <numbers>

namespace Lumora {

using engine::Vector2;

namespace {

constexpr float TOP = std::numbers::pi_v<float> / 2;

void AddPoint(VertexHelper& mesh, const Stretched& picture, Vector2 place) {
    const engine::Vector4 &area = picture.place, &uv = picture.uv;
    float u = uv.x + (uv.z - uv.x) * (place.x - area.x) / (area.z - area.x), v = uv.y + (uv.w - uv.y) * (place.y - area.y) / (area.w - area.y);
    mesh.AddVert({place.x, place.y}, picture.color, {u, v, 0, 0});
}

/// Returns a corner of the polygon with which a circle is drawn. `index` counts the corners counterclockwise from the top.
Vector2 OnCircle(const Stretched& picture, float radius, int index, int segments) {
    float angle = TOP + 2 * std::numbers::pi_v<float> * static_cast<float>(index) / static_cast<float>(segments);
    return picture.Middle() + Vector2{std::cos(angle), std::sin(angle)} * radius;
}

/// Adds the triangles of a ring. All vertices of the mesh have to be pairs of an outer and an inner corner; the last pair is joined to the first.
void CloseRing(VertexHelper& mesh) {
    int count = mesh.CurrentVertCount();
    for (int outer = 0; outer < count; outer += 2) {
        int outerBefore = (outer + count - 2) % count, innerBefore = outerBefore + 1;
        mesh.AddTriangle(outer, outerBefore, innerBefore);
        mesh.AddTriangle(outer + 1, outer, innerBefore);
    }
}

}  // namespace

void FitAspect(engine::Rect& area, Vector2 size, Vector2 pivot) {
    if (size.x <= 0 || size.y <= 0 || area.width <= 0 || area.height <= 0) return;
    float ratio = size.x / size.y;
    Vector2 before = area.Size();
    if (ratio > area.width / area.height) area.height = area.width / ratio;
    else area.width = area.height * ratio;
    area.x += (before.x - area.width) * pivot.x;
    area.y += (before.y - area.height) * pivot.y;
}

QuadWriter::QuadWriter(VertexHelper& mesh, size_t count) {
    mesh.Clear();
    engine::Mesh& streams = mesh.Streams();
    streams.positions.resize(count * 4);
    streams.colors.resize(count * 4);
    streams.uv0.resize(count * 4);
    streams.indices.resize(count * 6);
    uint16_t* index = streams.indices.data();
    for (size_t first = 0; first < count * 4; first += 4)
        for (size_t corner : {0, 1, 2, 2, 3, 0}) *index++ = static_cast<uint16_t>(first + corner);
    position_ = streams.positions.data();
    color_ = streams.colors.data();
    uv_ = streams.uv0.data();
}

void AddQuad(VertexHelper& mesh, Vector2 low, Vector2 high, engine::Color::Bytes color, Vector2 uvLow, Vector2 uvHigh) {
    int first = mesh.CurrentVertCount();
    mesh.AddVert({low.x, low.y}, color, {uvLow.x, uvLow.y, 0, 0});
    mesh.AddVert({low.x, high.y}, color, {uvLow.x, uvHigh.y, 0, 0});
    mesh.AddVert({high.x, high.y}, color, {uvHigh.x, uvHigh.y, 0, 0});
    mesh.AddVert({high.x, low.y}, color, {uvHigh.x, uvLow.y, 0, 0});
    mesh.AddTriangle(first, first + 1, first + 2);
    mesh.AddTriangle(first + 2, first + 3, first);
}

void AddWhole(VertexHelper& mesh, Stretched picture, ETransType flip, ETransType mirror) {
    engine::Vector4 &place = picture.place, &uv = picture.uv;
    if (IsOn(flip, ETransType::Horizontal)) std::swap(uv.x, uv.z);
    if (IsOn(flip, ETransType::Vertical)) std::swap(uv.y, uv.w);
    Vector2 middle = picture.Middle();
    bool isWide = IsOn(mirror, ETransType::Horizontal), isHigh = IsOn(mirror, ETransType::Vertical);
    for (int row = 0; row <= int{isHigh}; ++row)
        for (int column = 0; column <= int{isWide}; ++column) {
            Vector2 low{isWide && column == 0 ? middle.x : place.x, isHigh && row == 0 ? middle.y : place.y};
            Vector2 high{isWide && column == 1 ? middle.x : place.z, isHigh && row == 1 ? middle.y : place.w};
            Vector2 uvLow{column == 1 ? uv.z : uv.x, row == 1 ? uv.w : uv.y}, uvHigh{column == 1 ? uv.x : uv.z, row == 1 ? uv.y : uv.w};
            AddQuad(mesh, low, high, picture.color, uvLow, uvHigh);
        }
}

void AddConvex(VertexHelper& mesh, const Stretched& picture, std::span<const Vector2> corners) {
    for (Vector2 corner : corners) AddPoint(mesh, picture, corner);
    for (int i = 2; i < static_cast<int>(corners.size()); ++i) mesh.AddTriangle(0, i - 1, i);
}

void AddCircle(VertexHelper& mesh, const Stretched& picture, float radius, int segments) {
    if (radius <= 0 || segments <= 0 || picture.ShorterSide() <= 0) return;
    AddPoint(mesh, picture, picture.Middle());
    for (int i = 0; i <= segments; ++i) AddPoint(mesh, picture, OnCircle(picture, radius, i, segments));
    for (int i = 1; i <= segments; ++i) mesh.AddTriangle(i, 0, i + 1);
}

void AddRing(VertexHelper& mesh, const Stretched& picture, float outerRadius, float innerRadius, int segments) {
    if (picture.ShorterSide() <= 0) return;
    for (int i = 0; i < segments; ++i) {
        AddPoint(mesh, picture, OnCircle(picture, outerRadius, i, segments));
        AddPoint(mesh, picture, OnCircle(picture, innerRadius, i, segments));
    }
    CloseRing(mesh);
}

void AddRectFrame(VertexHelper& mesh, const Stretched& picture, float thickness) {
    if (thickness <= 0 || picture.ShorterSide() <= 0) return;
    const engine::Vector4& place = picture.place;
    struct Corner {
        Vector2 outer, inwards;
    };
    for (const Corner& corner :
         {Corner{{place.z, place.y}, {-1, 1}}, {{place.z, place.w}, {-1, -1}}, {{place.x, place.w}, {1, -1}}, {{place.x, place.y}, {1, 1}}}) {
        AddPoint(mesh, picture, corner.outer);
        AddPoint(mesh, picture, corner.outer + corner.inwards * thickness);
    }
    CloseRing(mesh);
}

}  // namespace Lumora
