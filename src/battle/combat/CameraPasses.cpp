#include "battle/combat/CameraPasses.h"

#include <algorithm>

#include "engine/render/Renderer.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(MainCameraRender)
REGISTER_COMPONENT(SideCameraRender)
REGISTER_COMPONENT(PostRender)

using engine::Graphics, engine::RenderTexture, engine::Vector4;

static constexpr uint32_t EVERY_LAYER = 0xFFFFFFFF;
static uint32_t MaskOf(engine::Layer layer) { return 1u << static_cast<uint32_t>(layer); }

void DrawOnLayer(engine::Object& root, engine::Layer layer) {
    for (auto* picture : root.GetAllInChildren<engine::Renderer>(engine::Inactive::Included)) picture->GetObject().SetLayer(layer);
}

// --- The list ---

bool MainCameraRender::Has(PostProcessEnum kind) const { return std::ranges::count(postProcessList, kind) > 0; }
void MainCameraRender::Remove(PostProcessEnum kind) {
    if (auto found = std::ranges::find(postProcessList, kind); found != postProcessList.end()) postProcessList.erase(found);
}
void MainCameraRender::ResetCameraProcess() { postProcessList.clear(); }

void MainCameraRender::SingleCameraRender(bool isOn) {
    singleCameraRenderOn_ = isOn;
    characterCamera->GetObject().SetActive(!isOn);
    effectCamera->GetObject().SetActive(!isOn);
    GetObject().Get<engine::Camera>()->cullingMask =
        isOn ? EVERY_LAYER : EVERY_LAYER & ~MaskOf(characterCamera->layer) & ~MaskOf(effectCamera->layer);
}

/// Skips the pass that opens the view once the view is open, as it changes nothing then.
bool MainCameraRender::HasWork() const {
    auto changesPicture = [this](PostProcessEnum kind) { return kind != PostProcessEnum::Cov || !covParameters.IsOpen(); };
    return !singleCameraRenderOn_ || std::ranges::any_of(postProcessList, changesPicture);
}

engine::Material& MainCameraRender::GetMaterial() {
    if (!material_) material_ = std::make_unique<engine::Material>(engine::Shader::Find("battle"));
    return *material_;
}

// --- A frame ---

void MainCameraRender::OnFrame() {
    using enum PostProcessEnum;
    float seconds = engine::Time::Delta();
    if (Has(Cov)) covParameters.Advance(seconds);
    if (Has(WaveEffect)) waveEffectParameters.Advance(seconds);
    if (Has(OneLevelEnd)) oneLevelEndParameters.Advance(seconds);
    if (Has(TwoLevelEnd)) twoLevelEndParameters.Advance(seconds);
    if (Has(FourLevelStart)) fourLevelStartParameters.Advance(seconds);
}

void MainCameraRender::OnImage(RenderTexture& source, RenderTexture* destination) {
    RenderTexture* picture = &source;
    RenderTexture* pair[2] = {};  // the passes read one and write the other
    size_t next = 0;
    for (PostProcessEnum kind : std::vector(postProcessList)) {
        RenderTexture*& to = pair[next];
        if (!to) to = &Graphics::TakeTemporary(source.Size());
        DrawPass(kind, *picture, *to);
        picture = to;
        next = 1 - next;
    }
    if (singleCameraRenderOn_) {
        Graphics::Blit(*picture, destination);
    } else {
        RenderTexture *character = characterCamera->TakeImage(), *effects = effectCamera->TakeImage();
        engine::Material& material = GetMaterial();
        material.Set("_CharacterTex", character ? static_cast<engine::Texture*>(character) : &engine::Texture::Black());
        material.Set("_EffectTex", effects ? static_cast<engine::Texture*>(effects) : &engine::Texture::Black());
        material.Set("_Map_pow", map_pow);
        Graphics::Blit(*picture, destination, &material, 0);
        for (RenderTexture* image : {character, effects})
            if (image) Graphics::GiveBack(*image);
    }
    for (RenderTexture* used : pair)
        if (used) Graphics::GiveBack(*used);
}

void MainCameraRender::DrawPass(PostProcessEnum kind, RenderTexture& from, RenderTexture& to) {
    using Set = void (MainCameraRender::*)(float);
    static constexpr Set PASS_FUNCTIONS[] = {
        &MainCameraRender::SetNothing,     &MainCameraRender::SetBSC,           &MainCameraRender::SetTimeStop,
        &MainCameraRender::SetCov,         &MainCameraRender::SetWave,          &MainCameraRender::SetSwitchWorld,
        &MainCameraRender::SetTVBroken,    &MainCameraRender::SetTVFlash,       &MainCameraRender::SetOneLevelEnd,
        &MainCameraRender::SetTwoLevelEnd, &MainCameraRender::SetThreeLevelEnd, &MainCameraRender::SetFourLevelStart,
        &MainCameraRender::SetBroken,
    };
    size_t number = static_cast<size_t>(kind);
    (this->*PASS_FUNCTIONS[number])(static_cast<float>(from.Height()) / static_cast<float>(from.Width()));
    Graphics::Blit(from, &to, &GetMaterial(), static_cast<int>(number) + 1);
}

// --- The passes ---

void MainCameraRender::SetBSC(float) {
    GetMaterial().Set("_Brightness", bscParameters.brightness);
    GetMaterial().Set("_Saturation", bscParameters.saturation);
    GetMaterial().Set("_Contrast", bscParameters.contrast);
}

void MainCameraRender::SetTimeStop(float heightOverWidth) {
    const TimeStopParameters& p = timeStopParameters;
    engine::Material& material = GetMaterial();
    material.Set("_Center", Vector4{p.centerX, p.centerY, 0, 0});
    material.Set("_ResolutionRatio", heightOverWidth);
    material.Set("_CircleSize", p.circleSize);
    material.Set("_CircleLittleSize", p.circleLittleSize);
    material.Set("_EdgeColor", p.edgeColor);
    material.Set("_EdgeWidth", p.edgeWidth);
    material.Set("_EdgeIntensity", p.edgeIntensity);
}

void MainCameraRender::SetCov(float) {
    GetMaterial().Set("_CovIntensity", covParameters.covIntensity);
    GetMaterial().Set("_CovRatio", covParameters.covRatio);
}

void MainCameraRender::SetWave(float heightOverWidth) {
    constexpr int TEXELS = 2048;
    const WaveEffectParameters& p = waveEffectParameters;
    float aspect = 1 / heightOverWidth;
    engine::Material& material = GetMaterial();
    material.Set("_WaveEffectCenter", Vector4{aspect * p.positionX, p.positionY, p.time, 0});
    material.Set("_WaveColor", p.waveColor);
    material.Set("_Params1", Vector4{aspect, 1, 1 / p.waveSpeed, 0});
    material.Set("_Params2", Vector4{1, 1 / aspect, p.refractionStrength, p.reflectionStrength});
    material.Set("_Params3", Vector4{p.wave_dx, p.wave_dy, p.zoom_in, 0});
    if (gradTexture_) return;
    std::vector<uint8_t> heights(TEXELS);
    for (int i = 0; i < TEXELS; ++i)
        heights[static_cast<size_t>(i)] = static_cast<uint8_t>(engine::Clamp01(p.waveform.Evaluate(static_cast<float>(i) / TEXELS)) * 255 + 0.5f);
    gradTexture_ = std::make_unique<engine::Texture>(engine::Vector2Int{TEXELS, 1}, engine::TextureOptions{.format = engine::PixelFormat::Single});
    gradTexture_->Write({0, 0}, {TEXELS, 1}, heights.data());
    material.Set("_GradTex", gradTexture_.get());
}

void MainCameraRender::SetSwitchWorld(float heightOverWidth) {
    const SwitchWorldParameters& p = switchWorldParameters;
    engine::Material& material = GetMaterial();
    material.Set("_S_Intensity", p.s_Intensity);
    material.Set("_S_Ratio", p.s_Ratio);
    material.Set("_S_Center", Vector4{p.s_CenterX, p.s_CenterY, 0, 0});
    material.Set("_S_ResolutionRatio", heightOverWidth);
    material.Set("_S_CircleSize", p.s_CircleSize);
}

void MainCameraRender::SetTVBroken(float) {
    GetMaterial().Set("_TV_Speed", tvBrokenParameters.tvSpeed);
    GetMaterial().Set("_TV_Fade", tvBrokenParameters.tvFade);
}
void MainCameraRender::SetTVFlash(float) { GetMaterial().Set("_TV_Flash", tvFlashParameters.tvFlash); }

void MainCameraRender::SetOneLevelEnd(float heightOverWidth) {
    const OneLevelEndParameters& p = oneLevelEndParameters;
    GetMaterial().Set("_OneLevelEndParams", Vector4{p.oleCenterX, p.oleCenterY, p.oleRadius, heightOverWidth});
}
void MainCameraRender::SetTwoLevelEnd(float heightOverWidth) {
    const TwoLevelEndParameters& p = twoLevelEndParameters;
    GetMaterial().Set("_TwoLevelEndParams", Vector4{p.tleCenterX, p.tleCenterY, p.tleRadius, heightOverWidth});
}
void MainCameraRender::SetThreeLevelEnd(float) { GetMaterial().Set("_ThreeLevelEndParams", threeLevelEndParameters.eleRatio); }
void MainCameraRender::SetFourLevelStart(float) { GetMaterial().Set("_FourLevelStartParams", fourLevelStartParameters.flsRatio); }

void MainCameraRender::SetBroken(float) {
    GetMaterial().Set("_NormalTex", normalTex ? normalTex : &engine::Texture::Black());
    GetMaterial().Set("_BrokenIntensity", brokenIntensity);
}

void PostRender::OnImage(RenderTexture& source, RenderTexture* destination) {
    RenderTexture& half = Graphics::TakeTemporary({std::max(source.Width() / 2, 1), std::max(source.Height() / 2, 1)});
    Graphics::Blit(source, &half);
    MainCameraRender::OnImage(half, destination);
    Graphics::GiveBack(half);
}

// --- The other two cameras ---

void SideCameraRender::OnCreated() {
    engine::Camera& camera = *GetObject().Get<engine::Camera>();
    camera.cullingMask = MaskOf(layer);
    camera.clearColor = hasBloom ? engine::Color{0, 0, 0, 1} : engine::Color{0, 0, 0, 0};
}

void SideCameraRender::OnDisabled() {
    if (RenderTexture* unused = TakeImage()) Graphics::GiveBack(*unused);
}

void SideCameraRender::OnImage(RenderTexture& source, RenderTexture*) {
    if (RenderTexture* unused = TakeImage()) Graphics::GiveBack(*unused);
    image_ = &Graphics::TakeTemporary(source.Size());
    if (hasBloom) Bloom(source, *image_);
    else Graphics::Blit(source, image_);
}

void SideCameraRender::Bloom(RenderTexture& from, RenderTexture& to) {
    enum Pass { LuminancePass, BlurPass, AddPass, BloomPass };
    if (!material_) material_ = std::make_unique<engine::Material>(engine::Shader::Find("glow"));
    material_->Set("_LuminanceSub", bloomParameters.luminanceSub);
    material_->Set("_BloomIntensity", bloomParameters.bloomIntensity);
    material_->Set("_CopyTex", static_cast<engine::Texture*>(&from));
    RenderTexture* bright = &Graphics::TakeTemporary(from.Size());
    Graphics::Blit(from, bright, material_.get(), LuminancePass);
    for (int i = 1; i < bloomParameters.blurTime; ++i) {
        RenderTexture* smaller = &Graphics::TakeTemporary({std::max(bright->Width() / 2, 1), std::max(bright->Height() / 2, 1)});
        Graphics::Blit(*bright, smaller, material_.get(), BlurPass);
        Graphics::GiveBack(*bright);
        bright = smaller;
    }
    Graphics::Blit(*bright, &to, material_.get(), BloomPass);
    Graphics::GiveBack(*bright);
}

}  // namespace Vantorel
