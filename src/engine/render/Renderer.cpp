#include "engine/render/Renderer.h"

#include "engine/render/RenderSystem.h"
#include "engine/scene/Object.h"

namespace engine {

Material& Renderer::GetMaterial() {
    if (!HasPrivateMaterial()) {
        privateMaterial_ = std::make_unique<Material>(material ? *material : RenderSystem::Get().SpriteMaterial());
        copiedFrom_ = material;
    }
    return *privateMaterial_;
}

void Renderer::SetSharedMaterial(Material* shared) {
    privateMaterial_.reset();
    material = shared;
}

const Material& Renderer::UsedMaterial() const {
    const Material* used = SharedMaterial();
    return used ? *used : RenderSystem::Get().SpriteMaterial();
}

DrawPlace Renderer::PlaceInDrawing() const {
    const Material* used = SharedMaterial();
    return {sortingLayer, order, used ? used->queue : 3000, -GetTransform().Position().z, GetObject().TreeOrder(), InstanceId()};
}

void Renderer::OnEnabled() { RenderSystem::Get().Add(*this); }
void Renderer::OnDisabled() { RenderSystem::Get().Remove(*this); }

}  // namespace engine
