// Draws a sprite where its object stands.
#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

namespace engine {

enum class SpriteDrawMode { Simple, Sliced, Tiled };
ENUM_NAMES(SpriteDrawMode, Simple, Sliced, Tiled)

class SpriteRenderer : public Renderer {
public:
    AssetRef<Sprite> sprite;
    Color color;
    bool flipX = false, flipY = false;
    SpriteDrawMode drawMode = SpriteDrawMode::Simple;
    Vector2 size{1, 1};  ///< width and height in units, for the modes Sliced and Tiled

    void Draw(Batcher& batcher, const Camera& camera) override;

    FIELDS_AND(Renderer, sprite, color, flipX, flipY, drawMode, size)

private:
    void DrawSliced(Batcher& batcher);
    void DrawTiled(Batcher& batcher);
    /// Adds a rectangle of the sprite to the batcher. `place` is in units from the sprite's pivot, `uv` is the part of the texture to show.
    void AddQuad(Batcher& batcher, const Rect& place, const Rect& uv);
};

}  // namespace engine
