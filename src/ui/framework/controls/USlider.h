// A slider: a value in a range, set by a press or a drag along a bar or round a circle, or with keys.
//
// The value can be limited to steps. Nodes are markers along the slider that light up; they can also catch a value that comes near.
#pragma once

#include <functional>

#include "engine/animation/ClipPlayer.h"
#include "ui/framework/controls/UBarContent.h"
#include "ui/framework/controls/ValueFormat.h"

namespace Lumora {

enum class ESlideMode { Bar, Circle };
ENUM_NAMES(ESlideMode, Bar, Circle)

enum class ENodeMode {
    Default,  ///< all nodes up to the value are lit
    OnlyOne,  ///< only the node at the value is lit
};
ENUM_NAMES(ENodeMode, Default, OnlyOne)

struct FSliderNode {
    Ref<UComponent> node;  ///< its controller "active" tells whether the node is lit
    float activeValue = 0;
    /// How near a value has to come to be caught: x from below, y from above. With `OnlyOne`, also where the node is lit: from x to y around its
    /// value, for which x has to be negative.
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
    float StepSize() const { return stepSize_; }  ///< 0: any value
    void SetStepSize(float size) { ChangeRange(stepSize_, size); }
    float NormalizedValue() const { return NormalizedIn(value_, minValue_, maxValue_, 1); }
    void SetNormalizedValue(float share) { SetValue(engine::Lerp(minValue_, maxValue_, engine::Clamp01(share))); }
    /// Sets all of them at once. `sendCallback`: raises the event, even if the value is the same.
    void SetValueWithParams(float value, float minValue, float maxValue, float stepSize, bool sendCallback);
    FAction<float> onValueChanged;

    // --- Bar or circle ---
    ESlideMode SlideMode() const { return slideMode_; }
    void SetSlideMode(ESlideMode mode) { Change(slideMode_, mode); }
    /// The angles of the smallest and the largest value on a circle, in degrees, counter-clockwise from the right.
    int StartAngle() const { return startAngle_; }
    void SetStartAngle(int degrees) { Change(startAngle_, degrees); }
    int EndAngle() const { return endAngle_; }
    void SetEndAngle(int degrees) { Change(endAngle_, degrees); }
    float CircleSize() const { return circleSize_; }  ///< the diameter, as a share of the shorter side
    void SetCircleSize(float share) { Change(circleSize_, share); }
    float CircleOffset() const { return circleOffset_; }  ///< by how many units the radius is smaller
    void SetCircleOffset(float offset) { Change(circleOffset_, offset); }
    /// The fill of a bar grows from `CustomStartValue` in both directions. That is a share of the range, from 0 to 1.
    bool EnabledCustomStart() const { return enabledCustomStart_; }
    void SetEnabledCustomStart(bool isOn) { Change(enabledCustomStart_, isOn); }
    float CustomStartValue() const { return customStartValue_; }
    void SetCustomStartValue(float share) { Change(customStartValue_, engine::Clamp01(share)); }

    // --- Nodes. If several could catch a value, the first one does ---
    bool useNodes = false;
    ENodeMode nodeMode = ENodeMode::Default;
    bool normalizeNode = false;  ///< the nodes' values are shares of the range
    std::vector<FSliderNode> nodeList;

    // --- What shows the value ---
    Ref<UBaseText> valueText;
    ValueFormat formatText{"{0}"};  ///< value, minimum, maximum
    std::function<std::string(float)> onGetValueText;  ///< replaces `formatText`
    Ref<UComponent> handleTip;      ///< shows over the slider while it is held, with the value in its title
    Ref<engine::ClipPlayer> sliderAnim;
    std::string sliderClipName;     ///< a clip of one second, posed at the value
    bool overrideProgress = false, overrideHandle = false;  ///< on: the fill, and the handle, are placed by the clip alone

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
    /// Returns the value that is taken instead: rounded to a step, clamped to the range, and caught by a node.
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
    float grabOffset_ = 0;  ///< from the pointer to the handle, as a share of the bar
};

}  // namespace Lumora
