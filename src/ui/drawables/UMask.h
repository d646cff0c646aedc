// A picture that serves as a mask: its descendants show only inside its shape.
//
// It marks its shape in the stencil buffer, and removes the mark after its descendants were drawn. So masks can stand side by side and be nested, up
// to eight deep.
#pragma once

#include "ui/drawables/UImage.h"

namespace Lumora {

class UMask : public UImage, public IStencilMask, public IRaycastFilter {
public:
    bool ignoreRaycastValid = false;  ///< true: touches outside the mask's rectangle reach its descendants, too
    bool ShowMaskGraphic() const { return showMaskGraphic_; }  ///< also draws the mask's own picture, behind its descendants
    void SetShowMaskGraphic(bool isShown);

    engine::Material* GetModifiedMaterial(engine::Material* material) override;
    bool IsRaycastLocationValid(Vector2 screenPoint, const engine::Camera* eventCamera) const override;

    FIELDS_AND(UImage, showMaskGraphic_, ignoreRaycastValid)

protected:
    void OnDefaultShow() override;
    void OnDefaultHide() override;

private:
    void SetMaterials(engine::Material* mask, engine::Material* unmask);

    bool showMaskGraphic_ = false;
    Ref<engine::Material> unmaskMaterial_;
};

}  // namespace Lumora
