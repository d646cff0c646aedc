// The battle's view: fitted to the screen, shaken, pulsed, and the place where effects of the whole screen hang.
#pragma once

#include <map>

#include "combat/CameraPasses.h"
#include "combat/EffectManager.h"
#include "engine/render/Camera.h"

namespace Vantorel {

class CameraManager : public Singleton<CameraManager> {
public:
    int manualWidth = 1080, manualHeight = 1920;
    engine::Ref<engine::Camera> mainCamera;
    std::vector<engine::Ref<engine::Camera>> sideCameras;  ///< see what it sees
    engine::Ref<engine::Object> Shake;  ///< carries the camera and the bound effects
    engine::Ref<engine::Object> Move;   ///< its base, which performances move
    float shakeStrength = 0;            ///< trembling, as long as it is above 0

    /// Battle start: everything back to its place.
    void Init();
    MainCameraRender& Passes() const { return *mainCamera->GetObject().Get<MainCameraRender>(); }
    /// The character and the effects are drawn apart, and the passes leave them alone.
    void ThreeCameraType() { Passes().SingleCameraRender(false); }
    void OneCameraType() { Passes().SingleCameraRender(true); }
    /// The battle appears out of the dark.
    void OpenView();
    bool IsViewOpen() const { return !Passes().Has(PostProcessEnum::Cov) || Passes().covParameters.IsOpen(); }
    /// In screen fractions.
    engine::Vector2 ScreenPoint(engine::Vector2 place) const { return mainCamera->WorldToViewport(place).XY(); }

    /// Without the running pulse, and as on the design's screen: a taller one keeps its width and sees more from top to bottom.
    void SetSize(float size);
    float GetMainSize() const { return size_; }
    float initOrthographicSize() const { return initSize_; }
    void SetPulse(float offset);

    void BindEffect(const engine::Template* source);
    void BindEffect(const EffectPair& pair);
    void UnBindEffect(const engine::Template* source);
    /// Over the whole view, for a while.
    void ShowEffect(const EffectPair& pair, float seconds);

    void OnCreated() override;
    void OnFrame() override;

    FIELDS(manualWidth, manualHeight, mainCamera, sideCameras, Shake, Move)

private:
    float Fit() const;
    void Apply();

    float initSize_ = 0, size_ = 0, pulse_ = 0;
    engine::Vector3 initPos_;
    std::map<const engine::Template*, EffectBinder> effects_;
};

}  // namespace Vantorel
