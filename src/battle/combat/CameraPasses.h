// The full-screen effects of the battle: shader passes that change the camera's finished image one after the other before it is shown.
//
// To show an effect, add its kind to the list of the main camera (`MainCameraRender::Add`) and set its parameters; remove it afterwards. If three
// cameras are in use (`CameraManager::ThreeCameraType`), the passes change only the world: the character and the glowing effects are drawn over it at
// the end.
#pragma once

#include <memory>
#include <vector>

#include "battle/combat/PassParameters.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Object.h"

namespace Vantorel {

/// The full-screen effects. Each value + 1 is the number of the effect's shader pass; pass 0 merges the images of the three cameras.
enum class PostProcessEnum : int32_t {
    Grey = 0,
    BSC,
    TimeStop,
    Cov,
    WaveEffect,
    SwitchWorld,
    TVBroken,
    TVFlash,
    OneLevelEnd,
    TwoLevelEnd,
    ThreeLevelEnd,
    FourLevelStart,
    Broken,
};
ENUM_NAMES(PostProcessEnum, Grey, BSC, TimeStop, Cov, WaveEffect, SwitchWorld, TVBroken, TVFlash, OneLevelEnd, TwoLevelEnd, ThreeLevelEnd,
           FourLevelStart, Broken)

/// Puts all renderers of the object and its descendants on `layer`. If three cameras are in use, the layer decides which of them draws an object.
void DrawOnLayer(engine::Object& root, engine::Layer layer);

/// The image of a side camera, which draws only the character or only the glowing effects. The main camera merges it into its own image.
class SideCameraRender final : public engine::ImagePass {
public:
    engine::Layer layer = engine::Layer::Character;
    bool hasBloom = false;
    struct BloomParameters {
        float luminanceSub = 0, bloomIntensity = 1.5f;
        int blurTime = 5;  ///< how soft the glow is: its image is halved in width and height `blurTime` - 1 times
        FIELDS(luminanceSub, bloomIntensity, blurTime)
    } bloomParameters;

    /// Returns the image of this frame and hands it over: the caller must give it back with `Graphics::GiveBack`. Null if there is none.
    engine::RenderTexture* TakeImage() { return std::exchange(image_, nullptr); }

    void OnCreated() override;
    void OnDisabled() override;
    void OnImage(engine::RenderTexture& source, engine::RenderTexture* destination) override;

    FIELDS(layer, hasBloom, bloomParameters)

private:
    void Bloom(engine::RenderTexture& from, engine::RenderTexture& to);
    std::unique_ptr<engine::Material> material_;
    engine::RenderTexture* image_ = nullptr;
};

class MainCameraRender : public engine::ImagePass {
public:
    std::vector<PostProcessEnum> postProcessList;
    bool Has(PostProcessEnum kind) const;
    void Add(PostProcessEnum kind) { postProcessList.push_back(kind); }
    /// Removes the effect from the list; no-op if it is not there.
    void Remove(PostProcessEnum kind);

    BSCParameters bscParameters;
    CovParameters covParameters;
    TimeStopParameters timeStopParameters;
    WaveEffectParameters waveEffectParameters;
    SwitchWorldParameters switchWorldParameters;
    TVBrokenParameters tvBrokenParameters;
    TVFlashParameters tvFlashParameters;
    OneLevelEndParameters oneLevelEndParameters;
    TwoLevelEndParameters twoLevelEndParameters;
    ThreeLevelEndParameters threeLevelEndParameters;
    FourLevelStartParameters fourLevelStartParameters;
    engine::Texture* normalTex = nullptr;  ///< normal map of the broken glass through which the effect `Broken` shows the view
    float brokenIntensity = 1;
    float map_pow = 1;  ///< brightness factor of the image of `effectCamera`

    engine::Ref<SideCameraRender> characterCamera, effectCamera;
    void SingleCameraRender(bool isOn);
    bool IsSingleCamera() const { return singleCameraRenderOn_; }
    void ResetCameraProcess();

    void OnFrame() override;
    bool HasWork() const override;
    void OnImage(engine::RenderTexture& source, engine::RenderTexture* destination) override;

    FIELDS(postProcessList, bscParameters, covParameters, timeStopParameters, waveEffectParameters, switchWorldParameters, tvBrokenParameters,
           tvFlashParameters, oneLevelEndParameters, twoLevelEndParameters, threeLevelEndParameters, fourLevelStartParameters, map_pow,
           characterCamera, effectCamera)

private:
    // --- One function for each pass, which sets the pass's shader parameters ---
    void SetNothing(float) {}
    void SetBSC(float);
    void SetTimeStop(float heightOverWidth);
    void SetCov(float);
    void SetWave(float heightOverWidth);
    void SetSwitchWorld(float heightOverWidth);
    void SetTVBroken(float);
    void SetTVFlash(float);
    void SetOneLevelEnd(float heightOverWidth);
    void SetTwoLevelEnd(float heightOverWidth);
    void SetThreeLevelEnd(float);
    void SetFourLevelStart(float);
    void SetBroken(float);
    void DrawPass(PostProcessEnum kind, engine::RenderTexture& from, engine::RenderTexture& to);
    engine::Material& GetMaterial();

    std::unique_ptr<engine::Material> material_;
    std::unique_ptr<engine::Texture> gradTexture_;
    bool singleCameraRenderOn_ = true;
};

/// Like `MainCameraRender`, but applies the full-screen effects at half the width and height. So the whole image gets coarser while an effect is
/// shown.
class PostRender final : public MainCameraRender {
public:
    bool HasWork() const override { return !postProcessList.empty(); }
    void OnImage(engine::RenderTexture& source, engine::RenderTexture* destination) override;
};

}  // namespace Vantorel
