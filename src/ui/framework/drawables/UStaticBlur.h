// A picture in whose shape one sees what lies behind the interface, blurred. Its colour is mixed in.
//
// The static modes take a picture of the screen when the blur is switched on, and keep it. The dynamic one blurs the game in each frame;
// all that do so share one texture.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Routine.h"
#include "ui/framework/core/ScreenMgr.h"
#include "ui/framework/drawables/UImage.h"

namespace Lumora {

class UStaticBlur final : public UImage {
public:
    // These count from the next picture on.
    float mixValue = 0.2f;                      ///< share of its own colour
    bool enabledCustomBlurSetting = false;      ///< static modes: its own setting, not that of the configuration
    FBlurSetting blurSetting = FBlurSetting::fastSetting;
    float staticBlurDelay = 0;                  ///< real seconds before the picture is taken
    std::vector<Ref<UWidget>> excludeList;      ///< missing in a picture of game and interface, as it is itself

    EBlurMode BlurMode() const { return blurMode_; }
    /// Switches the blur off; `ActiveBlur` begins the new one.
    void SetBlurMode(EBlurMode mode);
    bool IsStaticBlur() const { return blurMode_ != EBlurMode::DynamicScene; }

    /// By itself as long as it is on.
    void ActiveBlur();
    void DeactivateBlur();
    bool IsBlurOn() const { return isOn_; }
    void StopDelayRefreshBlur() { delay_.Stop(); }

    FIELDS_AND(UImage, blurMode_, mixValue, enabledCustomBlurSetting, blurSetting, staticBlurDelay, excludeList)

protected:
    void OnEnableInRuntime() override;
    void StartInRuntime() override;
    void OnDisableInRuntime() override;

private:
    engine::Routine DelayRefreshStaticBlur();
    void RefreshStaticBlur();
    void ReleaseStaticPicture();
    void RefreshDynamicBlur();
    void OnResolutionChanged();
    void RefreshMat(engine::Texture* blurred, float mix);

    EBlurMode blurMode_ = EBlurMode::StaticAll;
    bool isOn_ = false;
    engine::RoutineHandle delay_;
    Ref<engine::RenderTexture> picture_;
    std::unique_ptr<engine::Material> blurMat_;
};

}  // namespace Lumora
