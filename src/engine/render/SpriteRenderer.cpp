#include "engine/render/SpriteRenderer.h"

#include <algorithm>

#include "engine/render/Batcher.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"

namespace engine {

REGISTER_COMPONENT(SpriteRenderer)

void SpriteRenderer::Draw(Batcher& batcher, const Camera&) {
    const Sprite* picture = sprite.Get();
    if (!picture || color.a <= 0) return;
    batcher.Use(UsedMaterial(), picture->GetTexture());
    if (drawMode == SpriteDrawMode::Sliced && picture->HasBorder()) return DrawSliced(batcher);
    if (drawMode == SpriteDrawMode::Tiled) return DrawTiled(batcher);

    Vector2 whole = drawMode == SpriteDrawMode::Simple ? picture->UnitSize() : size;
    Vector2 unit{whole.x / picture->PixelSize().x, whole.y / picture->PixelSize().y};
    const Vector4& padding = picture->Padding();
    Vector2 low{-picture->Pivot().x * whole.x, -picture->Pivot().y * whole.y};
    Rect place{low.x + padding.x * unit.x, low.y + padding.y * unit.y, whole.x - (padding.x + padding.z) * unit.x,
               whole.y - (padding.y + padding.w) * unit.y};
    AddQuad(batcher, place, picture->OuterUv());
}

void SpriteRenderer::AddQuad(Batcher& batcher, const Rect& place, const Rect& uv) {
    const Matrix4& world = GetTransform().LocalToWorld();
    float left = flipX ? -place.x : place.x, right = flipX ? -place.Right() : place.Right();
    float bottom = flipY ? -place.y : place.y, top = flipY ? -place.Top() : place.Top();
    Color::Bytes bytes = color.ToBytes();
    Vertex* corner = batcher.AddQuad();
    auto put = [&](float x, float y, float u, float v) {
        *corner++ = {{world.m[0] * x + world.m[4] * y + world.m[12], world.m[1] * x + world.m[5] * y + world.m[13],
                      world.m[2] * x + world.m[6] * y + world.m[14]},
                     bytes,
                     {u, v}};
    };
    put(left, bottom, uv.x, uv.y);
    put(right, bottom, uv.Right(), uv.y);
    put(right, top, uv.Right(), uv.Top());
    put(left, top, uv.x, uv.Top());
}

void SpriteRenderer::DrawSliced(Batcher& batcher) {
    const Sprite& picture = *sprite;
    float unit = 1 / picture.PixelsPerUnit();
    const Vector4 &border = picture.Border(), &padding = picture.Padding();
    const Rect &outer = picture.OuterUv(), &inner = picture.InnerUv();
    Vector2 low{-picture.Pivot().x * size.x, -picture.Pivot().y * size.y};
    // If there is less room than the borders need, all of them shrink by the same factor, so that round ends stay round.
    float needed = std::max({(border.x + border.z) * unit / size.x, (border.y + border.w) * unit / size.y, 1.0f});
    unit /= needed;
    float x[] = {padding.x * unit, border.x * unit, size.x - border.z * unit, size.x - padding.z * unit};
    float y[] = {padding.y * unit, border.y * unit, size.y - border.w * unit, size.y - padding.w * unit};
    float u[] = {outer.x, inner.x, inner.Right(), outer.Right()}, v[] = {outer.y, inner.y, inner.Top(), outer.Top()};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            Rect place{low.x + x[column], low.y + y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            if (place.width > 1e-6f && place.height > 1e-6f)
                AddQuad(batcher, place, {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]});
        }
}

void SpriteRenderer::DrawTiled(Batcher& batcher) {
    const Sprite& picture = *sprite;
    Vector2 tile = picture.UnitSize();
    Vector2 low{-picture.Pivot().x * size.x, -picture.Pivot().y * size.y};
    const Rect& uv = picture.OuterUv();
    // The part of a tile that isn't transparent. The last tiles of a row or column are cut off.
    float unit = 1 / picture.PixelsPerUnit();
    const Vector4& padding = picture.Padding();
    Rect shown{padding.x * unit, padding.y * unit, tile.x - (padding.x + padding.z) * unit, tile.y - (padding.y + padding.w) * unit};
    for (float y = shown.y; y < size.y - 1e-4f; y += tile.y)
        for (float x = shown.x; x < size.x - 1e-4f; x += tile.x) {
            float width = std::min(shown.width, size.x - x), height = std::min(shown.height, size.y - y);
            AddQuad(batcher, {low.x + x, low.y + y, width, height}, {uv.x, uv.y, uv.width * width / shown.width, uv.height * height / shown.height});
        }
}

}  // namespace engine
