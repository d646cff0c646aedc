#include "Sample.h"

#include <algorithm>

#include "archive/SaveUtil.h"
#include "engine/base/Random.h"
#include "engine/scene/Template.h"
#include "support/ui/UiStage.h"

namespace samples {

namespace {

std::vector<Sample>& List() {
    static std::vector<Sample> list;
    return list;
}

std::vector<std::unique_ptr<engine::Template>> templates;
std::vector<std::unique_ptr<engine::Texture>> textures;

}  // namespace

bool Register(Sample sample) {
    auto& list = List();
    auto place = std::find_if(list.begin(), list.end(), [&](const Sample& other) { return other.name > sample.name; });
    list.insert(place, std::move(sample));
    return true;
}

const std::vector<Sample>& All() { return List(); }

const Sample* Find(std::string_view name) {
    for (const Sample& sample : All())
        if (sample.name == name) return &sample;
    return nullptr;
}

void Open(const Sample& sample) {
    engine::LooksRandom().Seed(1);
    Make(R"({ "name": "Camera", "tag": "MainCamera", "position": [0, 0, -10], "components": { "Camera": { "size": 7.6, "clearColor": "#222F8A" } } })");
    Vantorel::SaveUtil::OnAgreePrivacy();  // or the terms of use would cover the scene
    sample.build();
}

void Close() {
    templates.clear();
    textures.clear();
}

engine::Texture& MakeTexture(const engine::Image& image, const engine::TextureOptions& options) {
    return *textures.emplace_back(std::make_unique<engine::Texture>(image, options));
}

engine::Object& Make(const std::string& templateText, engine::Object* parent) {
    templates.push_back(engine::ParseTemplate(templateText, "sample"));
    return engine::Copy(*templates.back(), parent);
}

engine::Object& MakeCanvas() {
    return Make(R"({ "name": "Canvas", "rect": {}, "components": { "Canvas": { "reference": [1080, 1920] }, "CanvasRaycaster": {} } })");
}

engine::Object& MakeInterface() { return test::SetUpInterface(engine::Load<Lumora::UIConfig>("Lumora/Config/UIConfig")); }

}  // namespace samples
