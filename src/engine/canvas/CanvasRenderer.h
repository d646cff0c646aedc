// What one object shows on a canvas: a mesh in its own rectangle's space, with material, texture and opacity.
#pragma once

#include <optional>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"

namespace engine {

class Canvas;

class CanvasRenderer final : public Component {
public:
    void SetMesh(const Mesh& mesh);  ///< copies the mesh: the caller can reuse its own
    // Material and texture stay loaded while this renderer has them. If the owner destroys one explicitly, the default is used.
    void SetMaterial(Material* material);  ///< null: the default material
    void SetTexture(Texture* texture);  ///< null: plain white
    /// Draws the mesh a second time with this material, after everything below this object has been drawn: a mask erases its mark in the
    /// stencil this way. Null: no second draw.
    void SetClosingMaterial(Material* material);
    void SetOpacity(float opacity);  ///< clamped to 0..1 when it is drawn
    void SetCulled(bool isCulled);
    /// Cuts off what lies outside this rectangle, given in the space of the root canvas.
    void EnableClipping(const Rect& area);
    void DisableClipping();
    void SetClipSoftness(Vector2 softness);  ///< width of the soft edge on each axis
    void Clear();

    const Mesh& GetMesh() const { return mesh_; }
    Material* GetMaterial() const { return material_.Get(); }
    Material* ClosingMaterial() const { return closingMaterial_.Get(); }
    Texture* GetTexture() const { return texture_.Get(); }
    float Opacity() const { return opacity_; }
    bool IsCulled() const { return isCulled_; }
    const std::optional<Rect>& ClipArea() const { return clipArea_; }
    Vector2 ClipSoftness() const { return clipSoftness_; }
    /// Returns whether the object's place or size has changed since the last call. This works for one caller only.
    bool HasMovedSinceLastCall();
    /// Returns the place in the canvas's drawing order (`Canvas::Order`), even if there is nothing to draw; -1 if inactive or on no canvas.
    int AbsoluteDepth() const;
    bool IsDrawn() const { return IsActiveAndEnabled() && !isCulled_ && !mesh_.IsEmpty(); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Canvas;
    Canvas* GetCanvas() const;
    void Tell();

    Mesh mesh_;
    AssetRef<Material> material_, closingMaterial_;
    AssetRef<Texture> texture_;
    float opacity_ = 1;
    bool isCulled_ = false;
    std::optional<Rect> clipArea_;
    Vector2 clipSoftness_;
    uint32_t seenVersion_ = UINT32_MAX;
    Rect seenRect_;
    int depth_ = -1;
};

}  // namespace engine
