// Shows a texture with a material that animation clips can change, see AnimatedMaterial.h.
#pragma once

#include "engine/render/Mesh.h"
#include "ui/drawables/URawImage.h"

namespace Lumora {

class UVfxImage final : public URawImage {
public:
    engine::MeshRenderer* MeshRenderer() const { return GetObject().Get<engine::MeshRenderer>(); }
    bool HookAnim() const { return hookAnim_; }
    engine::Material* GetModifiedMaterial(engine::Material* material) override;

    FIELDS_AND(URawImage, hookAnim_)

protected:
    void OnInit() override;
    void OnWidgetDestroy() override;

private:
    bool hookAnim_ = false;
    std::unique_ptr<engine::Material> instMat_;
};

}  // namespace Lumora
