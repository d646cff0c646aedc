#include "combat/CameraManager.h"

#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Routine.h"
#include "engine/system/Screen.h"

namespace Vantorel {

REGISTER_COMPONENT(CameraManager)

void CameraManager::OnCreated() {
    Singleton::OnCreated();
    initSize_ = size_ = mainCamera->size;
    SceneController::onBattleScene = [] {
        if (Instance()) Instance()->OpenView();
    };
    initPos_ = mainCamera->GetTransform().Position();
}

void CameraManager::Init() {
    // A screen taller than the design keeps the design's width.
    float width = static_cast<float>(engine::Screen::Width()), height = static_cast<float>(engine::Screen::Height());
    float needed = std::nearbyint(static_cast<float>(manualWidth) / width * height) / static_cast<float>(manualHeight);
    pulse_ = shakeStrength = 0;
    OneCameraType();
    Passes().ResetCameraProcess();
    SetSize(initSize_ * std::max(needed, 1.0f));
    Move->GetTransform().SetPosition({});  // from the outside in: each carries the next
    Shake->GetTransform().SetPosition({});
    mainCamera->GetTransform().SetPosition(initPos_);
    for (auto& [source, binder] : effects_) binder.UnBind();  // the weather of the last battle
}

void CameraManager::OpenView() {
    using enum PostProcessEnum;
    Passes().covParameters = {.covIntensity = -1, .covRatio = 0, .speed = 1.5f};
    if (!Passes().Has(Cov)) Passes().Add(Cov);
}

void CameraManager::SetSize(float size) {
    size_ = size;
    Apply();
}
void CameraManager::SetPulse(float offset) {
    pulse_ = offset;
    Apply();
}
void CameraManager::Apply() {
    if (mainCamera) mainCamera->size = size_ + pulse_;
    for (auto& camera : sideCameras)
        if (camera) camera->size = size_ + pulse_;
}

void CameraManager::OnFrame() {
    if (shakeStrength <= 0.01f) return;
    engine::Vector3 base = Move->GetTransform().Position();
    Shake->GetTransform().SetPosition(base + engine::Vector3(engine::LooksRandom().InUnitCircle() * shakeStrength));
}

void CameraManager::BindEffect(const engine::Template* source) {
    if (!source) return;
    EffectBinder& binder = effects_[source];
    binder.UnBind();
    binder.Bind(source, *Shake);
}
void CameraManager::BindEffect(const EffectPair& pair) {
    BindEffect(pair.Effect.Get());
    SoundManager::Play(pair.Audio);
}
void CameraManager::UnBindEffect(const engine::Template* source) {
    if (auto bound = effects_.find(source); bound != effects_.end()) bound->second.UnBind();
}

void CameraManager::ShowEffect(const EffectPair& pair, float seconds) {
    BindEffect(pair);
    After(seconds, [shown = effects_[pair.Effect.Get()]]() mutable { shown.UnBind(); });  // not what was bound anew meanwhile
}

}  // namespace Vantorel
