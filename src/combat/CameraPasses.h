// The full-screen effects of the battle: passes that change the picture one after the other before it is shown, for one camera or three.
//
// To show an effect, add its kind to the list of the main camera (`MainCameraRender::Add`) and set its parameters; remove it afterwards. With three
// cameras the passes change only the world: the character and the glowing effects are drawn over it at the end.
#pragma once

#include <memory>
#include <vector>

#include "combat/PassParameters.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Object.h"

namespace Vantorel {

/// The full-screen effects, in the order of the shader's passes. The first is pass 1, as pass 0 merges the pictures of the three cameras.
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

/// Moves all pictures of the object and its children to `layer`. When three cameras are in use, the layer decides which of them draws the pictures.
void DrawOnLayer(engine::Object& root, engine::Layer layer);

/// A side camera, which draws only the character, or only the glowing effects. The main camera merges its picture into its own.
class SideCameraRender final : public engine::ImagePass {
public:
    engine::Layer layer = engine::Layer::Character;
    bool hasBloom = false;
    struct BloomParameters {
        float luminanceSub = 0, bloomIntensity = 1.5f;
        int blurTime = 5;  ///< steps of the blur; each halves the picture's resolution once more
        FIELDS(luminanceSub, bloomIntensity, blurTime)
    } bloomParameters;

    /// Returns the picture of this frame; null if there is none. The caller must give it back (`Graphics::GiveBack`).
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
    /// No-op if the kind is not in the list.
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
    engine::Texture* normalTex = nullptr;  ///< normal map for the effect `Broken`, which shows the view through a broken pane
    float brokenIntensity = 1;
    float map_pow = 1;  ///< factor for the glow of the picture of `effectCamera`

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
    // Each of these sets the shader's parameters for its pass.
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

/// Applies the full-screen effects to the picture of any camera, at half the resolution.
class PostRender final : public MainCameraRender {
public:
    bool HasWork() const override { return !postProcessList.empty(); }
    void OnImage(engine::RenderTexture& source, engine::RenderTexture* destination) override;
};

}  // namespace Vantorel
