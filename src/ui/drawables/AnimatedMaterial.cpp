#include "ui/drawables/AnimatedMaterial.h"

#include "engine/render/RenderSystem.h"
#include "ui/core/UIConfig.h"

namespace Lumora {

void CopyAnimatedProperties(const engine::MeshRenderer* from, engine::Material* to) {
    if (!from || !to || from->properties.IsEmpty()) return;
    const UIConfig& config = UIConfig::Instance();
    for (const std::vector<int>* ids : {&config.matFloatIdList, &config.matVectorIdList})
        for (int id : *ids)
            if (const engine::Vector4* value = from->properties.FindNumbers(id)) to->Set(id, *value);
}

std::unique_ptr<engine::Material> CopyOf(const engine::Material* material) {
    return std::make_unique<engine::Material>(material ? *material : engine::RenderSystem::Get().SpriteMaterial());
}

}  // namespace Lumora
