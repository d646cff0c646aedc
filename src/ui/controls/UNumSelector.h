// Lets the player choose a whole number in a range: with a text field, buttons for one step and for the ends of the range, and a slider. All of these
// are optional.
#pragma once

#include "ui/controls/UComponent.h"

namespace Lumora {

class UButton;
class UContent;
class UInputField;
class UProgress;
class USlider;

class UNumSelector final : public UComponent {
public:
    int Value() const { return value_; }
    void SetValue(int value) { Set(value, true); }
    void Set(int64_t value, bool sendCallback);
    int MinValue() const { return minValue_; }
    void SetMinValue(int value) { ChangeRange(minValue_, value); }
    int MaxValue() const { return maxValue_; }
    void SetMaxValue(int value) { ChangeRange(maxValue_, value); }
    /// The value is the minimum plus a multiple of this number. 0 switches off both the steps and the limits: code and player can set any value, and
    /// the buttons for one step have no effect.
    int StepSize() const { return stepSize_; }
    void SetStepSize(int size) { ChangeRange(stepSize_, size); }
    float NormalizedValue() const;
    void SetNormalizedValue(float share);
    /// Sets value, range and step size together. `sendCallback`: raises `onValueChanged`, even if the value is the same.
    void SetValueWithParams(int value, int minValue, int maxValue, int stepSize, bool sendCallback);
    int ClampValue(int64_t value) const;
    FAction<int> onValueChanged;

    UInputField* InputField() const { return inputField_.Get(); }
    Ref<UProgress> progress;
    Ref<USlider> slider;
    Ref<UButton> subBtn, addBtn, minBtn, maxBtn;

    FIELDS_AND(UComponent, inputFieldPath_, progress, slider, subBtn, addBtn, minBtn, maxBtn, minValue_, maxValue_, stepSize_, value_)

protected:
    void CacheInRuntime() override;
    void OnEnableInRuntime() override;
    void StartInRuntime() override;
    void ClearEvent() override;

private:
    void BindParts();
    void BindButton(UButton* button, int64_t (UNumSelector::*target)() const, bool repeats);
    int64_t OneLess() const { return int64_t(value_) - stepSize_; }
    int64_t OneMore() const { return int64_t(value_) + stepSize_; }
    int64_t Least() const { return minValue_; }
    int64_t Most() const { return maxValue_; }
    void OnSlider(float value);
    void OnEndEdit(const std::string& text, bool isEnter);
    void ChangeRange(int& field, int value);
    void UpdateVisuals();

    std::string inputFieldPath_ = Defines::NAME_INPUTFIELD;
    Ref<UInputField> inputField_;
    int minValue_ = 0, maxValue_ = 10, stepSize_ = 1, value_ = 0;
};

}  // namespace Lumora
