#include "ui/containers/URotateTool.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/scene/Object.h"
#include "engine/scene/Time.h"
#include "ui/core/Defines.h"
#include "ui/core/UpdateMgr.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

namespace {

constexpr float LEAST_TURN = 0.01f, ROUND = 360;

/// Returns the same angle in the range from 0 to below 360.
float Normalized(float angle) {
    const float rest = std::fmod(angle, ROUND);
    const float positive = rest < 0 ? rest + ROUND : rest;
    return positive < ROUND ? positive : 0;
}
/// Returns the shortest turn from one angle to another, from -180 to 180. Tiny turns count as 0.
float ShortWay(float from, float to) {
    const float way = std::remainder(to - from, ROUND);
    return std::abs(way) < LEAST_TURN ? 0 : way;
}

}  // namespace

// --- Lifetime ---

void URotateTool::Init(UWidget* owner, engine::RectTransform* content) {
    widget_ = owner;
    content_ = content;
    updateRotation_ = engine::Callback<>(owner, [this] { UpdateRotation(); });
    upright_.clear();
    const std::function<void(engine::Object&)> collect = [&](engine::Object& object) {
        if (object.Name().starts_with(Defines::NAME_ROTATEDROOT)) upright_.emplace_back(&object.GetTransform());
        for (engine::Object* child : object.Children()) collect(*child);
    };
    if (content) collect(content->GetObject());
}

void URotateTool::Enable() {
    UpdateMgr::RegisterForLateUpdate(updateRotation_);
    tickInterval_ = LAZY_TICKS;
}

void URotateTool::Disable() {
    UpdateMgr::UnRegisterForLateUpdate(updateRotation_);
    Stop();
    isDragging_ = false;
}

void URotateTool::End() {
    UpdateMgr::UnRegisterForLateUpdate(updateRotation_);
    content_ = nullptr;
    widget_ = nullptr;
    upright_.clear();
    onValueChanged.ClearListener();
    onRotateEnd.ClearListener();
}

void URotateTool::Stop() {
    velocity_ = 0;
    target_.reset();
}

// --- The update of a frame ---

void URotateTool::UpdateRotation() {
    if (!IsValid() || !RotateValid()) return;
    if (ticks_ < tickInterval_) {
        ++ticks_;
        return;
    }
    ticks_ = 0;
    const float seconds = engine::Time::UnscaledDelta();
    if (seconds > 0) {  // in a frame that takes no time nothing moves, but that doesn't mean rest
        if (!isDragging_) Move(seconds);
        else if (inertia) Gliding::Follow(velocity_, ShortWay(prevRotation_, Angle()), seconds, maxVelocity_);
    }

    if (ShortWay(prevRotation_, Angle()) != 0) {
        isRotating_ = true;
        tickInterval_ = 0;
        UpdatePrevData();
        onValueChanged.Invoke(prevRotation_);
    } else if (isRotating_ && !isDragging_ && velocity_ == 0 && seconds > 0) {
        isRotating_ = false;
        tickInterval_ = LAZY_TICKS;
        onRotateEnd.Invoke();
    }
}

void URotateTool::Move(float seconds) {
    const Gliding gliding{StopThreshold, elasticity, decelerationRate};
    const float start = Angle();
    const float wayBack = movementType == EMovementType::Elastic ? WayIntoLimits(start) : 0;
    const bool isClamped = movementType == EMovementType::Clamped;
    // At a limit, the speed that leads out of it is lost. Otherwise the content could not turn back to a step or to a new goal.
    if (isClamped && velocity_ != 0 && WayIntoLimits(start + std::copysign(2 * LEAST_TURN, velocity_)) != 0) velocity_ = 0;
    float angle = start;
    if (const float way = WayToTarget(); way != 0) gliding.Spring(angle, start + way, velocity_, seconds);
    else if (wayBack != 0) gliding.Spring(angle, start + wayBack, velocity_, seconds);
    else if (const float step = WayToStep(); step != 0) gliding.Spring(angle, start + step, velocity_, seconds);
    else if (inertia) gliding.Coast(angle, velocity_, seconds);
    else velocity_ = 0;
    if (const float correction = isClamped ? WayIntoLimits(angle) : 0; correction != 0) {
        angle += correction;
        if (ShortWay(start, angle) == 0) Stop();  // the content rests against the limit
    }
    SetContentRotation(angle);
}

void URotateTool::SetContentRotation(float angle) {
    angle = Normalized(angle);
    if (angle == Angle()) return;
    engine::Vector3 euler = content_->LocalRotation().ToEuler();
    euler.z = angle;
    content_->SetLocalRotation(engine::Quaternion::FromEuler(euler));
    for (const auto& node : upright_)
        if (node) node->SetRotation({});
}

void URotateTool::UpdatePrevData() {
    if (IsValid()) prevRotation_ = Angle();
}

// --- Limits, goals and steps ---

float URotateTool::WayIntoLimits(float angle) const {
    angle = Normalized(angle);
    const bool isInside = rotationMin < rotationMax ? angle >= rotationMin && angle <= rotationMax : angle >= rotationMin || angle <= rotationMax;
    if (isInside) return 0;
    const float toMin = ShortWay(angle, rotationMin), toMax = ShortWay(angle, rotationMax);
    return std::abs(toMin) < std::abs(toMax) ? toMin : toMax;
}

float URotateTool::WayToTarget() {
    if (!target_) return 0;
    const float way = ShortWay(Angle(), *target_);
    if (way == 0) target_.reset();
    return way;
}

float URotateTool::WayToStep() const {
    if (interval <= 0) return 0;
    const float angle = Angle(), nearest = interval * std::nearbyint(angle / interval);
    if (WayIntoLimits(nearest) == 0) return ShortWay(angle, nearest);
    // The nearest multiple lies outside the limits. Then the first or the last multiple within them is the nearest.
    const float first = interval * std::ceil(rotationMin / interval), last = interval * std::floor(rotationMax / interval);
    const bool hasFirst = WayIntoLimits(first) == 0, hasLast = WayIntoLimits(last) == 0;
    const float toFirst = ShortWay(angle, first), toLast = ShortWay(angle, last);
    if (hasFirst && (!hasLast || std::abs(toFirst) < std::abs(toLast))) return toFirst;
    return hasLast ? toLast : 0;
}

void URotateTool::GoToAngle(float angle, bool isInstant) {
    if (!IsValid() || !std::isfinite(angle)) return;
    const float goal = Normalized(angle + WayIntoLimits(angle));
    target_.reset();
    if (ShortWay(Angle(), goal) == 0) return;
    tickInterval_ = 0;
    if (RotateValid() && !isInstant) {
        target_ = goal;
        return;
    }
    velocity_ = 0;
    SetContentRotation(goal);
    if (RotateValid()) UpdateRotation();
    else UpdatePrevData();
}

// --- Wheel and finger ---

void URotateTool::OnScroll(FPointerEventData& eventData) {
    if (!IsValid() || !RotateValid()) return;
    const float from = target_.value_or(Angle() + WayToStep());
    Stop();
    tickInterval_ = 0;
    const float step = eventData.ScrollDelta().y * rotateSensitivity * (reverse ? -1.0f : 1.0f), goal = Angle() + step;
    if (interval > 0 && step != 0) {
        // Turns at least to the next multiple: after a smaller turn the content would spring back.
        const float next = from + std::copysign(interval * std::max(std::nearbyint(std::abs(step) / interval), 1.0f), step);
        if (WayIntoLimits(next) == 0) GoToAngle(next, false);
        return;
    }
    const float wayBack = movementType == EMovementType::Clamped ? WayIntoLimits(goal) : 0;
    if (inertia && wayBack == 0) velocity_ = step;
    else SetContentRotation(goal + wayBack);
}

bool URotateTool::IsDrivenBy(const FPointerEventData& eventData) const {
    return eventData.Button() == EInputButton::Left && IsValid() && RotateValid();
}

bool URotateTool::PointerAngle(const FPointerEventData& eventData, float& angle) const {
    const engine::RectTransform* area = widget_ ? widget_->GetRectTransform() : nullptr;
    engine::Vector2 place;
    if (!area || !area->ScreenToLocal(eventData.Position(), eventData.PressEventCamera(), place)) return false;
    place -= area->GetRect().Center();
    angle = std::atan2(place.y, place.x) * engine::RADIANS_TO_DEGREES;
    return true;
}

void URotateTool::OnInitializePotentialDrag(FPointerEventData& eventData) {
    if (eventData.Button() == EInputButton::Left) velocity_ = 0;
}

void URotateTool::OnBeginDrag(FPointerEventData& eventData) {
    if (!IsDrivenBy(eventData) || !PointerAngle(eventData, pointerStart_)) return;
    contentStart_ = Angle();
    isDragging_ = true;
}

void URotateTool::OnDrag(FPointerEventData& eventData) {
    float pointer = 0;
    if (!isDragging_ || !IsDrivenBy(eventData) || !PointerAngle(eventData, pointer)) return;
    target_.reset();
    const float swept = std::remainder(pointer - pointerStart_, ROUND);
    const float goal = contentStart_ + (reverse ? -swept : swept), wayBack = WayIntoLimits(goal);
    const float resistance = movementType == EMovementType::Elastic && wayBack != 0 ? Gliding::Resistance(wayBack, ROUND) : 0;
    SetContentRotation(goal + wayBack - resistance);
}

void URotateTool::OnEndDrag(FPointerEventData& eventData) {
    if (eventData.Button() == EInputButton::Left) isDragging_ = false;
}

}  // namespace Lumora
