// A slider: a value in a range, set by a press or a drag along a bar or round a circle, or with keys.
//
// The value can be limited to steps. The slider can have marks (`nodeList`) that light up, and to which a value nearby snaps.
#pragma once

#include <functional>

#include "engine/animation/ClipPlayer.h"
#include "ui/controls/UBarContent.h"
#include "ui/controls/ValueFormat.h"

namespace Lumora {

enum class ESlideMode { Bar, Circle };
ENUM_NAMES(ESlideMode, Bar, Circle)

/// Which marks on the slider are lit.
enum class ENodeMode {
    Default,  ///< all marks on the slider up to its present value are lit
    OnlyOne,  ///< only the mark at the slider's present value is lit
};
ENUM_NAMES(ENodeMode, Default, OnlyOne)

struct FSliderNode {
    Ref<UComponent> node;  ///< a mark on the slider; while it is lit, its `FController` "active" is in the state "enabled"
    float activeValue = 0;  ///< the slider's value at this mark; with `USlider::normalizeNode`, as a fraction from 0 (minimum) to 1 (maximum)
    /// How near a value has to come to snap to the mark: x for values below the mark, y for values above.
    Vector2 snapRange;
    FIELDS(node, activeValue, snapRange)
};

class USlider final : public UBarContent, public ICheckedWidget {
public:
    UImage* Fill() const { return fill_.Get(); }
    UWidget* Handle() const { return handle_.Get(); }

    // --- Value ---
    float Value() const { return value_; }
    void SetValue(float value) { Set(value, true); }
    float MinValue() const { return minValue_; }
    void SetMinValue(float value) { ChangeRange(minValue_, value); }
    float MaxValue() const { return maxValue_; }
    void SetMaxValue(float value) { ChangeRange(maxValue_, value); }
    /// Distance between the values that the slider can have, counted from the minimum. 0: any value; arrow keys then have no effect.
    float StepSize() const { return stepSize_; }
    void SetStepSize(float size) { ChangeRange(stepSize_, size); }
    float NormalizedValue() const { return NormalizedIn(value_, minValue_, maxValue_, 1); }
    void SetNormalizedValue(float share) { SetValue(engine::Lerp(minValue_, maxValue_, engine::Clamp01(share))); }
    /// Sets value, range and step size together. `sendCallback`: raises `onValueChanged`, even if the value is the same.
    void SetValueWithParams(float value, float minValue, float maxValue, float stepSize, bool sendCallback);
    FAction<float> onValueChanged;

    // --- Bar or circle ---
    ESlideMode SlideMode() const { return slideMode_; }
    void SetSlideMode(ESlideMode mode) { Change(slideMode_, mode); }
    /// If the slider is a circle: where its minimum value lies, in degrees, counter-clockwise from the right.
    int StartAngle() const { return startAngle_; }
    void SetStartAngle(int degrees) { Change(startAngle_, degrees); }
    int EndAngle() const { return endAngle_; }  ///< where the maximum value lies on a circle, in degrees, counter-clockwise from the right
    void SetEndAngle(int degrees) { Change(endAngle_, degrees); }
    float CircleSize() const { return circleSize_; }  ///< diameter of a circular slider, as a fraction of the shorter side of its rectangle
    void SetCircleSize(float share) { Change(circleSize_, share); }
    /// If the slider is a circle: how far inside of this circle the handle moves, in units.
    float CircleOffset() const { return circleOffset_; }
    void SetCircleOffset(float offset) { Change(circleOffset_, offset); }
    /// True: the fill reaches from `CustomStartValue` to the present value, instead of from the minimum. No effect on a fill with the draw type
    /// `Filled`.
    bool EnabledCustomStart() const { return enabledCustomStart_; }
    void SetEnabledCustomStart(bool isOn) { Change(enabledCustomStart_, isOn); }
    /// Where the fill begins if `EnabledCustomStart`, from 0 for the slider's minimum to 1 for its maximum.
    float CustomStartValue() const { return customStartValue_; }
    void SetCustomStartValue(float share) { Change(customStartValue_, engine::Clamp01(share)); }

    // --- Marks on the slider, to which a value can snap ---
    bool useNodes = false;
    ENodeMode nodeMode = ENodeMode::Default;
    bool normalizeNode = false;  ///< true: `activeValue` and `snapRange` of the marks are fractions of the slider's range
    std::vector<FSliderNode> nodeList;

    // --- What shows the value ---
    Ref<UBaseText> valueText;
    ValueFormat formatText{"{0}"};  ///< format of `valueText` and `handleTip`: {0} is the value, {1} the minimum, {2} the maximum
    std::function<std::string(float)> onGetValueText;  ///< if set, makes the text that shows the value, in place of `formatText`
    Ref<UComponent> handleTip;  ///< a label that shows the value in its title while the player holds the slider
    Ref<engine::ClipPlayer> sliderAnim;
    std::string sliderClipName;  ///< name of a clip of `sliderAnim`: its pose at 0 seconds shows the minimum, at 1 second the maximum
    bool overrideProgress = false,  ///< true: the fill follows the value only through the clip `sliderClipName`
        overrideHandle = false;  ///< true: the handle follows the value only through the clip `sliderClipName`

    void FindMistakes(const Report& report) const override { formatText.ReportMistake(3, report); }

    void ListFields(engine::FieldList& list);

protected:
    void CacheInRuntime() override;
    void OnEnableInRuntime() override;
    void StartInRuntime() override;
    void ClearEvent() override;
    void OnNonInteractable() override;
    void InstantClearState() override;
    void OnPress(FPointerEventData& eventData) override;
    void OnRelease(FPointerEventData& eventData) override;
    void OnFollow(FPointerEventData& eventData) override;
    void StepBy(float sign) override { SetValue(value_ + sign * stepSize_); }
    void UpdateVisuals() override;

private:
    void Set(float value, bool sendCallback);
    /// Returns the value that the slider takes if it is to be set to `value`: rounded to a step, clamped to the range, and snapped to a mark nearby.
    float AllowedValue(float value) const;
    void ChangeRange(float& field, float value);
    template <class T>
    void Change(T& field, std::type_identity_t<T> value) {
        if (field == value) return;
        field = value;
        Redraw();
    }
    float AngleToShare(Vector2 fromCenter) const;
    void PlaceFill();
    void PlaceHandle();
    void ShowValue();
    void LightNodes(bool isInstant);
    void ShowTip();
    void HideTip(bool isInstant);

    std::string fillPath_ = Defines::NAME_FILL, handlePath_ = Defines::NAME_HANDLE;
    Ref<UImage> fill_;
    Ref<UWidget> handle_;
    FillRange fillRange_;
    ESlideMode slideMode_ = ESlideMode::Bar;
    int startAngle_ = 0, endAngle_ = 360;
    float circleSize_ = 1, circleOffset_ = 0;
    bool enabledCustomStart_ = false;
    float customStartValue_ = 0.5f;
    float minValue_ = 0, maxValue_ = 1, stepSize_ = 0, value_ = 0;
    float grabOffset_ = 0;  ///< distance from the pointer to the handle since the player has grabbed it, as a fraction of the bar
};

}  // namespace Lumora
