// A program for the graphics device. Each shader is a file below content/shaders, and found by its name:
//
//     /* { "blend": "Alpha", "keywords": ["GREY"], "properties": { "_Flash": [1, 1, 1, 0], "_Mask": "white" } } */
//     vec4 Shared(vec2 uv) { ... }          // code that all passes can use
//     #vertex                               // optional: where each vertex is drawn; the default is this function
//     vec4 Place(vec3 corner) { return _ViewProjection * vec4(corner, 1.0); }
//     #pass                                 // one or more passes, which compute the colour of each pixel
//     void main() { color = ...; }
//
// If a shader has several passes, things are drawn with all of them, one after the other. Only `Graphics::Blit` and `CommandList::Draw` use a single
// pass, chosen by its number.
//
// Every pass sets `color`, its result, which must be premultiplied by alpha. It can read
// - `tint`, the vertex colour, also premultiplied by alpha, and the texture coordinates `uv`,
// - `_MainTex`, `_Time` (seconds in x), and `_Target` (width and height in pixels of the screen or texture that is drawn into),
// - the properties of the header: numbers are a vec4; "matrix" is a mat4, at first the identity; "white" and "black" are textures, which have that
//   colour until one is set.
// In passes and shared code, keywords are defined as macros while they are on.
//
// A shader that names `uv0` (all four values), `uv1`, `uv2`, `uv3`, `normal` or `tangent` gets these from the mesh's vertices, each as a vec4.
//
// "include": ["Other"] in the header adds the shared code, the keywords and the properties of another shader.
//
// "depth": true in the header is for solid things: nearer ones cover farther ones, no matter which is drawn first.
//
// "Sprite", "Copy" and "Model" are built into the engine: the defaults for sprites, for copying whole textures, and for models.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/AssetRef.h"
#include "engine/base/Collections.h"
#include "engine/render/DeviceTypes.h"

namespace engine {

/// Returns the number that stands for a shader property's name, such as "_MainTex". It's the same for all shaders.
int PropertyId(std::string_view name);

class Shader final : public Asset {
public:
    struct Property {
        enum class Kind { Numbers, Matrix, Texture };
        std::string name;
        int id = 0;
        Kind kind = Kind::Numbers;
        Vector4 value;
        std::string texture;  ///< for the kind Texture: "white" or "black", the plain texture that is used until another one is set
    };
    /// The bit of a keyword that every shader has: while it's on, drawing is clipped to a rectangle (`Clip`).
    static constexpr uint32_t CLIPPED = 1u << 31;
    /// One pass of the shader, compiled with a certain set of keywords on.
    struct Variant {
        DeviceProgram program;
        int viewProjection = -1, mainTexture = -1, time = -1, target = -1;
        int clipSpace = -1, clipArea = -1, clipSoftness = -1;
        std::vector<int> locations;  ///< uniform locations of the shader's properties, in the order of `Properties`
    };

    /// Makes a shader from the text of its file, but doesn't compile it yet. Throws `DataError` if the header is wrong or there is no `#pass`.
    Shader(std::string name, std::string_view text);
    ~Shader() override;

    /// Returns the shader with this name. If it's missing or doesn't compile, logs an error and returns null.
    static Shader* Find(std::string_view name);
    /// Compiles all passes with all keywords off. Throws `DataError` if one doesn't compile.
    void Compile() const;

    const std::string& Name() const { return name_; }
    int PassCount() const { return static_cast<int>(passes_.size()); }
    Blend GetBlend() const { return blend_; }
    bool HasDepth() const { return hasDepth_; }
    const std::vector<Property>& Properties() const { return properties_; }
    const Property* FindProperty(int id) const;
    const std::vector<std::string>& Keywords() const { return keywords_; }
    int KeywordIndex(std::string_view keyword) const;  ///< index in `Keywords`; -1 if the shader doesn't have the keyword
    uint8_t Channels() const { return channels_; }  ///< additional vertex attributes that the shader reads: bit n stands for the `VertexChannel` n
    /// Returns a pass, compiled with these keywords on: bit n stands for the index n in `Keywords`. It's compiled when first needed; if that fails,
    /// one error is logged and the result is null.
    const Variant* GetVariant(int pass, uint32_t keywords) const;

private:
    Variant Build(int pass, uint32_t keywords, std::string& problem) const;

    std::string name_, common_, vertex_;
    std::vector<std::string> passes_;
    Blend blend_ = Blend::Alpha;
    bool hasDepth_ = false;
    uint8_t channels_ = 0;
    std::vector<std::string> keywords_;
    std::vector<Property> properties_;
    mutable std::map<std::pair<int, uint32_t>, Variant> variants_;
};

}  // namespace engine
