#include "ui/drawables/UMatAnimator.h"

#include "engine/scene/ClassRegistry.h"
#include "ui/drawables/AnimatedMaterial.h"

namespace Lumora {

REGISTER_COMPONENT(UMatAnimator)

void UMatAnimator::OnCreated() {
    UGraphic* graphic = Graphic();
    if (engine::MeshRenderer* renderer = MeshRenderer()) {
        renderer->SetEnabled(false);
        if (graphic) renderer->SetSharedMaterial(graphic->GetMaterial());
    }
    if (!graphic || !useNewMat_) return;
    instMat_ = CopyOf(graphic->GetMaterial());
    graphic->SetMaterial(instMat_.get());
}

engine::Material* UMatAnimator::GetModifiedMaterial(engine::Material* material) {
    CopyAnimatedProperties(MeshRenderer(), material);
    return material;
}

}  // namespace Lumora
