#include "ui/controls/UCountDown.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "ui/controls/UProgress.h"
#include "ui/core/UpdateMgr.h"
#include "ui/drawables/UBaseText.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

REGISTER_COMPONENT(UCountDown)

namespace {
constexpr int DAY_SECONDS = 86400, HOUR_SECONDS = 3600, MINUTE_SECONDS = 60;
constexpr double MOST_BEHIND = 3;
}  // namespace

void UCountDown::ListFields(engine::FieldList& list) {
    UComponent::ListFields(list);
    list.Add("schedulePath_, progress, positiveTiming_, enabledMilli, formatText", schedulePath_, progress, positiveTiming_, enabledMilli,
             formatText.text);
    fillRange_.ListFields(list);
    list.Add("day, hour_, minute_, second_, enabledColorControl, baseColor, accentColor", day, hour_, minute_, second_, enabledColorControl,
             baseColor, accentColor);
}

void UCountDown::CacheInRuntime() {
    UComponent::CacheInRuntime();
    schedule_ = FindPart<UImage>(schedulePath_);
}
void UCountDown::OnWidgetDestroy() {
    Stop();
    UComponent::OnWidgetDestroy();
}
void UCountDown::ClearEvent() {
    UComponent::ClearEvent();
    onFinished.ClearListener();
    onGetBaseText = nullptr;
}

// --- Counting ---

bool UCountDown::Begin(double currentSecond, double totalSecond) {
    if (currentSecond < 0 || totalSecond <= 0) return false;
    currentSecond_ = std::min(currentSecond, totalSecond);
    totalSecond_ = totalSecond;
    emphasisSecond_ = static_cast<double>(day) * DAY_SECONDS + hour_ * HOUR_SECONDS + minute_ * MINUTE_SECONDS + second_;
    countedUntil_ = engine::Time::Real();
    limitSecond_ = positiveTiming_ ? std::ceil(currentSecond_) : std::floor(currentSecond_);
    ShowShare();
    ShowText();
    return true;
}

void UCountDown::Play(double currentSecond, double totalSecond) {
    if (Begin(currentSecond, totalSecond)) UpdateMgr::RegisterForLateUpdate(this, &UCountDown::Count);
}
void UCountDown::ResetValue(double currentSecond, double totalSecond) {
    if (Begin(currentSecond, totalSecond)) Stop();
}
void UCountDown::Stop() { UpdateMgr::UnRegisterForLateUpdate(this, &UCountDown::Count); }

void UCountDown::SetPositiveTiming(bool isPositive) {
    if (positiveTiming_ == isPositive) return;
    Stop();
    positiveTiming_ = isPositive;
}

void UCountDown::Count() {
    double now = engine::Time::Real(), passed = now - std::exchange(countedUntil_, now);
    currentSecond_ = positiveTiming_ ? std::min(currentSecond_ + passed, totalSecond_) : std::max(currentSecond_ - passed, 0.0);
    ShowShare();
    if (enabledMilli) ShowText();
    if (positiveTiming_ ? currentSecond_ >= totalSecond_ : currentSecond_ <= 0) {
        Stop();
        if (positiveTiming_ ? limitSecond_ < totalSecond_ : limitSecond_ > 0) ShowText();  // after a long frame the text is behind
        return onFinished.Invoke();
    }
    if (positiveTiming_ ? currentSecond_ <= limitSecond_ : currentSecond_ >= limitSecond_) return;
    // One second is counted in each frame, so that the next frames catch up after a long one. But no more than `MOST_BEHIND` seconds are caught up
    // with: after a machine has slept for hours, they don't all tick by.
    if (positiveTiming_) limitSecond_ = std::max(limitSecond_ + 1, std::floor(currentSecond_) - MOST_BEHIND);
    else limitSecond_ = std::min(limitSecond_ - 1, std::ceil(currentSecond_) + MOST_BEHIND);
    if (!enabledMilli) ShowText();
    InvokeCallback(emphasisSecond_ >= currentSecond_ ? EInvokeTime::Custom1 : EInvokeTime::Custom2, false);
}

// --- Looks ---

void UCountDown::ShowShare() {
    float share = engine::Clamp01(static_cast<float>(currentSecond_ / totalSecond_));
    if (progress) progress->SetNormalizedValue(share);
    if (schedule_ && schedule_->DrawType() == EDrawType::Filled) schedule_->SetFillAmount(fillRange_.AmountOf(share));
}

void UCountDown::ShowText() {
    UBaseText* title = Title();
    if (!title) return;
    int all = static_cast<int>(currentSecond_);
    int days = all / DAY_SECONDS, hours = all % DAY_SECONDS / HOUR_SECONDS, minutes = all % HOUR_SECONDS / MINUTE_SECONDS,
        seconds = all % MINUTE_SECONDS;
    int milliseconds = enabledMilli ? std::min(engine::RoundToInt(static_cast<float>((currentSecond_ - all) * 1000)), 999) : 0;
    if (onGetBaseText) {
        title->SetText(onGetBaseText(days, hours, minutes, seconds, milliseconds));
    } else {
        std::vector<engine::TextArgument> values;
        for (int value : {days, hours, minutes, seconds, milliseconds, all}) values.emplace_back(int64_t(value));
        values.emplace_back(totalSecond_);
        values.emplace_back(int64_t(seconds + 1));
        title->SetText(formatText.Fill(*this, values));
    }
    if (enabledColorControl) title->SetColor(emphasisSecond_ >= currentSecond_ ? accentColor : baseColor);
}

/// Starts a few seconds above the time that counts as short, so that the change of colour soon shows.
void UCountDown::PreviewInRuntime() {
    constexpr int MORE = 5;
    if (day > 0) Play(day * DAY_SECONDS + MORE);
    else if (hour_ > 0) Play(hour_ * HOUR_SECONDS + MORE);
    else if (minute_ > 0) Play(minute_ * MINUTE_SECONDS + MORE);
    else Play(second_ > 0 ? second_ + MORE : engine::LooksRandom().Range(5, 10));
}

}  // namespace Lumora
