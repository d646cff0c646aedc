#include "ui/drawables/UMatOutline.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/ClassRegistry.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/core/SetPropertyUtility.h"

namespace Lumora {

using engine::Vector4;

REGISTER_COMPONENT(UMatOutline)

namespace {

constexpr int SLICES = 9;  // quads of a sliced picture: column by column, from the lower left

Vector2 PlaceOf(const UIVertex& corner) { return corner.position.XY(); }
Vector2 TextureOf(const UIVertex& corner) { return {corner.uv0.x, corner.uv0.y}; }

/// Returns how far the texture coordinates change with each unit along x and y. `a`, `b`: two sides of the shape; `textureA`, `textureB`: the same
/// sides in the texture. If the shape has no area, both results are zero.
std::pair<Vector2, Vector2> StepsOf(Vector2 a, Vector2 textureA, Vector2 b, Vector2 textureB) {
    float area = a.x * b.y - a.y * b.x;
    if (area == 0) return {};
    return {(textureA * b.y - textureB * a.y) / area, (textureB * a.x - textureA * b.x) / area};
}

}  // namespace

UMatOutline::UMatOutline() : UMaterialEffect(MaterialLibrary::M_OUTLINE) {}

// --- Settings ------------------------------------------------------------------------------------------------------

void UMatOutline::SetOutlineType(EOutlineType type) {
    if (SetProperty(outlineType_, type)) MarkDirty();
}
void UMatOutline::SetEffectColor(const engine::Color& color) {
    if (SetProperty(effectColor_, color)) MarkDirty();
}
void UMatOutline::SetEffectWidth(float width) {
    if (SetProperty(effectWidth_, width)) MarkDirty();
}
void UMatOutline::SetEffectExpand(float expand) {
    if (SetProperty(effectExpand_, expand)) MarkDirty();
}

// --- Shapes --------------------------------------------------------------------------------------------------------

void UMatOutline::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled()) return;
    if (outlineType_ == EOutlineType::Other) return ModifyOtherMesh(mesh);
    int count = mesh.CurrentVertCount();
    bool isSliced = outlineType_ == EOutlineType::Image && count >= 4 * SLICES && count % 4 == 0;
    engine::Rect bounds = isSliced && count > 4 * SLICES ? mesh.Streams().Bounds() : engine::Rect();
    for (int first = 0; first + 3 < count; first += 4) {
        Sides sides;
        if (isSliced && count == 4 * SLICES) {
            int column = first / 4 / 3, row = first / 4 % 3;
            sides = {column == 0, column == 2, row == 0, row == 2};
        } else if (isSliced) {
            // A mirrored picture has more quads, in another order. Its outer sides are those that lie on the bounds of the mesh.
            const Vector2 a = PlaceOf(mesh.GetUIVertex(first)), b = PlaceOf(mesh.GetUIVertex(first + 2));
            const auto reaches = [](float one, float other, float edge) { return std::min(std::abs(one - edge), std::abs(other - edge)) < 0.01f; };
            sides = {reaches(a.x, b.x, bounds.x), reaches(a.x, b.x, bounds.Right()), reaches(a.y, b.y, bounds.y), reaches(a.y, b.y, bounds.Top())};
        }
        ModifyQuad(mesh, first, sides);
    }
}

/// Stores in the vertices what the shader needs: the original texture coordinates, and width and colour of the outline. See Outline.glsl.
void UMatOutline::Describe(std::span<UIVertex> corners, Vector2 stepX, Vector2 stepY) const {
    Vector2 low = TextureOf(corners[0]), high = low;
    for (const UIVertex& corner : corners) {
        Vector2 place = TextureOf(corner);
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    auto color = effectColor_.ToBytes();
    for (UIVertex& corner : corners) {
        corner.uv1 = {low.x, low.y, std::hypot(stepX.x, stepY.x) * effectWidth_, std::hypot(stepX.y, stepY.y) * effectWidth_};
        corner.uv2 = {high.x, high.y, static_cast<float>(color.r << 8 | color.g), static_cast<float>(color.b << 8 | color.a)};
    }
}

/// Moves a corner outwards. Its texture coordinates change in proportion, so that the picture keeps its size and place.
void UMatOutline::Push(UIVertex& corner, Vector2 way, Vector2 stepX, Vector2 stepY) const {
    corner.position.x += way.x;
    corner.position.y += way.y;
    Vector2 place = TextureOf(corner) + stepX * way.x + stepY * way.y;
    corner.uv0 = {place.x, place.y, 0, 0};
}

void UMatOutline::ModifyQuad(VertexHelper& mesh, int first, const Sides& sides) const {
    UIVertex corners[4];
    for (int i = 0; i < 4; ++i) corners[i] = mesh.GetUIVertex(first + i);
    // Opposite sides are added up, because in a quad that is folded to a triangle one of them has no length.
    auto along = [&](auto of) { return of(corners[1]) - of(corners[0]) + of(corners[2]) - of(corners[3]); };
    auto across = [&](auto of) { return of(corners[2]) - of(corners[1]) + of(corners[3]) - of(corners[0]); };
    Vector2 begun = along(PlaceOf), next = across(PlaceOf);
    auto [stepX, stepY] = StepsOf(begun, along(TextureOf), next, across(TextureOf));
    Describe(corners, stepX, stepY);
    // Each corner moves along the sides of the quad, because italic letters are slanted, and other effects may have rotated the quad.
    begun = begun.Normalized() * effectExpand_;
    next = next.Normalized() * effectExpand_;
    const Vector2 ways[]{-begun - next, begun - next, begun + next, next - begun};
    for (int i = 0; i < 4; ++i) {
        Vector2 way{(ways[i].x > 0 ? sides.right : sides.left) ? ways[i].x : 0, (ways[i].y > 0 ? sides.top : sides.bottom) ? ways[i].y : 0};
        if (way.x != 0 || way.y != 0) Push(corners[i], way, stepX, stepY);
        mesh.SetUIVertex(corners[i], first + i);
    }
}

void UMatOutline::ModifyOtherMesh(VertexHelper& mesh) const {
    static std::vector<UIVertex> stream;
    mesh.GetUIVertexStream(stream);
    for (size_t first = 0; first + 2 < stream.size(); first += 3) {
        std::span<UIVertex> corners(&stream[first], 3);
        auto side = [&](size_t end, auto of) { return of(corners[end]) - of(corners[0]); };
        auto [stepX, stepY] = StepsOf(side(1, PlaceOf), side(1, TextureOf), side(2, PlaceOf), side(2, TextureOf));
        Describe(corners, stepX, stepY);
        auto [left, right] = std::minmax({corners[0].position.x, corners[1].position.x, corners[2].position.x});
        auto [bottom, top] = std::minmax({corners[0].position.y, corners[1].position.y, corners[2].position.y});
        Vector2 middle{(left + right) / 2, (bottom + top) / 2};
        for (UIVertex& corner : corners)
            Push(corner,
                 {corner.position.x > middle.x ? effectExpand_ : -effectExpand_, corner.position.y > middle.y ? effectExpand_ : -effectExpand_},
                 stepX, stepY);
    }
    mesh.Clear();
    mesh.AddUIVertexTriangleStream(stream);
}

}  // namespace Lumora
