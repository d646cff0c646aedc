// Shows the blurred screen within the shape of its sprite, mixed with its own colour. To fill its rectangle without a sprite, it needs
// `ForceRenderWhite`.
//
// The static modes (`EBlurMode`) take a picture of the screen when the blur is switched on, and keep it. The dynamic mode blurs the game in each
// frame; all widgets in this mode share one texture.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Routine.h"
#include "ui/core/ScreenMgr.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

class UStaticBlur final : public UImage {
public:
    /// How much of the widget's own colour is mixed into the blurred screen: from 0 (nothing) to 1 (only the colour is seen). A change shows when the
    /// blur is next switched on.
    float mixValue = 0.2f;
    bool enabledCustomBlurSetting = false;  ///< in the static modes: blurs with `blurSetting` instead of `UIConfig::staticBlurSetting`
    FBlurSetting blurSetting = FBlurSetting::fastSetting;
    /// In the static modes: seconds of real time between switching the blur on and capturing the screen. Until then, the widget draws nothing.
    float staticBlurDelay = 0;
    /// In the mode `StaticAll`: widgets that don't appear in the blurred picture of the screen, like this widget itself.
    std::vector<Ref<UWidget>> excludeList;

    EBlurMode BlurMode() const { return blurMode_; }
    /// Sets another mode and switches the blur off. Call `ActiveBlur` to start it in the new mode.
    void SetBlurMode(EBlurMode mode);
    bool IsStaticBlur() const { return blurMode_ != EBlurMode::DynamicScene; }

    /// Switches the blur on. Called automatically when the widget is enabled; `DeactivateBlur` when it is disabled.
    void ActiveBlur();
    void DeactivateBlur();
    void StopDelayRefreshBlur() { delay_.Stop(); }

    FIELDS_AND(UImage, blurMode_, mixValue, enabledCustomBlurSetting, blurSetting, staticBlurDelay, excludeList)

protected:
    void OnPopulateMesh(VertexHelper& mesh) override;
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
