// The battle's picture on its way to the screen: ordered lists of full-screen passes, for one camera or three.
//
// Whoever wants an effect adds its kind to the main camera's list and sets its parameters, and takes it out again. With three cameras the
// passes change the world only; the character and the glowing effects are laid over it at the end.
#pragma once

#include <memory>
#include <vector>

#include "combat/PassParameters.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Object.h"

namespace Vantorel {

/// In the order of the shader's passes, behind that which merges.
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

/// With three cameras the pictures of this object and of all below it belong to that layer's.
void DrawOnLayer(engine::Object& root, engine::Layer layer);

/// Draws one layer for the main camera to merge: the character's, or the effects', which glow.
class SideCameraRender final : public engine::ImagePass {
public:
    engine::Layer layer = engine::Layer::Character;
    bool hasBloom = false;
    struct BloomParameters {
        float luminanceSub = 0, bloomIntensity = 1.5f;
        int blurTime = 5;  ///< each halves the picture once more
        FIELDS(luminanceSub, bloomIntensity, blurTime)
    } bloomParameters;

    /// Of this frame; whoever takes it gives it back. Null when there is none.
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
    /// Only if it is there.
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
    engine::Texture* normalTex = nullptr;  ///< of the broken pane
    float brokenIntensity = 1;
    float map_pow = 1;  ///< of the effects' glow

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
    // Each tells the shader what its pass needs.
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

/// The same passes for any camera, at half the size.
class PostRender final : public MainCameraRender {
public:
    bool HasWork() const override { return !postProcessList.empty(); }
    void OnImage(engine::RenderTexture& source, engine::RenderTexture* destination) override;
};

}  // namespace Vantorel
