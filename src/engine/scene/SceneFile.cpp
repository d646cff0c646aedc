#include "engine/scene/SceneFile.h"

#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/scene/TreeBuilder.h"
#include "engine/system/Files.h"

namespace engine {

namespace {

Json ReadSceneJson(const std::string& path) {
    auto text = ReadFile(FileRoot::Content, path);
    if (!text) throw DataError(path, "", "there is no such file");
    return ParseJson(*text, path, Comments::Allowed);
}

}  // namespace

SceneFile::SceneFile(std::string name) : name_(std::move(name)) {
    std::string path = "scenes/" + name_ + ".json";
    Json json = ReadSceneJson(path);
    if (!json.is_object() || !json.contains("objects") || !json["objects"].is_array())
        throw DataError(path, "", "expected an object with the list \"objects\"");
    TreeBuilder builder(TreeBuilder::Kind::Scene, path);
    for (const Json& object : json["objects"]) builder.AddRoot(object);
    roots_ = builder.Finish();
}

SceneFile::~SceneFile() {
    for (Object* root : roots_) Destroy(root);
}

std::string SceneNameOf(int buildIndex) {
    try {
        Json order = ReadSceneJson("scenes/order.json");
        return order.at(static_cast<size_t>(buildIndex)).get<std::string>();
    } catch (const std::exception& problem) {
        LogError("there is no scene number {}: {}", buildIndex, problem.what());
        return {};
    }
}

int BuildIndexOf(std::string_view scene) {
    static const Json ORDER = ReadSceneJson("scenes/order.json");
    for (size_t i = 0; i < ORDER.size(); ++i)
        if (ORDER[i] == scene) return static_cast<int>(i);
    return -1;
}

}  // namespace engine
