// A bar that shows a value in a range, and behind it a second bar (FX), whose value may trail or lead. It takes no input.
#pragma once

#include <functional>

#include "engine/animation/ClipPlayer.h"
#include "ui/controls/BarWidget.h"
#include "ui/controls/UComponent.h"
#include "ui/controls/ValueFormat.h"
#include "ui/core/FTweenData.h"

namespace Lumora {

class UProgress final : public BarWidget<UComponent>, public ICheckedWidget {
public:
    UImage* Fill() const { return fill_.Get(); }
    UImage* Fx() const { return fx_.Get(); }
    UWidget* Handle() const { return handle_.Get(); }

    // --- Values, kept within the range ---
    float Value() const { return value_; }
    void SetValue(float value);
    float MinValue() const { return minValue_; }
    void SetMinValue(float value) { SetRange(value, maxValue_); }
    float MaxValue() const { return maxValue_; }
    void SetMaxValue(float value) { SetRange(minValue_, value); }
    float NormalizedValue() const { return NormalizedIn(value_, minValue_, maxValue_, 1); }
    void SetNormalizedValue(float share) { SetValue(engine::Lerp(minValue_, maxValue_, engine::Clamp01(share))); }
    int PercentageValue() const { return static_cast<int>(NormalizedValue() * 100); }
    /// The value of the second bar (FX), which lies behind the first and may trail or lead it.
    float FxValue() const { return fxValue_; }
    void SetFxValue(float value);
    float NormalizedFxValue() const { return NormalizedIn(fxValue_, minValue_, maxValue_, 0); }
    void SetNormalizedFxValue(float share) { SetFxValue(engine::Lerp(minValue_, maxValue_, engine::Clamp01(share))); }
    /// Sets the values of both bars and their range without an animation, and stops running animations.
    void ResetValue(float value, float fxValue, float minValue, float maxValue);

    /// Animates the value of the bar to `target`. A further call replaces the running animation.
    void ProgressToValue(float target, const FTweenData& tween);
    void ProgressToFxValue(float target, const FTweenData& tween);
    void StopProgress();  ///< stops the animations of both bars, which keep the values of that moment

    // --- Looks ---
    Ref<UBaseText> valueText;
    /// Format of `valueText`: {0} is the value, {1} the minimum, {2} the maximum, {3} the value of the second bar (`FxValue`).
    ValueFormat formatText{"{0}"};
    std::function<std::string(float)> onGetValueText;  ///< if set, makes the text of `valueText` from the value, in place of `formatText`

    // --- Animation clips of one second: each bar shows the moment of its clip that corresponds to its value ---
    Ref<engine::ClipPlayer> progressAnim;
    std::string progressClipName, fxClipName;
    bool overrideProgress = false,  ///< true: both fills follow their values only through the clips `progressClipName` and `fxClipName`
        overrideHandle = false;  ///< true: the handle follows the value only through the clip `progressClipName`

    void FindMistakes(const Report& report) const override { formatText.ReportMistake(4, report); }

    void ListFields(engine::FieldList& list);

protected:
    void CacheInRuntime() override;
    void ClearEvent() override;
    void UpdateVisuals() override;

private:
    void SetRange(float minValue, float maxValue);
    void UpdateMainVisuals();
    void UpdateFxVisuals();
    void PlaceFill(UImage* fill, float value);
    void Pose(const std::string& clip, float value);
    void ShowValue();
    float Clamped(float value) const { return ClampedTo(value, minValue_, maxValue_); }

    std::string fillPath_ = Defines::NAME_FILL, fxPath_ = Defines::NAME_FX, handlePath_ = Defines::NAME_HANDLE;
    Ref<UImage> fill_, fx_;
    Ref<UWidget> handle_;
    FillRange fillRange_;
    float minValue_ = 0, maxValue_ = 1, value_ = 0, fxValue_ = 0;
};

}  // namespace Lumora
