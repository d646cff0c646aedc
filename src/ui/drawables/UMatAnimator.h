// Lets animation clips change the material of the drawable on the same object. The object also needs a `MeshRenderer`: the clips write the values
// into it, and this component copies them to the drawable's material. Only shader properties that `UIConfig` lists are copied (see
// AnimatedMaterial.h).
//
//     "UImage": { ... }, "MeshRenderer": {}, "UMatAnimator": {}    // a clip animates the field "material._Shine" of the MeshRenderer
#pragma once

#include "engine/render/Mesh.h"
#include "ui/drawables/UGraphic.h"

namespace Lumora {

class UMatAnimator final : public engine::Component, public IMaterialModifier {
public:
    /// Returns the component on the same object into which clips write the material's values; null if there is none.
    engine::MeshRenderer* MeshRenderer() const { return GetObject().Get<engine::MeshRenderer>(); }
    UGraphic* Graphic() const { return GetObject().Get<UGraphic>(); }
    bool HookAnim() const { return hookAnim_; }
    /// True: clips change a copy of the drawable's material. False: clips change the material itself, which other drawables may share.
    bool UseNewMat() const { return useNewMat_; }

    engine::Material* GetModifiedMaterial(engine::Material* material) override;
    void OnCreated() override;

    FIELDS(hookAnim_, useNewMat_)

private:
    bool hookAnim_ = false, useNewMat_ = true;
    std::unique_ptr<engine::Material> instMat_;
};

}  // namespace Lumora
