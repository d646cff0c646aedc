// What stands still behind a scene, drawn once and then shown as one picture.
//
// It takes the sprites below its object that are on its layers and whose order lies between its own and `lastOrder`. The picture is made
// anew when one of them has changed, and when the camera looks beyond it; a rim leaves room for shakes and zooms. As long as one of
// them has a material of its own, or something else than a sprite stands among them, all draw themselves.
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

    /// By the render system, before the cameras draw.
    void Refresh();

    FIELDS_AND(Renderer, lastOrder)

private:
    /// All that decides how a sprite looks.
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

    std::vector<Ref<Renderer>> taken_;
    std::vector<Look> looks_;  ///< as they were painted
    std::unique_ptr<RenderTexture> picture_;
    Rect area_;         ///< of the world, that the picture shows
    Rect paintedFor_, lastView_;
};

}  // namespace engine
