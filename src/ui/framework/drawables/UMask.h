// A picture whose shape cuts what is drawn below it: a mask.
//
// It leaves a mark in the stencil where it is drawn, and takes it back behind its children, so that masks can stand within and beside one
// another: up to eight deep. A mask is the first widget of its object.
#pragma once

#include "ui/framework/drawables/UImage.h"

namespace Lumora {

class UMask : public UImage, public IStencilMask, public IRaycastFilter {
public:
    bool ignoreRaycastValid = false;  ///< touches reach what it cuts off
    bool ShowMaskGraphic() const { return showMaskGraphic_; }  ///< the picture itself, too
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
