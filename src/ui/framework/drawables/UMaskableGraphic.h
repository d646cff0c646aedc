// The base class of drawables that masks among their ancestors can cut off. Masks also block touches, but by their rectangle and not by their shape.
//
// Inside stencil, soft and round masks the drawable has a copy of its material that takes the masks into account; drawables with the same material
// and masks share the copy. A `URectMask` only sets the clipping of the renderer, and needs no other material.
#pragma once

#include "ui/framework/core/Masks.h"
#include "ui/framework/drawables/UGraphic.h"

namespace Lumora {

class URectMask;

class UMaskableGraphic : public UGraphic, public IMaterialModifier, public IMaskable {
public:
    bool Maskable() const { return maskable_; }
    void SetMaskable(bool isMaskable);

    bool Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const override;
    engine::Material* GetModifiedMaterial(engine::Material* material) override;
    void RecalculateMasking() override { SetMaterialDirty(); }
    void RecalculateClipping() override;

    // --- Called by the `URectMask` that clips it. Rectangles are in the space of the root canvas ---
    virtual void Cull(const engine::Rect& clipRect, bool isValid);  ///< culls the widget if it lies outside `clipRect`, or if `isValid` is false
    virtual void SetClipRect(const engine::Rect& clipRect, bool isValid);
    virtual void SetClipSoftness(Vector2 softness);

    void OnParentChanged() override;
    void OnCanvasChanged() override;

    FIELDS_AND(UGraphic, maskable_)

protected:
    void OnDefaultShow() override;
    void OnDefaultHide() override;
    /// Releases the copies of the widget's material that were made for masks.
    void DropMaskMaterials();

    Ref<engine::Material> maskMaterial_;  ///< copy of the widget's material for stencil masks; null: no copy

private:
    engine::Rect RootCanvasRect() const;
    void UpdateCull(bool isCulled);

    bool maskable_ = true;
    Ref<engine::Material> softMaskMaterial_, roundMaskMaterial_;
    Ref<URectMask> parentMask_;
};

}  // namespace Lumora
