// A component that shows a mesh on a canvas, with a material, a texture and an opacity. The mesh is in the local space of its object.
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
    /// Sets the mesh's material; null: the default one. The material stays loaded while this renderer uses it.
    void SetMaterial(Material* material);
    void SetTexture(Texture* texture);  ///< null: plain white; another texture stays loaded while this renderer uses it
    /// Draws the mesh a second time with this material, after all descendants of this object have been drawn. A mask uses this to erase its shape
    /// from the stencil buffer. Null: no second draw.
    void SetClosingMaterial(Material* material);
    void SetOpacity(float opacity);  ///< 0 to 1; other values are clamped when the mesh is drawn
    void SetCulled(bool isCulled);
    /// Cuts off the parts of the mesh outside `area`, which is in the local space of the root canvas.
    void EnableClipping(const Rect& area);
    void DisableClipping();
    void SetClipSoftness(Vector2 softness);  ///< how wide, in units, the soft edge inside the clipping area is on each axis; 0: a hard edge
    void Clear();

    const Mesh& GetMesh() const { return mesh_; }
    Material* GetMaterial() const { return material_.Get(); }
    Material* ClosingMaterial() const { return closingMaterial_.Get(); }
    Texture* GetTexture() const { return texture_.Get(); }
    float Opacity() const { return opacity_; }
    bool IsCulled() const { return isCulled_; }
    const std::optional<Rect>& ClipArea() const { return clipArea_; }
    /// Returns whether the object's transform or size has changed since the last call. Only one caller may use this, because each call resets it.
    bool HasMovedSinceLastCall();
    /// Returns this renderer's index in its canvas's drawing order (`Canvas::Order`), even if it has nothing to draw; -1 if it's inactive or on no
    /// canvas.
    int AbsoluteDepth() const;
    bool IsDrawn() const { return IsActiveAndEnabled() && !isCulled_ && !mesh_.IsEmpty(); }
    /// Returns whether the mesh is a single rectangle without transparent pixels. Doesn't consider `Opacity`.
    bool IsSolid() const;

    bool isOpaque = false;  ///< true: the part of the texture that the mesh shows has no transparent pixels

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
