// Turns touches into aims: decides when a press starts an aim, and where the aim points.
#pragma once

#include <optional>

#include "core/Singleton.h"
#include "engine/canvas/Gesture.h"

namespace Vantorel {

struct ShootingInfo {
    engine::Vector2 position, direction{0, 1};  ///< `position`: where the shot starts; `direction`: a unit vector
};

class InputManager : public Singleton<InputManager> {
public:
    /// Smoothing of the aim, from 0 (none) to nearly 1 (heavy). `aimFilterFactor`: normally; `focoFilterFactor`: for the fine aim, which begins after
    /// a second of slow movement.
    float aimFilterFactor = 0.5f, focoFilterFactor = 0.85f;
    float maxShootDegreeAngle = 70;
    engine::Ref<engine::GestureRegion> cancelRegion;  ///< a finger lifted inside this region cancels the shot
    engine::Ref<engine::Object> cancelMark;  ///< shows where `cancelRegion` is while the player aims

    const ShootingInfo& ShootRay() const { return ray_; }
    void UpdateShootRay();
    /// Keeps the aim on `position`, wherever the finger is, until `UnlockRay`.
    void LockRay(engine::Vector2 position) { lockedAt_ = position; }
    void UnlockRay() { lockedAt_.reset(); }
    /// Aims without a finger, for automatic players. `angle`: in degrees; 0 is straight up, positive angles are to the right.
    void FakeShootRay(float angle);

    /// Ends the aim without a shot; the next aim needs a new press.
    void DropAim();

    bool isAiming = false, isCancelTouched = false;
    bool isFoco = false;

    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnAppFocus(bool focus) override;

    FIELDS(aimFilterFactor, focoFilterFactor, maxShootDegreeAngle, cancelRegion, cancelMark)

private:
    /// Returns the first finger's position in the world; if nothing touches the screen, the last known position.
    engine::Vector2 TouchPosition();
    void ForgetTouch();
    void EnterCancelRegion(const engine::Gesture& gesture);
    void ExitCancelRegion(const engine::Gesture& gesture);

    engine::Vector2 touch_;
    bool isTouching_ = false;
    /// A press starts an aim only after a short delay. This is the real time at which the delay began; -1: no press is waiting.
    double qualifiedAt_ = -1;
    /// World position at which the press was first seen. Some presses start an aim only when the finger has moved away from there:
    /// see `OnFrame`.
    std::optional<engine::Vector2> pressedAt_;

    ShootingInfo ray_;
    std::optional<engine::Vector2> lockedAt_;
    bool isFirstUpdate_ = false;
    engine::Vector2 lastTouch_, smoothed_, focoCenter_;
    double lastFastTime_ = 0;
    struct {
        engine::Vector2 touch, direction;
        double time = 0;
    } rest_;  ///< where the finger and the aim were when the line had last caught up with the finger
};

}  // namespace Vantorel
