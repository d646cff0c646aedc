// Something drawn that masks above it cut off, and whose touches they refuse.
//
// Masks of a shape act through its material: it gets a copy that obeys them. The nearest rectangle acts through its renderer, which keeps the
// material, so that everything under one rectangle is still drawn together.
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

    // --- By the rectangle that clips it, in the space of the root canvas ---
    virtual void Cull(const engine::Rect& clipRect, bool isValid);  ///< not drawn at all when it lies outside
    virtual void SetClipRect(const engine::Rect& clipRect, bool isValid);
    virtual void SetClipSoftness(Vector2 softness);

    void OnParentChanged() override;
    void OnCanvasChanged() override;

    FIELDS_AND(UGraphic, maskable_)

protected:
    void OnDefaultShow() override;
    void OnDefaultHide() override;
    /// Gives back the copies of materials.
    void DropMaskMaterials();

    Ref<engine::Material> maskMaterial_;  ///< with the marks of the masks above

private:
    engine::Rect RootCanvasRect() const;
    void UpdateCull(bool isCulled);

    bool maskable_ = true;
    Ref<engine::Material> softMaskMaterial_, roundMaskMaterial_;
    Ref<URectMask> parentMask_;
};

}  // namespace Lumora
