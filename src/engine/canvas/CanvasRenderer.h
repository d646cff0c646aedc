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
    void SetMesh(const Mesh& mesh);  ///< copied: one work mesh may serve all
    // Both are kept loaded while they show. One that its owner destroys all the same gives way to the default.
    void SetMaterial(Material* material);  ///< null: the default
    void SetTexture(Texture* texture);
    /// Draws the mesh once more, behind everything below this object: how a mask takes its mark back. Null: no such draw.
    void SetClosingMaterial(Material* material);
    void SetOpacity(float opacity);  ///< cut to 0..1 where it is drawn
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
    /// Whether it stands elsewhere, or has another size, than when this was asked last.
    bool HasMoved();
    /// Place in the canvas's drawing order, also of one that has nothing to draw; -1 when it is off, or on no canvas.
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
