// Draws a mesh on the canvas, masked and clipped like any picture. The mesh is set in an `engine::MeshRenderer` on the same object. Animation clips
// can change the material, see AnimatedMaterial.h.
#pragma once

#include "engine/render/Mesh.h"
#include "ui/drawables/UMaskableGraphic.h"

namespace Lumora {

class UMeshRenderer final : public UMaskableGraphic {
public:
    /// Returns the component on the same object that holds the mesh, its texture and its material. Call `SetVerticesDirty` after changing the mesh.
    engine::MeshRenderer* MeshRenderer() const { return GetObject().Get<engine::MeshRenderer>(); }
    bool HookAnim() const { return hookAnim_; }
    /// True: the mesh is drawn with a copy of the material. False: it is drawn with the material itself, which others may share.
    bool UseNewMat() const { return useNewMat_; }

    /// Always false: touches never hit this widget.
    bool RaycastTarget() const override { return false; }
    void SetRaycastTarget(bool) override { UMaskableGraphic::SetRaycastTarget(false); }
    engine::Texture* MainTexture() const override;
    engine::Material* GetModifiedMaterial(engine::Material* material) override;

    FIELDS_AND(UMaskableGraphic, hookAnim_, useNewMat_)

protected:
    void OnInit() override;
    void OnWidgetDestroy() override;
    void UpdateGeometry() override;

private:
    bool hookAnim_ = false, useNewMat_ = true;
    std::unique_ptr<engine::Material> instMat_;
};

}  // namespace Lumora
