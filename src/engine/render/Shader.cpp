#include "engine/render/Shader.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <unordered_map>

#include "engine/base/Enum.h"
#include "engine/base/Log.h"
#include "engine/scene/Assets.h"
#include "engine/system/Files.h"

namespace engine {

ENUM_NAMES(Blend, Off, Alpha, Additive)

namespace {

constexpr std::string_view VERTEX_SOURCE = R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 vertexColor;
layout(location = 2) in vec2 vertexUv;
layout(location = 3) in vec4 vertexUv1;
layout(location = 4) in vec4 vertexUv2;
uniform mat4 _ViewProjection;
out vec4 tint;
out vec2 uv;
out vec4 uv1;
out vec4 uv2;
void main() {
    gl_Position = _ViewProjection * vec4(place, 1.0);
    tint = vec4(vertexColor.rgb * vertexColor.a, vertexColor.a);
    uv = vertexUv;
    uv1 = vertexUv1;
    uv2 = vertexUv2;
}
)";

constexpr std::string_view FRAGMENT_HEAD = R"(
precision highp float;
in vec4 tint;
in vec2 uv;
in vec4 uv1;
in vec4 uv2;
out vec4 color;
uniform sampler2D _MainTex;
uniform vec4 _Time;
)";

struct Header {
    Blend blend = Blend::Alpha;
    std::vector<std::string> keywords;
    FIELDS(blend, keywords)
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
    std::string source = "shaders/" + name_;
    size_t begin = text.find("/*"), end = text.find("*/");
    if (begin != 0 || end == std::string_view::npos) throw DataError(source, "", "expected a header /* { ... } */ at the beginning");
    Json header = ParseJson(text.substr(2, end - 2), source);
    text.remove_prefix(end + 2);

    Json properties = header.value("properties", Json::object());
    header.erase("properties");
    Header read;
    ReadJson(header, read, ReadRules::STRICT, source);
    blend_ = read.blend;
    keywords_ = read.keywords;
    for (const auto& [key, value] : properties.items()) {
        Property property{key, PropertyId(key), value.is_string(), {}, ""};
        if (property.isTexture) property.texture = value.get<std::string>();
        else if (value.is_number()) property.value.x = value.get<float>();
        else ReadField(FieldTypeOf<Vector4>(), &property.value, value, ReadRules::STRICT, source, key);
        properties_.push_back(std::move(property));
    }

    constexpr std::string_view MARK = "#pass";
    size_t pass = text.find(MARK);
    common_ = text.substr(0, pass);
    while (pass != std::string_view::npos) {
        size_t next = text.find(MARK, pass + MARK.size());
        passes_.emplace_back(text.substr(pass + MARK.size(), next == std::string_view::npos ? next : next - pass - MARK.size()));
        pass = next;
    }
    if (passes_.empty()) throw DataError(source, "", "expected at least one #pass");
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

const Shader::Variant* Shader::GetVariant(int pass, uint32_t keywords) const {
    auto [place, isNew] = variants_.try_emplace({pass, keywords});
    Variant& variant = place->second;
    if (isNew) {
        std::string source = "#version 300 es\n";
        for (size_t i = 0; i < keywords_.size(); ++i)
            if (keywords >> i & 1) source += "#define " + keywords_[i] + "\n";
        source += FRAGMENT_HEAD;
        for (const Property& property : properties_)
            source += std::string(property.isTexture ? "uniform sampler2D " : "uniform vec4 ") + property.name + ";\n";
        source += common_ + passes_.at(static_cast<size_t>(pass));
        std::string problem;
        variant.program = Device::MakeProgram(VERTEX_SOURCE, source, problem);
        if (!variant.program.id) LogError("shader {} pass {}: {}", name_, pass, problem);
        variant.viewProjection = Device::Location(variant.program, "_ViewProjection");
        variant.mainTexture = Device::Location(variant.program, "_MainTex");
        variant.time = Device::Location(variant.program, "_Time");
        for (const Property& property : properties_) variant.locations.push_back(Device::Location(variant.program, property.name));
    }
    return variant.program.id ? &variant : nullptr;
}

namespace {

std::unique_ptr<Asset> LoadShader(const std::string& path) {
    auto text = ReadFile(FileRoot::Content, "shaders/" + path + ".glsl");
    return text ? std::make_unique<Shader>(path, *text) : nullptr;
}
const bool registered = RegisterAssetLoader({&typeid(Shader), "Shader", "shaders/", ".glsl", LoadShader});

}  // namespace

}  // namespace engine
