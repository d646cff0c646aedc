#include "engine/scene/SceneFile.h"

#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/scene/SceneWorld.h"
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

std::shared_ptr<SceneFile> SceneFile::Read(const std::string& name) {
    auto file = std::make_shared<SceneFile>();
    std::string path = "scenes/" + name + ".json";
    file->name_ = name;
    file->json_ = std::make_shared<const Json>(ReadSceneJson(path));
    if (!file->json_->is_object() || !file->json_->contains("objects") || !(*file->json_)["objects"].is_array())
        throw DataError(path, "", "expected an object with the list \"objects\"");
    return file;
}

void SceneFile::Build(Scene& scene) const {
    try {
        TreeBuilder builder("scenes/" + name_ + ".json");
        for (const Json& object : (*json_)["objects"]) builder.AddRoot(object);
        SceneWorld::Get().Place(builder.Finish(), scene);
    } catch (const DataError& problem) {
        LogError("{}", problem.what());
    }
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

}  // namespace engine
