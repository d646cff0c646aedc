#include "battle/InputManager.h"

#include <cmath>

#include "battle/Character.h"
#include "battle/StateMachine.h"
#include "core/EventConst.h"
#include "core/GeometryUtil.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(InputManager)

using engine::Gesture, engine::GestureKind, engine::Vector2;

void InputManager::OnCreated() {
    Singleton::OnCreated();
    EventCenter::AddEventListener(UPDATE_SHOOT_RAY, this, &InputManager::UpdateShootRay);
    if (!cancelRegion) return;
    cancelRegion->onEnter.Add(this, &InputManager::EnterCancelRegion);
    cancelRegion->onExit.Add(this, &InputManager::ExitCancelRegion);
}

void InputManager::EnterCancelRegion(const Gesture&) { isCancelTouched = true; }
void InputManager::ExitCancelRegion(const Gesture& gesture) {
    isCancelTouched = false;
    if (gesture.kind == GestureKind::Up) DropAim();
}

Vector2 InputManager::TouchPosition() {
    const Gesture* gesture = Gesture::Current();
    bool isKnown = gesture && gesture->position != Vector2();  // a finger that the system has lost may be reported at 0, 0
    if (isKnown && engine::Camera::Main()) touch_ = engine::Camera::Main()->ScreenToWorld(gesture->position).XY();
    return touch_;
}

void InputManager::OnFrame() {
    constexpr float DRAG = 0.05f, STRAY_DRAG = 0.3f, ROLL = 0.3f, HOLD_SECONDS = 0.07f, ROLL_SECONDS = 0.15f;
    auto* turn = StateMachine::Instance();
    const Gesture* gesture = Gesture::Current();
    if (!turn || turn->CurrentState() == StateName::End || !gesture) return;
    bool isIdle = turn->CurrentState() == StateName::Idle;
    double now = engine::Time::Real();

    if (gesture->kind == GestureKind::Up) {
        // A thumb rolls a little while it is lifted. The shot goes where it pointed before.
        const bool isRoll = now - rest_.time < ROLL_SECONDS && engine::Distance(lastTouch_, rest_.touch) < ROLL;
        if (isAiming && isRoll) ray_.direction = rest_.direction;
        ForgetTouch();
    }
    if (gesture->kind == GestureKind::Start) {
        isTouching_ = true;
        if (isIdle) qualifiedAt_ = now;
    }
    if (isAiming || !isIdle) return;
    if (isTouching_) {
        // Some presses count as an aim only once the finger moves: one that began before the turn was ready, one that closes a panel, an
        // accidental second press after a panel has opened or closed, and one on the character or just above the power-ups.
        if (!pressedAt_) pressedAt_ = TouchPosition();
        const bool isBelowTheField = pressedAt_->y < Character::Instance()->GetTransform().Position().y;
        const bool isStray = gesture->isStray || isBelowTheField;
        const bool isDrag = engine::Distance(TouchPosition(), *pressedAt_) > (isStray ? STRAY_DRAG : DRAG);
        if (isStray && !isDrag) qualifiedAt_ = -1;
        else if (isDrag && qualifiedAt_ < 0) qualifiedAt_ = now;
    }
    if (qualifiedAt_ < 0 || now - qualifiedAt_ <= HOLD_SECONDS) return;
    qualifiedAt_ = -1;
    isFirstUpdate_ = true;
    isFoco = false;
    UpdateShootRay();
    isAiming = true;
}

void InputManager::OnLateFrame() {
    const auto* turn = StateMachine::Instance();
    // A press that came too early, as during the animation of an evolution, starts an aim later: no mark until then.
    if (cancelMark) cancelMark->SetActive(isAiming && turn && turn->CurrentState() != StateName::Idle);
}

void InputManager::OnAppFocus(bool focus) {
    if (!focus) DropAim();  // the system has lifted the finger, not the player
}

void InputManager::ForgetTouch() {
    isTouching_ = isAiming = isFirstUpdate_ = false;
    qualifiedAt_ = -1;
    pressedAt_.reset();
}

void InputManager::DropAim() {
    ForgetTouch();
    if (auto* turn = StateMachine::Instance(); turn && turn->CurrentState() == StateName::Aiming) turn->ChangeState(StateName::Cancel);
}

void InputManager::UpdateShootRay() {
    constexpr float FAST = 5, FOCO_SECONDS = 1, FOCO_SHARE = 0.2f, REST = 0.02f;
    Vector2 touch = TouchPosition();
    double now = engine::Time::Real();
    float passed = engine::Time::Delta();
    if (std::exchange(isFirstUpdate_, false)) {
        smoothed_ = lastTouch_ = touch;
        lastFastTime_ = now;
    }
    if (passed > 0 && engine::Distance(touch, lastTouch_) / passed > FAST) {
        isFoco = false;
        lastFastTime_ = now;
    } else if (!isFoco && now - lastFastTime_ > FOCO_SECONDS) {
        focoCenter_ = touch;
        isFoco = true;
    }
    Vector2 lastTouch = std::exchange(lastTouch_, touch);

    ray_.position = Character::Instance()->GetTransform().Position().XY();
    if (lockedAt_) {
        ray_.direction = (*lockedAt_ - ray_.position).Normalized();
        return;
    }
    // Assumes that the finger moved evenly since the last frame, which makes the aim the same at every frame rate.
    float kept = std::pow(isFoco ? focoFilterFactor : aimFilterFactor, passed * 60);
    if (kept < 1) {  // else no time has passed
        Vector2 lag = kept > 0 ? (touch - lastTouch) / -std::log(kept) : Vector2();
        smoothed_ = touch - lag + (smoothed_ - lastTouch + lag) * kept;
    }
    Vector2 target = isFoco ? focoCenter_ + (smoothed_ - focoCenter_) * FOCO_SHARE : smoothed_;
    Vector2 facing = Character::Instance()->playerOrientation(), direction = (target - ray_.position).Normalized();
    if (engine::IsNoDirection(direction)) direction = facing;
    float angle = GeometryUtil::AngleBetweenVectors(facing, direction);
    if (std::abs(angle) > maxShootDegreeAngle) direction = GeometryUtil::RotateDirection(facing, std::copysign(maxShootDegreeAngle, angle));
    ray_.direction = direction;
    if (engine::Distance(touch, smoothed_) < REST) rest_ = {touch, direction, now};
}

void InputManager::FakeShootRay(float angle) {
    ray_ = {Character::Instance()->GetTransform().Position().XY(), GeometryUtil::RotateDirection({0, 1}, angle)};
}

}  // namespace Vantorel
