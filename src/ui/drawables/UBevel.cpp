#include "ui/drawables/UBevel.h"

#include <algorithm>

#include "engine/scene/ClassRegistry.h"

namespace Lumora {

REGISTER_COMPONENT(UBevel)

namespace {

struct Line {
    Vector2 from, to;
    Vector2 At(float share) const { return engine::Lerp(from, to, share); }
};

/// Sets `place` to the point where two lines cross. Returns false if they are parallel.
bool Cross(const Line& a, const Line& b, Vector2& place) {
    for (const Line& line : {a, b})
        if ((line.to - line.from).SquaredLength() < 1e-6f) {  // two corners of the drawable meet here, which makes it a triangle
            place = line.from;
            return true;
        }
    Vector2 wayA = a.to - a.from, wayB = b.to - b.from, between = b.from - a.from;
    float turn = wayA.x * wayB.y - wayA.y * wayB.x;
    if (engine::Approximately(turn, 0)) return false;
    place = a.At((between.x * wayB.y - between.y * wayB.x) / turn);
    return true;
}

}  // namespace

void UBevel::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled()) return;
    overallBevel_ ? BendAll(mesh) : BendQuads(mesh);
}

void UBevel::BendQuads(VertexHelper& mesh) const {
    const Vector2 ways[]{bevelLBSize_, bevelLUSize_, bevelRUSize_, bevelRBSize_};  // in the order of a picture's corners
    std::vector<engine::Vector3>& places = mesh.Streams().positions;
    for (size_t i = 0; i < places.size(); ++i) places[i] = places[i].XY() + ways[i % 4];
}

void UBevel::BendAll(VertexHelper& mesh) const {
    engine::Rect area = mesh.Streams().Bounds();
    float growth = 1;
    if (customBevelRect_) {
        if (bevelRectSize_.x <= 0 || bevelRectSize_.y <= 0) return;
        growth = std::max({1.0f, area.width / bevelRectSize_.x, area.height / bevelRectSize_.y});
        Vector2 size = bevelRectSize_ * growth;
        area = {-size.x / 2, -size.y / 2, size.x, size.y};
    }
    if (area.width <= 0 || area.height <= 0) return;
    Vector2 leftBottom = Vector2(area.x, area.y) + bevelLBSize_ * growth, leftTop = Vector2(area.x, area.Top()) + bevelLUSize_ * growth;
    Vector2 rightTop = Vector2(area.Right(), area.Top()) + bevelRUSize_ * growth, rightBottom = Vector2(area.Right(), area.y) + bevelRBSize_ * growth;
    Line bottom{leftBottom, rightBottom}, top{leftTop, rightTop}, left{leftBottom, leftTop}, right{rightBottom, rightTop};
    for (engine::Vector3& place : mesh.Streams().positions) {
        float x = (place.x - area.x) / area.width, y = (place.y - area.y) / area.height;
        Vector2 bent;
        if (Cross({bottom.At(x), top.At(x)}, {left.At(y), right.At(y)}, bent)) place = bent;
    }
}

}  // namespace Lumora
