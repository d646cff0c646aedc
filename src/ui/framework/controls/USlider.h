// A slider: a value in a range, set by a press or a drag along a bar or round a circle, or with keys.
//
// The value can be limited to steps. Nodes are markers along the slider that light up; a value that comes near a node can snap to it.
#pragma once

#include <functional>

#include "engine/animation/ClipPlayer.h"
#include "ui/framework/controls/UBarContent.h"
#include "ui/framework/controls/ValueFormat.h"

namespace Lumora {

enum class ESlideMode { Bar, Circle };
ENUM_NAMES(ESlideMode, Bar, Circle)

/// Which nodes (markers along the slider) are lit.
enum class ENodeMode {
    Default,  ///< all nodes up to the value are lit
    OnlyOne,  ///< only the node at the value is lit
};
ENUM_NAMES(ENodeMode, Default, OnlyOne)

struct FSliderNode {
    Ref<UComponent> node;  ///< a marker on the slider; while it is lit, its `FController` "active" is on the page "enabled"
    float activeValue = 0;
    /// How near a value has to come to snap to this node: x from below, y from above. With `ENodeMode::OnlyOne`, it also decides when the node is
    /// lit: while the value minus `activeValue` lies between x and y. A negative x lights the node below `activeValue`, but then no value snaps from
    /// below.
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
    float StepSize() const { return stepSize_; }  ///< distance between the values that the slider can have, counted from the minimum; 0: any value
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
    float CircleSize() const { return circleSize_; }  ///< diameter of the circle, as a fraction of the shorter side of the slider's rectangle
    void SetCircleSize(float share) { Change(circleSize_, share); }
    /// Distance in units between the slider's circle and the smaller circle on which the handle moves.
    float CircleOffset() const { return circleOffset_; }
    void SetCircleOffset(float offset) { Change(circleOffset_, offset); }
    /// True: the fill of a bar begins at `CustomStartValue`, and grows from there in both directions. No effect on a fill with the draw type
    /// `Filled`.
    bool EnabledCustomStart() const { return enabledCustomStart_; }
    void SetEnabledCustomStart(bool isOn) { Change(enabledCustomStart_, isOn); }
    /// Where the fill of a bar begins if `EnabledCustomStart`, from 0 for the minimum to 1 for the maximum value.
    float CustomStartValue() const { return customStartValue_; }
    void SetCustomStartValue(float share) { Change(customStartValue_, engine::Clamp01(share)); }

    // --- Nodes: markers along the slider, to which a value can snap. If it could snap to several, the first one counts ---
    bool useNodes = false;
    ENodeMode nodeMode = ENodeMode::Default;
    bool normalizeNode = false;  ///< true: the values of the nodes go from 0 for the slider's minimum to 1 for its maximum
    std::vector<FSliderNode> nodeList;

    // --- What shows the value ---
    Ref<UBaseText> valueText;
    ValueFormat formatText{"{0}"};  ///< format of `valueText`: {0} is the value, {1} the minimum, {2} the maximum
    std::function<std::string(float)> onGetValueText;  ///< if set, makes the text of `valueText` from the value, in place of `formatText`
    Ref<UComponent> handleTip;  ///< a label that shows the value in its title while the player holds the slider
    Ref<engine::ClipPlayer> sliderAnim;
    std::string sliderClipName;  ///< name of a clip of `sliderAnim`: its pose at 0 seconds shows the minimum, at 1 second the maximum
    /// True: only the clip of `sliderAnim` moves the slider's fill (`overrideProgress`) or its handle (`overrideHandle`), not this class.
    bool overrideProgress = false, overrideHandle = false;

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
    /// Returns the value that the slider takes if it is to be set to `value`: rounded to a step, clamped to the range, and snapped to a node that is
    /// near enough.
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
