#include "ui/drawables/UMeshRenderer.h"

#include "engine/canvas/CanvasRenderer.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/drawables/AnimatedMaterial.h"

namespace Lumora {

REGISTER_COMPONENT(UMeshRenderer)

void UMeshRenderer::OnInit() {
    UMaskableGraphic::OnInit();
    engine::MeshRenderer* renderer = MeshRenderer();
    if (!renderer) return;
    renderer->SetEnabled(false);
    if (useNewMat_) {
        instMat_ = CopyOf(renderer->SharedMaterial() ? renderer->SharedMaterial() : DefaultMaterial());
        renderer->SetSharedMaterial(instMat_.get());
    }
    SetMaterial(renderer->SharedMaterial());
}

void UMeshRenderer::OnWidgetDestroy() {
    UMaskableGraphic::OnWidgetDestroy();
    instMat_.reset();
}

engine::Texture* UMeshRenderer::MainTexture() const {
    const engine::MeshRenderer* renderer = MeshRenderer();
    if (renderer && renderer->texture) return renderer->texture.Get();
    engine::Texture* own = GetMaterial() ? GetMaterial()->GetTexture("_MainTex") : nullptr;
    return own ? own : DefaultTexture();
}

engine::Material* UMeshRenderer::GetModifiedMaterial(engine::Material* material) {
    material = UMaskableGraphic::GetModifiedMaterial(material);
    CopyAnimatedProperties(MeshRenderer(), material);
    return material;
}

void UMeshRenderer::UpdateGeometry() {
    const engine::MeshRenderer* renderer = MeshRenderer();
    if (!renderer || renderer->mesh.IsEmpty()) return CanvasRenderer()->Clear();
    CanvasRenderer()->SetMesh(renderer->mesh);
    CanvasRenderer()->SetOpacity(SelfAlpha() * SelfOpacity());
}

}  // namespace Lumora
