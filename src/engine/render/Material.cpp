#include "engine/render/Material.h"

#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Time.h"

namespace engine {

Material::Material(Shader* shader) : shader_(shader ? shader : &RenderSystem::Get().SpriteMaterial().GetShader()) {
    state_.blend = shader_->GetBlend();
}

Material::Material(const Material& source)
    : queue(source.queue), shader_(source.shader_), values_(source.values_), textures_(source.textures_),
      keywords_(source.keywords_), state_(source.state_) {}

void Material::Set(int property, const Vector4& value) {
    values_[property] = value;
    // Stencil and colour mask are properties too, but the device reads them, not the shader.
    static const int STENCIL = PropertyId("_Stencil"), OPERATION = PropertyId("_StencilOp"), COMPARISON = PropertyId("_StencilComp"),
                     READ_MASK = PropertyId("_StencilReadMask"), WRITE_MASK = PropertyId("_StencilWriteMask"),
                     COLOR_MASK = PropertyId("_ColorMask");
    auto number = static_cast<int>(value.x);
    if (property == STENCIL) state_.stencil.reference = number;
    else if (property == OPERATION) state_.stencil.operation = number;
    else if (property == COMPARISON) state_.stencil.comparison = number;
    else if (property == READ_MASK) state_.stencil.readMask = number;
    else if (property == WRITE_MASK) state_.stencil.writeMask = number;
    else if (property == COLOR_MASK) state_.colorMask = number;
    state_.stencil.isOn = state_.stencil.operation != 0 || state_.stencil.comparison != 8;
}

Vector4 Material::Get(int property) const {
    if (auto found = values_.find(property); found != values_.end()) return found->second;
    const Shader::Property* known = shader_->FindProperty(property);
    return known ? known->value : Vector4();
}

Texture* Material::GetTexture(std::string_view property) const {
    auto found = textures_.find(PropertyId(property));
    return found == textures_.end() ? nullptr : found->second.Get();
}

void Material::SetKeyword(std::string_view keyword, bool on) {
    int index = shader_->KeywordIndex(keyword);
    if (index < 0) return;
    uint32_t bit = 1u << index;
    keywords_ = on ? keywords_ | bit : keywords_ & ~bit;
}

bool Material::IsKeywordOn(std::string_view keyword) const {
    int index = shader_->KeywordIndex(keyword);
    return index >= 0 && (keywords_ >> index & 1);
}

bool Material::Use(int pass, const Texture& mainTexture, const Matrix4& viewProjection) const {
    const Shader::Variant* variant = shader_->GetVariant(pass, keywords_);
    if (!variant) return false;
    Device::UseProgram(variant->program);
    Device::SetState(state_);
    Device::SetUniform(variant->viewProjection, viewProjection);
    Device::SetUniform(variant->time, Vector4{Time::Now(), 0, 0, 0});
    Device::SetTexture(variant->mainTexture, 0, mainTexture.Handle());
    int slot = 1;
    for (size_t i = 0; i < shader_->Properties().size(); ++i) {
        const Shader::Property& property = shader_->Properties()[i];
        if (!property.isTexture) {
            Device::SetUniform(variant->locations[i], Get(property.id));
            continue;
        }
        auto set = textures_.find(property.id);
        const Texture* texture = set == textures_.end() ? nullptr : set->second.Get();
        if (!texture) texture = property.texture == "black" ? &Texture::Black() : &Texture::White();
        Device::SetTexture(variant->locations[i], slot++, texture->Handle());
    }
    return true;
}

namespace {

/// { "shader": "Sprite", "properties": { "_Flash": 0.5 }, "keywords": ["GREY"], "queue": 3000 }
struct MaterialFile {
    std::string shader;
    OrderedMap<std::string, Vector4> properties;
    std::vector<std::string> keywords;
    int queue = 3000;
    FIELDS(shader, properties, keywords, queue)
};

std::unique_ptr<Asset> LoadMaterial(const std::string& path) {
    std::string file = "materials/" + path + ".json";
    auto text = ReadFile(FileRoot::Content, file);
    if (!text) return nullptr;
    MaterialFile read;
    ReadJsonText(*text, read, ReadRules::STRICT, file);
    auto material = std::make_unique<Material>(Shader::Find(read.shader));
    material->queue = read.queue;
    for (const auto& [name, value] : read.properties) material->Set(PropertyId(name), value);
    for (const std::string& keyword : read.keywords) material->SetKeyword(keyword, true);
    return material;
}
const bool registered = RegisterAssetLoader({&typeid(Material), "Material", "materials/", ".json", LoadMaterial});

}  // namespace

}  // namespace engine
