#include "Sample.h"

#include <algorithm>

#include "engine/scene/Template.h"

namespace samples {

namespace {

std::vector<Sample>& List() {
    static std::vector<Sample> list;
    return list;
}

std::vector<std::unique_ptr<engine::Template>> templates;

}  // namespace

bool Register(Sample sample) {
    auto& list = List();
    auto place = std::find_if(list.begin(), list.end(), [&](const Sample& other) { return other.name > sample.name; });
    list.insert(place, std::move(sample));
    return true;
}

const std::vector<Sample>& All() { return List(); }

engine::Object& Make(const std::string& templateText, engine::Object* parent) {
    templates.push_back(engine::ParseTemplate(templateText, "sample"));
    return engine::Copy(*templates.back(), parent);
}

void DropTemplates() { templates.clear(); }

engine::Object& MakeCanvas() {
    return Make(R"({ "name": "Canvas", "rect": {}, "components": { "Canvas": { "reference": [1080, 1920] }, "CanvasRaycaster": {} } })");
}

}  // namespace samples
