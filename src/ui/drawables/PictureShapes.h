// Builds the meshes of pictures: rectangles, circles, rings and frames. Shared by `UImage` and `URawImage`.
#pragma once

#include <algorithm>
#include <array>
#include <span>

#include "ui/core/VertexHelper.h"
#include "ui/drawables/EDrawType.h"

namespace Lumora {

/// A picture stretched over a rectangle. `place` is the rectangle in the widget's local space, `uv` the part of the texture that it shows. Both are
/// left, bottom, right, top.
struct Stretched {
    engine::Vector4 place, uv;
    engine::Color::Bytes color;

    engine::Vector2 Middle() const { return {(place.x + place.z) / 2, (place.y + place.w) / 2}; }
    float ShorterSide() const { return std::min(place.z - place.x, place.w - place.y); }
};

/// Makes an area narrower or lower, so that it gets the proportions of `size`. `pivot` (0 to 1 on both axes) is the point of the area that stays
/// where it is.
void FitAspect(engine::Rect& area, engine::Vector2 size, engine::Vector2 pivot);

/// Writes a mesh of many quads. Much faster than calling `AddQuad` for each, since it allocates the memory for all of them at once.
class QuadWriter {
public:
    /// Clears the mesh and makes room for `count` quads. Then `Add` has to be called exactly `count` times.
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
/// Adds a rectangle with the whole picture. `flip`: on which axes the picture is reversed. `mirror`: on which axes the rectangle shows the picture in
/// one half and its mirror image in the other.
void AddWhole(VertexHelper& mesh, Stretched picture, ETransType flip, ETransType mirror);

// --- Shapes that show only a part of a picture. The mesh must be empty before ---

/// Writes a picture cut to a convex polygon into an empty mesh. `corners`: the polygon's corners in the widget's local space, all inside the picture.
void AddConvex(VertexHelper& mesh, const Stretched& picture, std::span<const engine::Vector2> corners);
void AddCircle(VertexHelper& mesh, const Stretched& picture, float radius, int segments);
void AddRing(VertexHelper& mesh, const Stretched& picture, float outerRadius, float innerRadius, int segments);
void AddRectFrame(VertexHelper& mesh, const Stretched& picture, float thickness);

/// Returns whether a picture with this `type` is flipped or mirrored on `axis`.
inline bool IsOn(ETransType type, ETransType axis) { return type == axis || type == ETransType::Both; }

}  // namespace Lumora
