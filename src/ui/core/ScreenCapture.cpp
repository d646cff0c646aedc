// The part of `ScreenMgr` that takes screenshots and blurs them.
#include <bit>

#include "engine/base/Statics.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/system/Screen.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/core/ScreenMgr.h"

using engine::Camera, engine::CommandList, engine::Graphics, engine::Material, engine::RenderTexture, engine::Vector2Int;

namespace Lumora {

std::function<void(int)> ScreenMgr::onBeforeCaptureUI, ScreenMgr::onAfterCaptureUI;
std::function<void(CommandList&, int)> ScreenMgr::onCopyScreenTexture;
std::function<float()> ScreenMgr::onCustomRenderScale;
bool ScreenMgr::flipCopyScreenTextureY = false;

namespace {

constexpr int DEPTH_BITS = 24;
constexpr int SMALLEST_SIDE = 64;

/// A material of its own, because static blurs change the settings of the shared one.
std::unique_ptr<Material> dynamicBlur;
AT_START = engine::RegisterReset([] {
    ScreenMgr::onBeforeCaptureUI = ScreenMgr::onAfterCaptureUI = nullptr;
    ScreenMgr::onCopyScreenTexture = nullptr;
    ScreenMgr::onCustomRenderScale = nullptr;
    ScreenMgr::flipCopyScreenTextureY = false;
    dynamicBlur.reset();
});

int NearestPowerOfTwo(int value) {
    int below = static_cast<int>(std::bit_floor(static_cast<unsigned>(std::max(value, 1))));
    return value - below < 2 * below - value ? below : 2 * below;
}

Vector2Int Halved(Vector2Int size, int times) { return {std::max(size.x >> times, 1), std::max(size.y >> times, 1)}; }

/// Returns how often the picture's size is halved at each step of a blur: more and more often at first, then less again.
std::vector<int> BlurSteps(const FBlurSetting& setting) {
    std::vector<int> steps;
    for (int i = 2; i <= setting.blurIteration; ++i) steps.push_back(setting.downSample + i);
    for (int i = setting.blurIteration - 1; i >= 1; --i) steps.push_back(setting.downSample + i);
    return steps;
}

/// Draws a texture into a temporary one of another size, and gives the old one back.
RenderTexture& Redrawn(RenderTexture& source, Vector2Int size, const Material* material = nullptr) {
    RenderTexture& result = Graphics::TakeTemporary(size, DEPTH_BITS);
    Graphics::Blit(source, &result, material);
    Graphics::GiveBack(source);
    return result;
}

RenderTexture& Capture(Camera* mainCamera, Camera* uiCamera, int sortingOrder, int downSample) {
    Vector2Int size = ScreenMgr::GetDesamplingSize(downSample);
    // The UI is drawn in its full size, because its layout depends on that.
    Vector2Int drawn = uiCamera ? uiCamera->PixelSize() : size;
    RenderTexture& capture = Graphics::TakeTemporary(drawn, DEPTH_BITS);
    Graphics::Clear(&capture, {0, 0, 0, 1});
    if (mainCamera) mainCamera->RenderInto(capture);
    if (uiCamera) {
        if (ScreenMgr::onBeforeCaptureUI) ScreenMgr::onBeforeCaptureUI(sortingOrder);
        uiCamera->RenderInto(capture);
        if (ScreenMgr::onAfterCaptureUI) ScreenMgr::onAfterCaptureUI(sortingOrder);
    }
    return drawn == size ? capture : Redrawn(capture, size);
}

}  // namespace

Vector2Int ScreenMgr::GetDesamplingSize(int rate) {
    Vector2Int size = engine::Screen::Size();
    if (onCustomRenderScale) {
        float scale = onCustomRenderScale();
        size = {engine::RoundToInt(static_cast<float>(size.x) * scale), engine::RoundToInt(static_cast<float>(size.y) * scale)};
    }
    size = {std::max(size.x, SMALLEST_SIDE), std::max(size.y, SMALLEST_SIDE)};
    if (rate <= 0) return size;
    float aspect = static_cast<float>(size.x) / static_cast<float>(size.y);
    if (size.x < size.y) {
        int height = NearestPowerOfTwo(size.y >> rate);
        return {static_cast<int>(std::ceil(aspect * static_cast<float>(height))), height};
    }
    int width = NearestPowerOfTwo(size.x >> rate);
    return {width, static_cast<int>(std::ceil(static_cast<float>(width) / aspect))};
}

RenderTexture* ScreenMgr::GetScreenShot(Camera* mainCamera, Camera* uiCamera, int sortingOrder, int downSample) {
    if (!mainCamera && !uiCamera) return nullptr;
    RenderTexture* target = Graphics::Target();
    RenderTexture& capture = Capture(mainCamera, uiCamera, sortingOrder, downSample);
    Graphics::SetTarget(target);
    return &Graphics::Keep(capture);
}

RenderTexture* ScreenMgr::GetStaticScreenBlur(Camera* mainCamera, Camera* uiCamera, const FBlurSetting& setting, int sortingOrder) {
    if (!mainCamera && !uiCamera) return nullptr;
    RenderTexture* target = Graphics::Target();
    RenderTexture& capture = Capture(mainCamera, uiCamera, sortingOrder, setting.downSample);
    if (Material* blur = MaterialLibrary::Get(MaterialLibrary::M_EFFICIENT_BLUR)) {
        blur->Set("size", setting.blurSize);
        RenderTexture* work = &Graphics::TakeTemporary(Halved(capture.Size(), 1), DEPTH_BITS);
        Graphics::Blit(capture, work);
        for (int step : BlurSteps(setting)) work = &Redrawn(*work, Halved(capture.Size(), step), blur);
        Graphics::Blit(*work, &capture, blur);
        Graphics::GiveBack(*work);
    }
    Graphics::SetTarget(target);
    return &Graphics::Keep(capture);
}

RenderTexture* ScreenMgr::SetDynamicBlurBuffer(CommandList& commands, Camera* mainCamera, const FBlurSetting& setting) {
    Material* blur = MaterialLibrary::Get(MaterialLibrary::M_EFFICIENT_BLUR);
    if (!mainCamera || !blur) return nullptr;
    dynamicBlur = std::make_unique<Material>(*blur);
    dynamicBlur->Set("size", setting.blurSize);

    RenderTexture& target = Graphics::TakeTemporary(GetDesamplingSize(setting.downSample), DEPTH_BITS);
    int last = engine::PropertyId("_TempRt");
    commands.TakeTemporary(last, Halved(target.Size(), 1));
    if (onCopyScreenTexture) {
        onCopyScreenTexture(commands, last);
    } else {
        // In two steps: if a picture shrinks by more than half at once, small things are lost in some frames, and flicker.
        if (flipCopyScreenTextureY) commands.CopyScreen(target, {1, -1}, {0, 1});
        else commands.CopyScreen(target);
        commands.Copy(target, last);
    }

    for (int step : BlurSteps(setting)) {
        int next = engine::PropertyId("_TempRt" + std::to_string(step));
        commands.TakeTemporary(next, Halved(target.Size(), step));
        commands.Draw(last, next, *dynamicBlur);
        commands.GiveBack(last);
        last = next;
    }
    commands.Draw(last, target, *dynamicBlur);
    commands.GiveBack(last);
    return &Graphics::Keep(target);
}

}  // namespace Lumora
