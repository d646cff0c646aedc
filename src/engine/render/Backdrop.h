// Draws the sprites behind a scene once, into a texture, and then shows that one picture in each frame, which costs less while nothing moves there.
//
// The picture holds the sprites below this object that have the same layer and sorting layer, and an order between this component's `order` and
// `lastOrder`. It's painted again when one of them has changed, or when the camera looks beyond it; a margin leaves room for shakes and zooms. If
// one of these renderers has a material, or isn't a sprite, there is no picture and all of them draw themselves.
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

    /// Paints the picture again if a sprite in it or the camera's view has changed. Called by the render system before the cameras draw.
    void Refresh();

    FIELDS_AND(Renderer, lastOrder)

private:
    /// Everything that decides how a sprite looks. If any of it changes, the picture is painted again.
    struct Look {
        int32_t id = 0;
        uint32_t place = 0;
        Ref<const Sprite> sprite;
        Color color;
        bool flipX = false, flipY = false;
        SpriteDrawMode drawMode = SpriteDrawMode::Simple;
        Vector2 size;
        int order = 0, tree = 0;
        bool operator==(const Look&) const = default;
    };
    std::vector<Renderer*> FindSprites() const;
    void Take(const std::vector<Renderer*>& sprites);
    void Paint(const std::vector<Renderer*>& sprites, const Camera& camera);

    std::vector<Ref<Renderer>> taken_;  ///< the sprites that are part of the picture
    std::vector<Look> looks_;  ///< how the sprites looked when the picture was painted
    std::unique_ptr<RenderTexture> picture_;
    Rect area_;                   ///< the part of the world that the picture shows
    Rect paintedFor_, lastView_;  ///< the part of the world that the camera saw when the picture was painted, and in the last frame
};

}  // namespace engine
