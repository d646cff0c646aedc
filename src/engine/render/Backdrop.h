// Draws the sprites of a background once, into a texture, and then shows only this texture in each frame. That costs less while the sprites don't
// change.
//
// The texture holds the sprites of this object and its descendants that have the object's layer, this component's sorting layer, and an order from
// its `order` to `lastOrder`. It's painted again when one of these sprites changes, when the camera looks beyond it, when the camera has come to
// rest in another view, and every 60 frames. A margin leaves room for shakes and zooms.
//
// This works only if all renderers in this range are sprites without a material, and if the main camera is orthographic, isn't rotated, and clears
// (`Camera::clears`). Otherwise they draw themselves as usual.
#pragma once

#include <memory>
#include <vector>

#include "engine/render/SpriteRenderer.h"

namespace engine {

class Backdrop final : public Renderer {
public:
    int lastOrder = 0;

    void Draw(Batcher& batcher, const Camera& camera) override;
    void OnEnabled() override;
    void OnDisabled() override;

    /// Paints the texture again if one of its sprites has changed, or if it doesn't suit the camera's view. Called by the render system before the
    /// cameras draw.
    void Refresh();

    FIELDS_AND(Renderer, lastOrder)

private:
    /// Everything that decides how one sprite of the background looks. If any of it changes, the texture with all these sprites is painted again.
    struct Look {
        int32_t id = 0;
        uint32_t place = 0;
        Ref<const Sprite> sprite;
        Color color;
        bool flipX = false, flipY = false;
        SpriteDrawMode drawMode = SpriteDrawMode::Simple;
        Vector2 size;
        int order = 0;
        bool operator==(const Look&) const = default;
    };
    std::vector<Renderer*> FindSprites() const;
    void Take(const std::vector<Renderer*>& sprites);
    void Paint(const std::vector<Renderer*>& sprites, const Camera& camera);

    std::vector<Ref<Renderer>> taken_;  ///< the sprites that are painted into the texture, and therefore don't draw themselves
    std::vector<Look> looks_;  ///< how these sprites looked when the texture was painted
    std::unique_ptr<RenderTexture> picture_;
    Rect area_;  ///< the part of the world that the texture shows, including its margin
    Rect paintedFor_, lastView_;  ///< the part of the world that the camera saw when the texture was painted, and in the last frame
    int64_t paintedIn_ = 0;  ///< the frame in which the texture was painted
};

}  // namespace engine
