// How things are drawn: a shader with values for its properties. Things with the same material and texture share a draw.
#pragma once

#include <map>
#include <string_view>

#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

namespace engine {

class Material final : public Asset {
public:
    /// Null: the default shader for sprites.
    explicit Material(Shader* shader);
    explicit Material(const Material& source);

    Shader& GetShader() const { return *shader_; }

    /// Properties that the shader lacks keep their value and change nothing on screen.
    void Set(int property, const Vector4& value);
    void Set(int property, float value) { Set(property, Vector4{value, 0, 0, 0}); }
    void Set(int property, const Color& value) { Set(property, Vector4{value.r, value.g, value.b, value.a}); }
    void Set(int property, Texture* texture) { textures_[property] = texture; }
    template <class T>
    void Set(std::string_view property, T value) {
        Set(PropertyId(property), value);
    }
    /// The value set, else the shader's default.
    Vector4 Get(int property) const;
    Vector4 Get(std::string_view property) const { return Get(PropertyId(property)); }
    float GetFloat(std::string_view property) const { return Get(property).x; }
    Texture* GetTexture(std::string_view property) const;
    bool HasProperty(std::string_view property) const { return shader_->FindProperty(PropertyId(property)) != nullptr; }

    void SetKeyword(std::string_view keyword, bool on);
    bool IsKeywordOn(std::string_view keyword) const;

    int queue = 3000;  ///< lower draws first within one sorting order

    /// Makes the device ready to draw through a pass. False when the shader does not compile.
    [[nodiscard]] bool Use(int pass, const Texture& mainTexture, const Matrix4& viewProjection) const;

private:
    AssetRef<Shader> shader_;
    std::map<int, Vector4> values_;
    std::map<int, AssetRef<Texture>> textures_;
    uint32_t keywords_ = 0;
    DrawState state_;
};

}  // namespace engine
