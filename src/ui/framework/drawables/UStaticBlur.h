// A picture that shows the blurred screen within its own shape, mixed with its own colour.
//
// The static modes (`EBlurMode`) take a picture of the screen when the blur is switched on, and keep it. The dynamic mode blurs the game in each
// frame; all widgets in this mode share one texture.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Routine.h"
#include "ui/framework/core/ScreenMgr.h"
#include "ui/framework/drawables/UImage.h"

namespace Lumora {

class UStaticBlur final : public UImage {
public:
    // Changes of these settings take effect with the next picture of the screen.
    float mixValue = 0.2f;                      ///< share of its own colour
    bool enabledCustomBlurSetting = false;      ///< static modes: uses `blurSetting` instead of the configured one
    FBlurSetting blurSetting = FBlurSetting::fastSetting;
    float staticBlurDelay = 0;                  ///< real seconds before the picture is taken
    std::vector<Ref<UWidget>> excludeList;      ///< `StaticAll`: hidden while the picture is taken, like this widget itself

    EBlurMode BlurMode() const { return blurMode_; }
    /// Switches the blur off. Call `ActiveBlur` to start it in the new mode.
    void SetBlurMode(EBlurMode mode);
    bool IsStaticBlur() const { return blurMode_ != EBlurMode::DynamicScene; }

    /// These switch the blur on and off. Called automatically when the widget is enabled and disabled.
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
