#include "ui/drawables/UVfxImage.h"

#include "engine/scene/ClassRegistry.h"
#include "ui/drawables/AnimatedMaterial.h"

namespace Lumora {

REGISTER_COMPONENT(UVfxImage)

void UVfxImage::OnInit() {
    URawImage::OnInit();
    if (engine::MeshRenderer* renderer = MeshRenderer()) {
        renderer->SetEnabled(false);
        renderer->SetSharedMaterial(GetMaterial());
    }
    instMat_ = CopyOf(GetMaterial());
    SetMaterial(instMat_.get());
}

void UVfxImage::OnWidgetDestroy() {
    URawImage::OnWidgetDestroy();
    instMat_.reset();
}

engine::Material* UVfxImage::GetModifiedMaterial(engine::Material* material) {
    material = URawImage::GetModifiedMaterial(material);
    CopyAnimatedProperties(MeshRenderer(), material);
    return material;
}

}  // namespace Lumora
