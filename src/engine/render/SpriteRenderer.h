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
    Vector2 size{1, 1};  ///< in units, for the sliced and the tiled mode

    void Draw(Batcher& batcher, const Camera& camera) override;

    FIELDS_AND(Renderer, sprite, color, flipX, flipY, drawMode, size)

private:
    void DrawSliced(Batcher& batcher);
    void DrawTiled(Batcher& batcher);
    /// `place` in units from the pivot, `uv` in the texture.
    void AddQuad(Batcher& batcher, const Rect& place, const Rect& uv);
};

}  // namespace engine
