// The shapes that pictures are drawn in, whatever they show: sprites, parts of an atlas, whole textures.
#pragma once

#include <algorithm>
#include <array>
#include <span>

#include "ui/framework/core/VertexHelper.h"
#include "ui/framework/drawables/EDrawType.h"

namespace Lumora {

/// A picture stretched over a rectangle: left, bottom, right and top, there and in its texture.
struct Stretched {
    engine::Vector4 place, uv;
    engine::Color::Bytes color;

    engine::Vector2 Middle() const { return {(place.x + place.z) / 2, (place.y + place.w) / 2}; }
    float ShorterSide() const { return std::min(place.z - place.x, place.w - place.y); }
};

/// Makes an area as wide or as high as the proportions of `size` allow; what it loses goes to both sides of the pivot.
void FitAspect(engine::Rect& area, engine::Vector2 size, engine::Vector2 pivot);

/// Writes a shape of many quads, in a fraction of the time that `AddQuad` takes: there is room for all of them from the start.
class QuadWriter {
public:
    /// Clears the mesh. As many quads must follow.
    QuadWriter(VertexHelper& mesh, size_t count);
    void Add(engine::Vector2 low, engine::Vector2 high, engine::Color::Bytes color, engine::Vector2 uvLow, engine::Vector2 uvHigh) {
        std::copy_n(std::array<engine::Vector3, 4>{{{low.x, low.y}, {low.x, high.y}, {high.x, high.y}, {high.x, low.y}}}.begin(), 4, position_);
        std::fill_n(color_, 4, color);
        std::copy_n(std::array<engine::Vector4, 4>{{{uvLow.x, uvLow.y}, {uvLow.x, uvHigh.y}, {uvHigh.x, uvHigh.y}, {uvHigh.x, uvLow.y}}}.begin(), 4,
                    uv_);
        position_ += 4;
        color_ += 4;
        uv_ += 4;
    }

private:
    engine::Vector3* position_;
    engine::Color::Bytes* color_;
    engine::Vector4* uv_;
};

void AddQuad(VertexHelper& mesh, engine::Vector2 low, engine::Vector2 high, engine::Color::Bytes color, engine::Vector2 uvLow,
             engine::Vector2 uvHigh);
/// Mirrored, the whole picture lies in the right or upper half, and turned round in the other one.
void AddWhole(VertexHelper& mesh, Stretched picture, ETransType flip, ETransType mirror);

// These show the part of the picture that they cover.
void AddConvex(VertexHelper& mesh, const Stretched& picture, std::span<const engine::Vector2> corners);
void AddCircle(VertexHelper& mesh, const Stretched& picture, float radius, int segments);
void AddRing(VertexHelper& mesh, const Stretched& picture, float outerRadius, float innerRadius, int segments);
void AddRectFrame(VertexHelper& mesh, const Stretched& picture, float thickness);

/// Turned round on an axis: the ends of what is read change places.
inline bool IsOn(ETransType type, ETransType axis) { return type == axis || type == ETransType::Both; }

}  // namespace Lumora
