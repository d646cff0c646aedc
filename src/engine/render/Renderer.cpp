#include "engine/render/Renderer.h"

#include "engine/render/RenderSystem.h"

namespace engine {

Material& Renderer::GetMaterial() {
    if (!privateMaterial_) privateMaterial_ = std::make_unique<Material>(UsedMaterial());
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

void Renderer::OnEnabled() { RenderSystem::Get().Add(*this); }
void Renderer::OnDisabled() { RenderSystem::Get().Remove(*this); }

}  // namespace engine
