#include "ui/controls/USlider.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "ui/core/AnimMgr.h"
#include "ui/drawables/UBaseText.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

REGISTER_COMPONENT(USlider)

namespace {
constexpr const char* TIP_ANIM_ID = "HandleTip";

/// Returns the decimal number that a `float` stands for: 0.05, while the `float` itself is slightly larger.
double AsWritten(float number) { return engine::ParseReal(engine::ToText(number)).value_or(number); }
}  // namespace

void USlider::ListFields(engine::FieldList& list) {
    UBarContent::ListFields(list);
    list.Add("fillPath_, handlePath_, sliderAnim, sliderClipName, overrideProgress, overrideHandle, valueText, formatText, handleTip", fillPath_,
             handlePath_, sliderAnim, sliderClipName, overrideProgress, overrideHandle, valueText, formatText.text, handleTip);
    list.Add("useNodes, nodeMode, normalizeNode, nodeList", useNodes, nodeMode, normalizeNode, nodeList);
    list.Add("slideMode_, startAngle_, endAngle_, circleSize_, circleOffset_, enabledCustomStart_, customStartValue_", slideMode_, startAngle_,
             endAngle_, circleSize_, circleOffset_, enabledCustomStart_, customStartValue_);
    fillRange_.ListFields(list);
    list.Add("minValue_, maxValue_, stepSize_, value_", minValue_, maxValue_, stepSize_, value_);
}

// --- Life ---

void USlider::CacheInRuntime() {
    UBarContent::CacheInRuntime();
    fill_ = FindPart<UImage>(fillPath_);
    handle_ = FindPart<UWidget>(handlePath_);
    value_ = ClampedTo(value_, minValue_, maxValue_);  // a template may set only the range
}
void USlider::OnEnableInRuntime() {
    UBarContent::OnEnableInRuntime();
    if (!HasStarted()) return;
    LightNodes(true);
    HideTip(true);
}
void USlider::StartInRuntime() {
    UBarContent::StartInRuntime();
    LightNodes(true);
    HideTip(true);
}
void USlider::ClearEvent() {
    UBarContent::ClearEvent();
    onValueChanged.ClearListener();
    onGetValueText = nullptr;
}
void USlider::OnNonInteractable() {
    HideTip(true);
    UBarContent::OnNonInteractable();
}
void USlider::InstantClearState() {
    HideTip(true);
    UBarContent::InstantClearState();
}

// --- Value ---

float USlider::AllowedValue(float value) const {
    if (stepSize_ > 0) {
        const double steps = std::nearbyint((value - minValue_) / stepSize_);  // from halfway, to the even step
        value = static_cast<float>(AsWritten(minValue_) + AsWritten(stepSize_) * steps);  // otherwise players would read 0.45000002
    }
    value = ClampedTo(value, minValue_, maxValue_);
    if (!useNodes) return value;
    float range = maxValue_ - minValue_;
    for (const FSliderNode& node : nodeList) {
        float at = normalizeNode ? minValue_ + engine::Clamp01(node.activeValue) * range : node.activeValue;
        Vector2 reach = normalizeNode ? node.snapRange * range : node.snapRange;
        if (at >= value ? at - value <= reach.x : value - at <= reach.y) return at;
    }
    return value;
}

void USlider::Set(float value, bool sendCallback) {
    value = AllowedValue(value);
    if (value_ == value) return;
    value_ = value;
    Redraw();
    LightNodes(false);
    if (sendCallback) onValueChanged.Invoke(value_);
}

void USlider::SetValueWithParams(float value, float minValue, float maxValue, float stepSize, bool sendCallback) {
    minValue_ = minValue;
    maxValue_ = maxValue;
    stepSize_ = stepSize;
    value_ = AllowedValue(value);
    Redraw();
    LightNodes(false);
    if (sendCallback) onValueChanged.Invoke(value_);
}

void USlider::ChangeRange(float& field, float value) {
    if (field == value) return;
    field = value;
    Set(value_, true);
    Redraw();
    LightNodes(false);
}

// --- Looks ---

void USlider::UpdateVisuals() {
    PlaceFill();
    PlaceHandle();
    if (sliderAnim && !sliderClipName.empty()) sliderAnim->Pose(sliderClipName, NormalizedValue());
    ShowValue();
}

void USlider::PlaceFill() {
    if (!fill_ || (overrideProgress && sliderAnim)) return;
    float value = NormalizedValue();
    if (!enabledCustomStart_ || fill_->DrawType() == EDrawType::Filled) return shape_.PlaceFill(*fill_, fillRange_, value, Length());
    float half = shape_.BorderShare(Length(), 2) / 2, low = customStartValue_ - half, high = customStartValue_ + half;
    BarShape::Span span = value >= customStartValue_ ? BarShape::Span{low, std::max(high, value)} : BarShape::Span{std::min(low, value), high};
    shape_.Place(*fill_, shape_.Flipped(span));
}

void USlider::PlaceHandle() {
    if (!handle_ || (overrideHandle && sliderAnim)) return;
    if (slideMode_ == ESlideMode::Bar) return shape_.PlaceHandle(*handle_, NormalizedValue(), Length());
    engine::RectTransform* rect = handle_->GetRectTransform();
    if (!rect) return;
    rect->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    Vector2 size = RectSize();
    float radius = circleSize_ * std::min(size.x, size.y) * 0.5f - circleOffset_;
    float angle = engine::Lerp(static_cast<float>(startAngle_), static_cast<float>(endAngle_), NormalizedValue()) * engine::DEGREES_TO_RADIANS;
    handle_->SetAnchoredPosition({radius * std::cos(angle), radius * std::sin(angle)});
}

void USlider::ShowValue() {
    UBaseText* tip = handleTip ? handleTip->Title() : nullptr;
    if (!valueText && !tip) return;
    std::string text = onGetValueText ? onGetValueText(value_) : formatText.Fill(*this, {value_, minValue_, maxValue_});
    if (valueText) valueText->SetText(text);
    if (tip) tip->SetText(text);
}

void USlider::LightNodes(bool isInstant) {
    if (!useNodes || !HasStarted()) return;
    float value = normalizeNode ? NormalizedValue() : value_;
    // A value at the mark, or at an end of its range, counts as there, even if rounding has moved it slightly beyond.
    const auto isUpTo = [](float low, float high) { return low <= high || engine::Approximately(low, high); };
    for (const FSliderNode& node : nodeList) {
        if (!node.node) continue;
        const float at = node.activeValue;
        bool isLit = isUpTo(at, value) ? nodeMode == ENodeMode::Default || isUpTo(value, at + node.snapRange.y)
                                       : nodeMode == ENodeMode::OnlyOne && isUpTo(at + node.snapRange.x, value);
        node.node->TryChangePage(Defines::C_ACTIVE, isLit ? Defines::C_ACTIVE_ENABLED : Defines::C_ACTIVE_DISABLED,
                                 isInstant || disableAllTweenEffect);
    }
}

// --- Pointer ---

void USlider::OnPress(FPointerEventData& eventData) {
    UBarContent::OnPress(eventData);
    if (!ReactsTo(eventData)) return;
    grabOffset_ = 0;
    Vector2 place;
    if (slideMode_ == ESlideMode::Bar && IsPointerOn(Handle(), eventData) && PointerPlace(eventData, place) && Length() > 0) {
        // If the handle is held beside its middle, it keeps that distance from the pointer.
        float value = NormalizedValue();
        grabOffset_ = (Flip() ? 1 - value : value) - shape_.Along(place) / Length();
    } else {
        OnFollow(eventData);
    }
    ShowTip();
}

void USlider::OnRelease(FPointerEventData& eventData) {
    if (ReactsTo(eventData)) HideTip(false);
    UBarContent::OnRelease(eventData);
}

void USlider::OnFollow(FPointerEventData& eventData) {
    Vector2 place;
    if (!ReactsTo(eventData) || !PointerPlace(eventData, place)) return;
    if (slideMode_ == ESlideMode::Circle) return SetNormalizedValue(AngleToShare(place - RectSize() * 0.5f));
    if (Length() <= 0) return;
    float share = engine::Clamp01(shape_.Along(place) / Length() + grabOffset_);
    SetNormalizedValue(Flip() ? 1 - share : share);
}

/// Returns how far along the arc a direction lies, from 0 to 1. For a direction beside the arc that is the nearer end.
float USlider::AngleToShare(Vector2 fromCenter) const {
    constexpr float FULL = 360;
    float start = static_cast<float>(startAngle_), arc = static_cast<float>(endAngle_) - start;
    if (arc == 0) return 0;
    float angle = std::atan2(fromCenter.y, fromCenter.x) * engine::RADIANS_TO_DEGREES;
    float travelled = std::fmod((angle - start) * (arc > 0 ? 1.0f : -1.0f), FULL);
    if (travelled < 0) travelled += FULL;
    float length = std::min(std::abs(arc), FULL);
    if (travelled <= length) return travelled / length;
    return travelled - length < (FULL - length) / 2 ? 1.0f : 0.0f;
}

// --- Tip ---

void USlider::ShowTip() {
    if (!handleTip) return;
    handleTip->SetActive(true);
    // Drawn above the slider and its neighbours.
    handleTip->GetObject().SetLayer(Defines::LAYER_UI);
    auto& canvas = handleTip->GetObject().GetOrAdd<engine::Canvas>();
    if (const engine::Canvas* around = ParentCanvas()) canvas.SortApart(around->Drawer().sortingLayer, around->Drawer().order + 1);
    AnimMgr::Kill(handleTip->GetObject(), TIP_ANIM_ID);
    AnimMgr::DoAlpha(*handleTip, TIP_ANIM_ID, 1, {UIConfig::Instance().commonFadeDuration}, nullptr, disableAllTweenEffect);
}

void USlider::HideTip(bool isInstant) {
    if (!handleTip) return;
    AnimMgr::Kill(handleTip->GetObject(), TIP_ANIM_ID);
    AnimMgr::DoAlpha(
        *handleTip, TIP_ANIM_ID, 0, {UIConfig::Instance().commonFadeDuration},
        [tip = handleTip] {
            if (tip) tip->SetActive(false);
        },
        isInstant || disableAllTweenEffect);
}

}  // namespace Lumora
