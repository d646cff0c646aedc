#include "engine/render/Material.h"

#include <nlohmann/json.hpp>

#include "engine/render/Device.h"
#include "engine/render/Graphics.h"
#include "engine/render/PropertyBlock.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Time.h"
#include "engine/system/Screen.h"

namespace engine {

Material::Material(Shader* shader) : shader_(shader ? shader : &RenderSystem::Get().SpriteMaterial().GetShader()) {
    state_.blend = shader_->GetBlend();
    state_.hasDepth = shader_->HasDepth();
}

Material::Material(const Material& source)
    : queue(source.queue), shader_(source.shader_), values_(source.values_), matrices_(source.matrices_), textures_(source.textures_),
      keywords_(source.keywords_), state_(source.state_) {}

void Material::Set(int property, const Vector4& value) {
    values_[property] = value;
    // Stencil and colour mask are properties too, but the device reads them, not the shader.
    static const int STENCIL = PropertyId("_Stencil"), OPERATION = PropertyId("_StencilOp"), COMPARISON = PropertyId("_StencilComp"),
                     READ_MASK = PropertyId("_StencilReadMask"), WRITE_MASK = PropertyId("_StencilWriteMask"), COLOR_MASK = PropertyId("_ColorMask");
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

void Material::Use(int pass, const Texture& mainTexture, const Matrix4& viewProjection, const Clip* clip, const PropertyBlock* own) const {
    const Shader::Variant* variant = shader_->GetVariant(pass, keywords_ | (clip ? Shader::CLIPPED : 0));
    if (!variant) return RenderSystem::Get().SpriteMaterial().Use(0, mainTexture, viewProjection, clip);
    Device::UseProgram(variant->program);
    Device::SetState(state_);
    Device::SetUniform(variant->viewProjection, viewProjection);
    Device::SetUniform(variant->time, Vector4{Time::Now(), 0, 0, 0});
    if (variant->target >= 0) {
        Vector2Int size = Graphics::Target() ? Graphics::Target()->Size() : Screen::Size();
        Device::SetUniform(variant->target, Vector4{static_cast<float>(size.x), static_cast<float>(size.y), 0, 0});
    }
    if (clip) {
        Device::SetUniform(variant->clipSpace, clip->fromWorld);
        Device::SetUniform(variant->clipArea, Vector4{clip->area.x, clip->area.y, clip->area.Right(), clip->area.Top()});
        Device::SetUniform(variant->clipSoftness, Vector4{clip->softness.x, clip->softness.y, 0, 0});
    }
    Device::SetTexture(variant->mainTexture, 0, mainTexture.Handle());
    int slot = 1;
    for (size_t i = 0; i < shader_->Properties().size(); ++i) {
        const Shader::Property& property = shader_->Properties()[i];
        int location = variant->locations[i];
        switch (property.kind) {
            case Shader::Property::Kind::Numbers: {
                const Vector4* laidOver = own ? own->FindNumbers(property.id) : nullptr;
                Device::SetUniform(location, laidOver ? *laidOver : Get(property.id));
                break;
            }
            case Shader::Property::Kind::Matrix: {
                auto set = matrices_.find(property.id);
                Device::SetUniform(location, set == matrices_.end() ? Matrix4() : set->second);
                break;
            }
            case Shader::Property::Kind::Texture: {
                auto set = textures_.find(property.id);
                const Texture* texture = own ? own->FindTexture(property.id) : nullptr;
                if (!texture && set != textures_.end()) texture = set->second.Get();
                if (!texture) texture = property.texture == "black" ? &Texture::Black() : &Texture::White();
                Device::SetTexture(location, slot++, texture->Handle());
                break;
            }
        }
    }
}

namespace {

/// { "shader": "Sprite", "properties": { "_Flash": [1, 1, 1, 0.5], "_Glow": 2, "_Mask": "path/of/a/texture" },
///   "keywords": ["FLASH"], "queue": 3000 }
struct MaterialFile {
    std::string shader;
    std::vector<std::string> keywords;
    int queue = 3000;
    FIELDS(shader, keywords, queue)
};

std::unique_ptr<Asset> LoadMaterial(const std::string& path) {
    std::string source = "materials/" + path + ".json";
    auto text = ReadFile(FileRoot::Content, source);
    if (!text) return nullptr;
    Json file = ParseJson(*text, source, Comments::Allowed);
    Json properties = file.value("properties", Json::object());
    file.erase("properties");
    MaterialFile read;
    ReadJson(file, read, ReadRules::STRICT, source);

    Shader* shader = Shader::Find(read.shader);
    if (!shader) throw DataError(source, "shader", "there is no shader \"" + read.shader + "\"");
    auto material = std::make_unique<Material>(shader);
    material->queue = read.queue;
    for (const std::string& keyword : read.keywords) material->SetKeyword(keyword, true);
    for (const auto& [name, value] : properties.items()) {
        if (value.is_string()) {
            material->Set(name, Load<Texture>(value.get<std::string>()));
        } else if (value.is_number()) {
            material->Set(name, value.get<float>());
        } else {
            Vector4 numbers;
            ReadField(FieldTypeOf<Vector4>(), &numbers, value, ReadRules::STRICT, source, "properties." + name);
            material->Set(name, numbers);
        }
    }
    return material;
}
AT_START = RegisterAssetLoader({&typeid(Material), "Material", "materials/", ".json", LoadMaterial});

}  // namespace

}  // namespace engine
