#include "ui/controls/UProgress.h"

#include "ui/core/AnimMgr.h"
#include "ui/core/SetPropertyUtility.h"
#include "ui/drawables/UBaseText.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

REGISTER_COMPONENT(UProgress)

namespace {
constexpr const char *PROGRESS_ANIM = "ANIM_PROGRESS", *PROGRESS_FX_ANIM = "ANIM_PROGRESS_FX";
}

void UProgress::ListFields(engine::FieldList& list) {
    BarWidget::ListFields(list);
    list.Add("fillPath_, fxPath_, handlePath_, valueText, formatText", fillPath_, fxPath_, handlePath_, valueText, formatText.text);
    list.Add("progressAnim, progressClipName, fxClipName, overrideProgress, overrideHandle", progressAnim, progressClipName, fxClipName,
             overrideProgress, overrideHandle);
    fillRange_.ListFields(list);
    list.Add("minValue_, maxValue_, value_, fxValue_", minValue_, maxValue_, value_, fxValue_);
}

// --- Life ---

void UProgress::CacheInRuntime() {
    BarWidget::CacheInRuntime();
    fill_ = FindPart<UImage>(fillPath_);
    fx_ = FindPart<UImage>(fxPath_);
    handle_ = FindPart<UWidget>(handlePath_);
    value_ = Clamped(value_);  // a template may set only the range
    fxValue_ = Clamped(fxValue_);
}
void UProgress::ClearEvent() {
    BarWidget::ClearEvent();
    onGetValueText = nullptr;
}

// --- Values ---

void UProgress::SetValue(float value) {
    if (SetProperty(value_, Clamped(value))) UpdateMainVisuals();
}
void UProgress::SetFxValue(float value) {
    if (SetProperty(fxValue_, Clamped(value))) UpdateFxVisuals();
}

void UProgress::SetRange(float minValue, float maxValue) {
    if (minValue_ == minValue && maxValue_ == maxValue) return;
    minValue_ = minValue;
    maxValue_ = maxValue;
    value_ = Clamped(value_);
    fxValue_ = Clamped(fxValue_);
    Redraw();
}

void UProgress::ResetValue(float value, float fxValue, float minValue, float maxValue) {
    StopProgress();
    minValue_ = minValue;
    maxValue_ = maxValue;
    value_ = Clamped(value);
    fxValue_ = Clamped(fxValue);
    Redraw();
}

void UProgress::ProgressToValue(float target, const FTweenData& tween) {
    AnimMgr::Kill(GetObject(), PROGRESS_ANIM);
    AnimMgr::Scalar(GetObject(), PROGRESS_ANIM, value_, target, tween, [this](float value) { SetValue(value); }, nullptr, disableAllTweenEffect);
}
void UProgress::ProgressToFxValue(float target, const FTweenData& tween) {
    AnimMgr::Kill(GetObject(), PROGRESS_FX_ANIM);
    AnimMgr::Scalar(
        GetObject(), PROGRESS_FX_ANIM, fxValue_, target, tween, [this](float value) { SetFxValue(value); }, nullptr, disableAllTweenEffect);
}
void UProgress::StopProgress() {
    AnimMgr::Kill(GetObject(), PROGRESS_ANIM);
    AnimMgr::Kill(GetObject(), PROGRESS_FX_ANIM);
}

// --- Looks ---

void UProgress::UpdateVisuals() {
    UpdateMainVisuals();
    UpdateFxVisuals();
}

void UProgress::UpdateMainVisuals() {
    if (!HasStarted()) return;
    float value = NormalizedValue();
    PlaceFill(Fill(), value);
    if (handle_ && !(overrideHandle && progressAnim)) shape_.PlaceHandle(*handle_, value, Length());
    Pose(progressClipName, value);
    ShowValue();
}

void UProgress::UpdateFxVisuals() {
    if (!HasStarted()) return;
    PlaceFill(Fx(), NormalizedFxValue());
    Pose(fxClipName, NormalizedFxValue());
    ShowValue();
}

void UProgress::PlaceFill(UImage* fill, float value) {
    if (fill && !(overrideProgress && progressAnim)) shape_.PlaceFill(*fill, fillRange_, value, Length());
}

void UProgress::Pose(const std::string& clip, float value) {
    if (progressAnim && !clip.empty()) progressAnim->Pose(clip, value);
}

void UProgress::ShowValue() {
    if (valueText) valueText->SetText(onGetValueText ? onGetValueText(value_) : formatText.Fill(*this, {value_, minValue_, maxValue_, fxValue_}));
}

}  // namespace Lumora
