#include "engine/scene/ContentCheck.h"

#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneFile.h"
#include "engine/scene/Template.h"
#include "engine/system/Files.h"

namespace engine {

namespace {

struct Check {
    std::string name;
    std::function<void()> run;
    CheckTime time;
};
std::vector<Check>& Checks() {
    static std::vector<Check> checks;
    return checks;
}

void CheckAssets() {
    for (const AssetLoader& loader : AssetLoaders()) {
        if (loader.folder.empty()) continue;
        for (const std::string& file : ListFiles(FileRoot::Content, loader.folder, true))
            if (file.ends_with(loader.extension)) {
                Asset* asset = LoadAsset(*loader.type, file.substr(0, file.size() - loader.extension.size()));
                if (auto* tree = dynamic_cast<Template*>(asset)) tree->Prototype();
            }
    }
}

void CheckScenes() {
    for (const std::string& file : ListFiles(FileRoot::Content, "scenes")) {
        if (file == "order.json") continue;
        Guarded(nullptr, file, [&] { SceneFile scene(file.substr(0, file.size() - 5)); });
    }
    for (const std::string& name : SceneOrder())
        if (!FileExists(FileRoot::Content, "scenes/" + name + ".json")) LogError("scenes/order.json: there is no file scenes/{}.json", name);
}

AT_START = RegisterContentCheck("assets", CheckAssets) && RegisterContentCheck("scenes", CheckScenes);

}  // namespace

bool RegisterContentCheck(std::string name, std::function<void()> check, CheckTime time) {
    Checks().push_back({std::move(name), std::move(check), time});
    return true;
}

void RunContentChecks(std::string_view only) {
    for (CheckTime time : {CheckTime::Any, CheckTime::Last})
        for (const Check& check : Checks())
            if (check.time == time && (only.empty() || only == check.name)) Guarded(nullptr, "the check of " + check.name, check.run);
}

void ForEachTemplate(const std::function<void(const Object& tree, const std::string& file)>& visit) {
    for (const std::string& file : ListFiles(FileRoot::Content, "templates", true)) {
        const auto* read = Load<Template>(file.substr(0, file.rfind('.')));
        if (const Object* tree = read ? read->Prototype() : nullptr) visit(*tree, "templates/" + file);
    }
}

}  // namespace engine
