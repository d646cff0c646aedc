#include "engine/render/Shader.h"

#include <fmt/core.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>
#include <unordered_map>

#include "engine/base/Enum.h"
#include "engine/base/Log.h"
#include "engine/render/Device.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "engine/system/Files.h"

namespace engine {

ENUM_NAMES(Blend, Off, Alpha, Additive)

namespace {

constexpr std::string_view VERTEX_HEAD = R"(#version 300 es
layout(location = 0) in vec3 vertexPlace;
layout(location = 1) in vec4 vertexColor;
layout(location = 2) in vec2 vertexUv;
uniform mat4 _ViewProjection;
out vec4 tint;
out vec2 uv;
)";
constexpr std::string_view VERTEX_PLACE = "vec4 Place(vec3 corner) { return _ViewProjection * vec4(corner, 1.0); }\n";
constexpr std::string_view VERTEX_MAIN = R"(
#ifdef CLIPPED
uniform mat4 _ClipSpace;
out vec2 clipPlace;
#endif
void main() {
#ifdef CLIPPED
    clipPlace = (_ClipSpace * vec4(vertexPlace, 1.0)).xy;
#endif
    gl_Position = Place(vertexPlace);
    tint = vec4(vertexColor.rgb * vertexColor.a, vertexColor.a);
    uv = vertexUv;
    HandOver();
}
)";

constexpr std::string_view FRAGMENT_HEAD = R"(
precision highp float;
in vec4 tint;
in vec2 uv;
out vec4 color;
uniform sampler2D _MainTex;
uniform vec4 _Time;
uniform vec4 _Target;
)";

constexpr std::string_view CHANNEL_NAMES[] = {"uv0", "uv1", "uv2", "uv3", "normal", "tangent"};
static_assert(std::size(CHANNEL_NAMES) == VERTEX_CHANNELS);

bool Names(std::string_view text, std::string_view word) {
    auto isPart = [&](size_t place) { return place < text.size() && (std::isalnum(static_cast<unsigned char>(text[place])) || text[place] == '_'); };
    for (size_t place = text.find(word); place != std::string_view::npos; place = text.find(word, place + 1))
        if (!isPart(place - 1) && !isPart(place + word.size())) return true;
    return false;
}

/// Wrapped around a pass when a rectangle clips, so that shaders need no code for that.
constexpr std::string_view CLIPPED_HEAD = "#define main DrawUnclipped\n";
constexpr std::string_view CLIPPED_MAIN = R"(
#undef main
in vec2 clipPlace;
uniform vec4 _ClipArea;      // left, bottom, right, top
uniform vec4 _ClipSoftness;  // width of the soft edge on each axis
void main() {
    vec2 depth = min(clipPlace - _ClipArea.xy, _ClipArea.zw - clipPlace);
    if (min(depth.x, depth.y) < 0.0) discard;
    vec2 share = clamp(depth / max(_ClipSoftness.xy, vec2(0.0001)), 0.0, 1.0);
    DrawUnclipped();
    color *= share.x * share.y;
}
)";

/// The shaders that are part of the engine, by name.
constexpr std::pair<std::string_view, std::string_view> OWN_SHADERS[] = {
    {"Sprite", R"(/* { "keywords": ["ALPHA_CLIP", "FLASH"], "properties": { "_Flash": [1, 1, 1, 0] } } */
#pass
void main() {
    color = texture(_MainTex, uv) * tint;
#ifdef FLASH
    color.rgb = mix(color.rgb, _Flash.rgb * color.a, _Flash.a);
#endif
#ifdef ALPHA_CLIP
    if (color.a < 0.004) discard;  // what is not seen leaves no mark in the stencil
#endif
}
)"},
    {"Copy", R"(/* { "blend": "Off" } */
#pass
void main() { color = texture(_MainTex, uv); }
)"},
    {"Model", R"(/* { "depth": true } */
#pass
void main() {
    color = texture(_MainTex, uv) * tint;
    if (color.a < 0.004) discard;  // what is not seen hides nothing
}
)"},
};

std::optional<std::string> ReadSource(const std::string& name) {
    for (const auto& [own, text] : OWN_SHADERS)
        if (own == name) return std::string(text);
    return ReadFile(FileRoot::Content, "shaders/" + name + ".glsl");
}

struct Header {
    Blend blend = Blend::Alpha;
    bool depth = false;
    std::vector<std::string> keywords, include;
    FIELDS(blend, depth, keywords, include)
};

std::unordered_map<std::string, int>& PropertyIds() {
    static std::unordered_map<std::string, int> ids;
    return ids;
}

}  // namespace

int PropertyId(std::string_view name) {
    auto& ids = PropertyIds();
    return ids.try_emplace(std::string(name), static_cast<int>(ids.size()) + 1).first->second;
}

Shader::Shader(std::string name, std::string_view text) : name_(std::move(name)) {
    std::string source = "shaders/" + name_ + ".glsl";
    size_t begin = text.find("/*"), end = text.find("*/");
    if (begin != 0 || end == std::string_view::npos) throw DataError(source, "", "expected a header /* { ... } */ at the beginning");
    Json header = ParseJson(text.substr(2, end - 2), source);
    const std::string_view file = text;
    text.remove_prefix(end + 2);
    /// Returns a part of the file behind a #line directive, so that the compiler's messages name the lines of the file.
    auto numbered = [file](std::string_view part) {
        return fmt::format("#line {}\n{}", std::count(file.begin(), file.begin() + (part.data() - file.data()), '\n') + 1, part);
    };

    Json properties = header.value("properties", Json::object());
    header.erase("properties");
    Header read;
    ReadJson(header, read, ReadRules::STRICT, source);
    blend_ = read.blend;
    hasDepth_ = read.depth;
    keywords_ = read.keywords;
    for (const auto& [key, value] : properties.items()) {
        Property property{key, PropertyId(key), Property::Kind::Numbers, {}, ""};
        if (value == "matrix") property.kind = Property::Kind::Matrix;
        else if (value.is_string()) property.kind = Property::Kind::Texture, property.texture = value.get<std::string>();
        else if (value.is_number()) property.value.x = value.get<float>();
        else ReadField(FieldTypeOf<Vector4>(), &property.value, value, ReadRules::STRICT, source, key);
        properties_.push_back(std::move(property));
    }

    std::string included;
    for (const std::string& other : read.include) {
        const Shader* shared = Find(other);
        if (!shared) throw DataError(source, "include", "there is no shader \"" + other + "\"");
        included += shared->common_;
        keywords_.insert(keywords_.end(), shared->keywords_.begin(), shared->keywords_.end());
        properties_.insert(properties_.end(), shared->properties_.begin(), shared->properties_.end());
    }

    constexpr std::string_view MARK = "#pass", VERTEX_MARK = "#vertex";
    size_t pass = text.find(MARK), vertex = text.substr(0, pass).find(VERTEX_MARK);
    common_ = included + numbered(text.substr(0, std::min(pass, vertex)));
    vertex_ =
        vertex == std::string_view::npos ? VERTEX_PLACE : numbered(text.substr(vertex + VERTEX_MARK.size(), pass - vertex - VERTEX_MARK.size()));
    while (pass != std::string_view::npos) {
        size_t next = text.find(MARK, pass + MARK.size());
        passes_.push_back(numbered(text.substr(pass + MARK.size(), next == std::string_view::npos ? next : next - pass - MARK.size())));
        pass = next;
    }
    if (passes_.empty()) throw DataError(source, "", "expected at least one #pass");
    for (int i = 0; i < VERTEX_CHANNELS; ++i)
        if (Names(included, CHANNEL_NAMES[i]) || Names(text, CHANNEL_NAMES[i])) channels_ = static_cast<uint8_t>(channels_ | 1 << i);
}

Shader::~Shader() {
    for (const auto& [key, variant] : variants_) Device::DeleteProgram(variant.program);
}

Shader* Shader::Find(std::string_view name) { return Load<Shader>(name); }

const Shader::Property* Shader::FindProperty(int id) const {
    for (const Property& property : properties_)
        if (property.id == id) return &property;
    return nullptr;
}

int Shader::KeywordIndex(std::string_view keyword) const {
    auto found = std::find(keywords_.begin(), keywords_.end(), keyword);
    return found == keywords_.end() ? -1 : static_cast<int>(found - keywords_.begin());
}

Shader::Variant Shader::Build(int pass, uint32_t keywords, std::string& problem) const {
    Variant variant;
    if (pass < 0 || pass >= PassCount()) {
        problem = "there is no such pass";
        return variant;
    }
    std::string macros, numbers, textures;
    for (size_t i = 0; i < keywords_.size(); ++i)
        if (keywords >> i & 1) macros += "#define " + keywords_[i] + "\n";
    for (const Property& property : properties_) {
        if (property.kind == Property::Kind::Texture) textures += "uniform sampler2D " + property.name + ";\n";
        else numbers += (property.kind == Property::Kind::Matrix ? "uniform mat4 " : "uniform vec4 ") + property.name + ";\n";
    }
    std::string given, handOver, taken;
    for (int i = 0; i < VERTEX_CHANNELS; ++i) {
        if (!(channels_ >> i & 1)) continue;
        std::string_view name = CHANNEL_NAMES[i];
        given += fmt::format("layout(location = {}) in vec4 vertex_{};\nout vec4 {};\n", Device::ChannelLocation(i), name, name);
        handOver += fmt::format(" {} = vertex_{};", name, name);
        if (name == "uv0") handOver += " uv0.xy = vertexUv;";
        taken += fmt::format("in vec4 {};\n", name);
    }
    bool isClipped = (keywords & CLIPPED) != 0;
    std::string vertex = fmt::format("{}{}{}{}{}void HandOver() {{{} }}\n{}", VERTEX_HEAD, isClipped ? "#define CLIPPED\n" : "", numbers, vertex_,
                                     given, handOver, VERTEX_MAIN);
    std::string fragment = fmt::format("#version 300 es\n{}{}{}{}{}{}{}{}{}", macros, FRAGMENT_HEAD, taken, numbers, textures, common_,
                                       isClipped ? CLIPPED_HEAD : "", passes_[static_cast<size_t>(pass)], isClipped ? CLIPPED_MAIN : "");
    variant.program = Device::MakeProgram(vertex, fragment, problem);
    if (!variant.program.id) {
        problem.resize(problem.find_last_not_of('\n') + 1);
        return variant;
    }
    variant.viewProjection = Device::Location(variant.program, "_ViewProjection");
    variant.mainTexture = Device::Location(variant.program, "_MainTex");
    variant.time = Device::Location(variant.program, "_Time");
    variant.target = Device::Location(variant.program, "_Target");
    if (isClipped) {
        variant.clipSpace = Device::Location(variant.program, "_ClipSpace");
        variant.clipArea = Device::Location(variant.program, "_ClipArea");
        variant.clipSoftness = Device::Location(variant.program, "_ClipSoftness");
    }
    for (const Property& property : properties_) variant.locations.push_back(Device::Location(variant.program, property.name));
    return variant;
}

const Shader::Variant* Shader::GetVariant(int pass, uint32_t keywords) const {
    auto [place, isNew] = variants_.try_emplace({pass, keywords});
    Variant& variant = place->second;
    if (isNew) {
        std::string problem;
        variant = Build(pass, keywords, problem);
        if (!variant.program.id) LogError("shader {} pass {}: {}", name_, pass, problem);
    }
    return variant.program.id ? &variant : nullptr;
}

void Shader::Compile() const {
    for (int pass = 0; pass < PassCount(); ++pass) {
        std::string problem;
        Variant variant = Build(pass, 0, problem);
        if (!variant.program.id) throw DataError("shaders/" + name_ + ".glsl", "pass " + std::to_string(pass), problem);
        variants_.emplace(std::pair(pass, 0), std::move(variant));
    }
}

namespace {

std::unique_ptr<Asset> LoadShader(const std::string& path) {
    auto text = ReadSource(path);
    if (!text) return nullptr;
    auto shader = std::make_unique<Shader>(path, *text);
    shader->Compile();  // here, so that errors show at once and the first draw doesn't pause
    return shader;
}

/// Compiles all passes with each of their keywords. Loading a shader has compiled them without any.
void CheckKeywords() {
    for (const std::string& file : ListFiles(FileRoot::Content, "shaders", true)) {
        const Shader* shader = Shader::Find(std::filesystem::path(file).replace_extension().string());
        for (size_t i = 0; shader && i < shader->Keywords().size(); ++i)
            for (int pass = 0; pass < shader->PassCount(); ++pass) shader->GetVariant(pass, 1u << i);
    }
}

AT_START = RegisterAssetLoader(
               {&typeid(Shader), "Shader", "shaders/", ".glsl", LoadShader, [](const std::string& path) { return ReadSource(path).has_value(); }}) &&
           RegisterContentCheck("shaders", CheckKeywords);

}  // namespace

}  // namespace engine
