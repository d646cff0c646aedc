// The base class of drawables that masks among their ancestors can cut off. Masks also block touches, but by their rectangle and not by their shape.
//
// Inside stencil, soft and round masks, the drawable is drawn with a copy of its material. Drawables with the same material and masks share one copy.
// A `URectMask` needs no copy.
#pragma once

#include "ui/core/Masks.h"
#include "ui/drawables/UGraphic.h"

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
    virtual void Cull(const engine::Rect& clipRect, bool isValid);  ///< draws the widget only if it overlaps `clipRect` and `isValid` is true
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
