#include "engine/scene/SceneFile.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/scene/TreeBuilder.h"
#include "engine/system/Files.h"

namespace engine {

namespace {

constexpr const char* ORDER_FILE = "scenes/order.json";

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

std::vector<std::string> SceneOrder() {
    std::vector<std::string> names;
    ReadJson(ReadSceneJson(ORDER_FILE), names, ReadRules::STRICT, ORDER_FILE);
    return names;
}

std::string SceneNameOf(int buildIndex) {
    try {
        return SceneOrder().at(static_cast<size_t>(buildIndex));
    } catch (const std::exception& problem) {
        LogError("there is no scene number {}: {}", buildIndex, problem.what());
        return {};
    }
}

int BuildIndexOf(std::string_view scene) {
    static const std::vector<std::string> ORDER = SceneOrder();
    const auto found = std::ranges::find(ORDER, scene);
    return found == ORDER.end() ? -1 : static_cast<int>(found - ORDER.begin());
}

}  // namespace engine
