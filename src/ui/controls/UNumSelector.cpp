#include "ui/controls/UNumSelector.h"

#include <limits>
#include <utility>

#include "engine/base/Text.h"
#include "ui/controls/UButton.h"
#include "ui/controls/UInputField.h"
#include "ui/controls/UProgress.h"
#include "ui/controls/USlider.h"
#include "ui/drawables/UBaseText.h"

namespace Lumora {

REGISTER_COMPONENT(UNumSelector)

// --- Life ---

void UNumSelector::CacheInRuntime() {
    UComponent::CacheInRuntime();
    inputField_ = FindPart<UInputField>(inputFieldPath_);
    value_ = ClampValue(value_);  // a template may set only the range
}
void UNumSelector::OnEnableInRuntime() {
    UComponent::OnEnableInRuntime();
    UpdateVisuals();
}
void UNumSelector::StartInRuntime() {
    UComponent::StartInRuntime();
    BindParts();
    UpdateVisuals();
}
void UNumSelector::ClearEvent() {
    UComponent::ClearEvent();
    onValueChanged.ClearListener();
}

void UNumSelector::BindParts() {
    if (inputField_) {
        inputField_->SetCharacterValidation(ECharacterValidation::Integer);
        inputField_->enabledDigitalLimit = false;  // the selector has its own range
        inputField_->onEndEdit.SetListener(this, &UNumSelector::OnEndEdit);
    }
    if (slider) slider->onValueChanged.SetListener(this, &UNumSelector::OnSlider);
    BindButton(subBtn.Get(), &UNumSelector::OneLess, true);
    BindButton(addBtn.Get(), &UNumSelector::OneMore, true);
    BindButton(minBtn.Get(), &UNumSelector::Least, false);
    BindButton(maxBtn.Get(), &UNumSelector::Most, false);
}

void UNumSelector::BindButton(UButton* button, int64_t (UNumSelector::*target)() const, bool repeats) {
    if (!button) return;
    auto press = [this, target] { Set((this->*target)(), true); };
    button->onClick.SetListener(engine::Callback<UContent*, FPointerEventData&>(this, [press](UContent*, FPointerEventData&) { press(); }));
    if (!repeats) return;
    button->SetEnabledLongPress(true);
    button->onLongPress.SetListener(engine::Callback<UButton*, float>(this, [press](UButton*, float) { press(); }));
}

// --- Value ---

int UNumSelector::ClampValue(int64_t value) const {
    using Limits = std::numeric_limits<int>;
    if (stepSize_ > 0) {
        value = value < minValue_ ? minValue_ : value > maxValue_ ? maxValue_ : value;
        value -= (value - minValue_) % stepSize_;
    }
    return static_cast<int>(value < Limits::min() ? Limits::min() : value > Limits::max() ? Limits::max() : value);
}

void UNumSelector::Set(int64_t value, bool sendCallback) {
    int settled = ClampValue(value);
    if (value_ == settled) return;
    value_ = settled;
    UpdateVisuals();
    if (sendCallback) onValueChanged.Invoke(value_);
}

void UNumSelector::SetValueWithParams(int value, int minValue, int maxValue, int stepSize, bool sendCallback) {
    minValue_ = minValue;
    maxValue_ = maxValue;
    stepSize_ = stepSize;
    value_ = ClampValue(value);
    UpdateVisuals();
    if (sendCallback) onValueChanged.Invoke(value_);
}

void UNumSelector::ChangeRange(int& field, int value) {
    if (field == value) return;
    field = value;
    Set(value_, true);
    UpdateVisuals();
}

float UNumSelector::NormalizedValue() const {
    return NormalizedIn(static_cast<float>(value_), static_cast<float>(minValue_), static_cast<float>(maxValue_), 1);
}
void UNumSelector::SetNormalizedValue(float share) {
    Set(static_cast<int64_t>(engine::Lerp(static_cast<float>(minValue_), static_cast<float>(maxValue_), engine::Clamp01(share))), true);
}

void UNumSelector::OnSlider(float value) {
    Set(engine::RoundToInt(value), true);
    UpdateVisuals();  // moves the slider back from an end of the range that no step leads to
}

void UNumSelector::OnEndEdit(const std::string& text, bool) {
    if (auto number = engine::ParseInteger(text); number && std::in_range<int>(*number)) Set(*number, true);
    if (inputField_) inputField_->SetText(std::to_string(value_));  // a listener may have closed the panel
}

// --- Looks ---

void UNumSelector::UpdateVisuals() {
    if (!HasStarted()) return;
    const std::string number = std::to_string(value_);
    if (inputField_) inputField_->SetText(number);
    if (Title()) Title()->SetText(number);
    if (progress) progress->SetNormalizedValue(NormalizedValue());
    if (slider) {
        slider->SetValueWithParams(static_cast<float>(value_), static_cast<float>(minValue_), static_cast<float>(maxValue_),
                                   static_cast<float>(stepSize_), false);
    }
    for (UButton* button : {subBtn.Get(), minBtn.Get()})
        if (button) button->SetInteractable(minValue_ < value_);
    for (UButton* button : {addBtn.Get(), maxBtn.Get()})
        if (button) button->SetInteractable(value_ < maxValue_);
}

}  // namespace Lumora
