// How something is drawn: a shader, and values for its properties. Renderers with the same material and texture can share a draw call.
//
// Properties and keywords that the shader doesn't have are without effect. With every shader, these properties set the stencil and the colour
// mask: `_Stencil`, `_StencilOp` (0 keep, 1 zero, 2 replace), `_StencilComp` (3 equal, 8 always), `_StencilReadMask`, `_StencilWriteMask`,
// `_ColorMask` (8 red, 4 green, 2 blue, 1 alpha).
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

namespace engine {

class PropertyBlock;

/// A rectangle that clips drawing: whatever lies outside is cut off, with any material.
struct Clip {
    Matrix4 fromWorld;  ///< converts from the world to the space of the clipping rectangle `area`
    Rect area;
    Vector2 softness;  ///< how wide the soft edges inside `area` are: x at the left and right, y at the bottom and top
    bool operator==(const Clip&) const = default;
};

class Material final : public Asset {
public:
    /// Makes a material that draws with this shader; null: the default shader for sprites.
    explicit Material(Shader* shader);
    explicit Material(const Material& source);

    Shader& GetShader() const { return *shader_; }

    void Set(int property, const Vector4& value);
    void Set(int property, float value) { Set(property, Vector4{value, 0, 0, 0}); }
    void Set(int property, int value) { Set(property, static_cast<float>(value)); }
    void Set(int property, const Matrix4& value) { matrices_[property] = value; }
    void Set(int property, const Color& value) { Set(property, Vector4{value.r, value.g, value.b, value.a}); }
    void Set(int property, Texture* texture) { textures_[property] = texture; }
    template <class T>
    void Set(std::string_view property, T value) {
        Set(PropertyId(property), value);
    }
    /// Returns the value of a shader property: the one that was set, or else the shader's default.
    Vector4 Get(int property) const;
    Vector4 Get(std::string_view property) const { return Get(PropertyId(property)); }
    float GetFloat(std::string_view property) const { return Get(property).x; }
    Texture* GetTexture(std::string_view property) const;

    void SetKeyword(std::string_view keyword, bool on);
    bool IsKeywordOn(std::string_view keyword) const;

    int queue = 3000;  ///< at the same sorting layer and order, materials with a lower queue are drawn first

    /// Prepares the graphics device to draw with one pass of the material's shader. If the shader doesn't compile, the default material is used
    /// instead. `own` holds property values that replace the material's; null: none.
    void Use(int pass, const Texture& mainTexture, const Matrix4& viewProjection, const Clip* clip = nullptr,
             const PropertyBlock* own = nullptr) const;

private:
    AssetRef<Shader> shader_;
    std::map<int, Vector4> values_;
    std::map<int, Matrix4> matrices_;
    std::map<int, AssetRef<Texture>> textures_;
    uint32_t keywords_ = 0;  ///< the shader's keywords that are on: bit n stands for the index n in `Shader::Keywords`
    DrawState state_;
};

}  // namespace engine
