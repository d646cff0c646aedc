#include "battle/combat/CameraManager.h"

#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "engine/scene/Tween.h"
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
    pulse_ = shakeStrength = 0;
    OneCameraType();
    Passes().ResetCameraProcess();
    SetSize(initSize_);
    Move->GetTransform().SetPosition({});  // parents first, because moving a parent also moves its children
    Shake->GetTransform().SetPosition({});
    mainCamera->GetTransform().SetPosition(initPos_);
    for (auto& [source, binder] : effects_) binder.UnBind();  // the weather of the last battle
}

void CameraManager::OpenView() {
    using enum PostProcessEnum;
    Passes().covParameters = {.covIntensity = -1, .covRatio = 0, .speed = 1.5f};
    if (!Passes().Has(Cov)) Passes().Add(Cov);
    Passes().Remove(ThreeLevelEnd);  // the last chapter opens the view in its own way, unless the player comes from the menu
}

engine::Routine CameraManager::Flash(std::function<void()> change, float fadeSeconds) {
    constexpr float RISE = 0.1f, BRIGHTEST = 0.6f;
    MainCameraRender& passes = Passes();
    auto flash = [&passes](float from, float to, float seconds) {
        engine::TweenValue(from, to, seconds, [&passes](float now) { passes.tvFlashParameters.tvFlash = now; })
            .SetClock(engine::TweenClock::Unscaled)
            .SetOwner(&passes);
    };
    passes.tvFlashParameters.tvFlash = 0;
    passes.Add(PostProcessEnum::TVFlash);
    flash(0, BRIGHTEST, RISE);
    co_await WaitForSecondsRealtimeWithPaused(RISE);
    change();
    flash(BRIGHTEST, 0, fadeSeconds);
    co_await WaitForSecondsRealtimeWithPaused(fadeSeconds);
    passes.Remove(PostProcessEnum::TVFlash);
}

void CameraManager::SetSize(float size) {
    size_ = size;
    Apply();
}
void CameraManager::SetPulse(float offset) {
    pulse_ = offset;
    Apply();
}
float CameraManager::Fit() const {
    float width = static_cast<float>(engine::Screen::Width()), height = static_cast<float>(engine::Screen::Height());
    return std::max(std::nearbyint(static_cast<float>(manualWidth) / width * height) / static_cast<float>(manualHeight), 1.0f);
}
void CameraManager::Apply() {
    float size = (size_ + pulse_) * Fit();
    if (mainCamera) mainCamera->size = size;
    for (auto& camera : sideCameras)
        if (camera) camera->size = size;
}

void CameraManager::OnFrame() {
    Apply();  // the shape of the window may have changed
    if (shakeStrength <= 0.01f || engine::Time::Delta() <= 0) return;  // in a pause the view behind the menu stands still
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
    // A copy of the binder: if the effect is shown again meanwhile, the new one stays.
    After(seconds, [shown = effects_[pair.Effect.Get()]]() mutable { shown.UnBind(); });
}

}  // namespace Vantorel
