// The base class of drawables that masks above them can cut off. Touches don't hit the parts that are cut off.
//
// Stencil, soft and round masks need a special material: the drawable gets a copy of its own that takes them into account. A `URectMask` only sets
// the clipping of the renderer. The material stays the same, so drawables below one `URectMask` can still be batched.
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
    virtual void Cull(const engine::Rect& clipRect, bool isValid);  ///< stops drawing the widget while it lies outside `clipRect`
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

    Ref<engine::Material> maskMaterial_;  ///< copy of the widget's material for stencil masks; null: none

private:
    engine::Rect RootCanvasRect() const;
    void UpdateCull(bool isCulled);

    bool maskable_ = true;
    Ref<engine::Material> softMaskMaterial_, roundMaskMaterial_;
    Ref<URectMask> parentMask_;
};

}  // namespace Lumora
