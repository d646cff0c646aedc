// What all `UModel` share: cameras, environments, and the positions of the models in the world.
#include <algorithm>
#include <map>

#include "engine/base/Statics.h"
#include "engine/scene/Scene.h"
#include "ui/core/Defines.h"
#include "ui/core/UIConfig.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UModel.h"

namespace Lumora {

using engine::Camera;
using engine::Object;

namespace {

constexpr const char* ENVIRONMENT_LOADING_ID = "UModel_Environment_";

struct Stage {
    Ref<Object> root, models, environments;
    std::map<int, Ref<Camera>> cameras;
    Vector3 nextPlace{1000, 1000, 1000};

    std::map<std::string, Ref<Object>> loaded;  ///< environments by key; null: the load has failed
    std::map<std::string, std::string> loading;  ///< URLs of the environments that are being loaded, by key
    Ref<Object> active;
};
Stage stage;
AT_START = engine::RegisterReset([] { stage = Stage(); });

Object& Holder(Ref<Object>& holder, const char* name, Object& parent) {
    if (!holder) {
        holder = &engine::MakeObject(name, &parent);
        holder->SetLayer(UIConfig::Instance().layer);
    }
    return *holder;
}

const FRenderEnvironment* FindEnvironment(const std::string& key) {
    const auto& known = UIConfig::Instance().renderEnvironments;
    auto found = std::ranges::find(known, key, &FRenderEnvironment::key);
    return found == known.end() ? nullptr : &*found;
}

}  // namespace

Object& UModel::RootObject() { return Holder(stage.root, "UIModelRoot", Defines::TempRoot()); }
Object& UModel::ModelObject() { return Holder(stage.models, "UIModel", RootObject()); }
Object& UModel::EnvironmentObject() { return Holder(stage.environments, "UIModelEnvironment", RootObject()); }

/// Returns the position for the next model. The models stand so far apart that cameras don't see those of other widgets.
engine::Vector3 UModel::NextModelPos() {
    Vector3 place = stage.nextPlace;
    stage.nextPlace.x += 50;
    return place;
}

Camera& UModel::GetRenderCam(int id) {
    Ref<Camera>& camera = stage.cameras[id];
    if (camera) return *camera;
    Object& object = engine::MakeObject("UIModelCam_" + std::to_string(id), &RootObject());
    object.SetLayer(UIConfig::Instance().layer);
    camera = &object.Add<Camera>();
    camera->SetEnabled(false);  // it renders only when `OnRender` calls it
    camera->isOrthographic = false;
    camera->clearColor = {0, 0, 0, 0};
    camera->cullingMask = 1u << static_cast<int>(UIConfig::Instance().layer);
    camera->depth = -10;
    onCreateModelCamera(*camera, id);
    return *camera;
}

// --- Environments --------------------------------------------------------------------------------------------------

Object* UModel::ActiveEnvironment() { return stage.active.Get(); }

bool UModel::TryGetEnvironment(const std::string& key, Object*& environment) {
    auto found = stage.loaded.find(key);
    environment = found == stage.loaded.end() ? nullptr : found->second.Get();
    return environment != nullptr;
}

bool UModel::TryActiveEnvironment(const std::string& key) {
    Object* wanted = nullptr;
    bool isThere = Utils::IsEmpty(key) || stage.loaded.contains(key);
    if (isThere) TryGetEnvironment(key, wanted);
    else LoadEnvironment(key);
    if (stage.active && stage.active != wanted) stage.active->SetActive(false);
    if (wanted) wanted->SetActive(true);
    stage.active = wanted;
    return isThere;
}

void UModel::LoadEnvironment(const std::string& key) {
    const FRenderEnvironment* known = FindEnvironment(key);
    if (!known || !stage.loading.try_emplace(key, known->path).second) return;
    std::string id = ENVIRONMENT_LOADING_ID + key;
    ULoader::Instance().CancelLoading(id);
    ULoader::Instance().LoadAsset<engine::Template>(id, known->path, [key](bool success, engine::AssetRef<engine::Template> loaded) {
        stage.loading.erase(key);
        Object* made = success && loaded ? &engine::Copy(*loaded, &EnvironmentObject()) : nullptr;
        stage.loaded[key] = made;
        if (made) {
            made->SetActive(false);  // until a `UModel` needs it
            Utils::SetLayer(*made, UIConfig::Instance().layer, true);
            for (auto* light : made->GetAllInChildren<engine::ModelLight>(engine::Inactive::Included)) light->cullingMask = 1u << made->LayerNumber();
        }
        MarkAllDirty();
    });
}

void UModel::ClearEnvironment() {
    if (stage.environments) Utils::DestroyAllChildren(*stage.environments);
    for (const auto& [key, path] : stage.loading) ULoader::Instance().CancelLoading(ENVIRONMENT_LOADING_ID + key);
    for (const auto& [key, environment] : stage.loaded)
        if (const FRenderEnvironment* known = FindEnvironment(key)) ULoader::Instance().UnloadAsset(ENVIRONMENT_LOADING_ID + key, known->path);
    stage.loading.clear();
    stage.loaded.clear();
}

}  // namespace Lumora
