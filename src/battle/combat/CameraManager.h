// The battle's camera: fits the view to the screen, shakes and pulses it, and carries the effects that cover the whole view.
#pragma once

#include <functional>
#include <map>

#include "battle/combat/CameraPasses.h"
#include "battle/combat/EffectManager.h"
#include "engine/render/Camera.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class CameraManager : public Singleton<CameraManager> {
public:
    int manualWidth = 1080, manualHeight = 1920;
    engine::Ref<engine::Camera> mainCamera;
    std::vector<engine::Ref<engine::Camera>> sideCameras;  ///< cameras with the same view as the main camera
    engine::Ref<engine::Object> Shake;  ///< parent of the camera and of the effects over the whole view; it moves when the view shakes
    engine::Ref<engine::Object> Move;   ///< parent of `Shake`; animations move it to move the view
    float shakeStrength = 0;            ///< how far the view trembles to each side, in world units; 0: it is still

    /// Called when a battle starts: resets the view, and removes its effects.
    void Init();
    MainCameraRender& Passes() const { return *mainCamera->GetObject().Get<MainCameraRender>(); }
    /// Draws the character and the glowing effects with two additional cameras, so that the full-screen effects don't change them.
    void ThreeCameraType() { Passes().SingleCameraRender(false); }
    void OneCameraType() { Passes().SingleCameraRender(true); }
    /// Starts the opening animation of a battle, in which the view appears out of the dark.
    void OpenView();
    bool IsViewOpen() const { return !Passes().Has(PostProcessEnum::Cov) || Passes().covParameters.IsOpen(); }
    /// Shows a flash over the view. Calls `change` when the flash is brightest, so that it hides the change. `fadeSeconds`: how long the flash fades.
    engine::Routine Flash(std::function<void()> change, float fadeSeconds);
    /// Returns where a point of the world is on the screen, in fractions of the screen's width and height from the lower left corner.
    engine::Vector2 ScreenPoint(engine::Vector2 place) const { return mainCamera->WorldToViewport(place).XY(); }

    /// Sets half the height of the view in world units, for a screen of `manualWidth` x `manualHeight`. A taller screen shows the same width, and
    /// more above and below.
    void SetSize(float size);
    float GetMainSize() const { return size_; }
    float initOrthographicSize() const { return initSize_; }
    void SetPulse(float offset);  ///< adds `offset` to the size of the view, until the next call

    void BindEffect(const engine::Template* source);
    void BindEffect(const EffectPair& pair);
    void UnBindEffect(const engine::Template* source);
    /// Shows an effect over the whole view for `seconds`.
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
