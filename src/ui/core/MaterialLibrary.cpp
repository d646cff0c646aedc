#include "ui/core/MaterialLibrary.h"

#include <fmt/core.h>

#include <map>

#include "engine/base/Statics.h"
#include "ui/core/UIConfig.h"

namespace Lumora {

namespace {

struct SharedMaterial {
    engine::Ref<engine::Shader> shader;  ///< null when its engine has ended: `made` is useless then
    std::unique_ptr<engine::Material> made;
    engine::AssetRef<engine::Material> replacement;
};
std::map<std::string, SharedMaterial, std::less<>> materials;
AT_START = engine::RegisterReset([] { materials.clear(); });

}  // namespace

engine::Material* MaterialLibrary::Get(std::string_view shader, std::string_view keyword) {
    const std::string name = keyword.empty() ? std::string(shader) : fmt::format("{}:{}", shader, keyword);
    auto found = materials.find(name);
    if (found != materials.end()) {
        if (found->second.replacement) return found->second.replacement.Get();
        if (found->second.shader) return found->second.made.get();
    }
    engine::Shader* program = UIConfig::Instance().TryGetShader(shader);
    if (!program) return nullptr;
    SharedMaterial& material = materials[name];
    material.shader = program;
    material.made = std::make_unique<engine::Material>(program);
    if (!keyword.empty()) material.made->SetKeyword(keyword, true);
    return material.made.get();
}

void MaterialLibrary::Replace(std::string_view shader, engine::AssetRef<engine::Material> material) {
    materials[std::string(shader)].replacement = std::move(material);
}

}  // namespace Lumora
