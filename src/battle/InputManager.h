// From finger to aim: when a press becomes an aim, and where it points.
#pragma once

#include <optional>

#include "core/Singleton.h"
#include "engine/canvas/Gesture.h"

namespace Vantorel {

struct ShootingInfo {
    engine::Vector2 position, direction{0, 1};  ///< a unit vector
};

class InputManager : public Singleton<InputManager> {
public:
    /// Smoothing of the aim: 0 none, near 1 heavy. `foco` is the fine aim after a second of slow movement.
    float aimFilterFactor = 0.5f, focoFilterFactor = 0.85f;
    float maxShootDegreeAngle = 70;
    engine::Ref<engine::GestureRegion> cancelRegion;  ///< letting go there cancels the shot
    engine::Ref<engine::Object> cancelMark;           ///< shows it while the finger aims

    const ShootingInfo& ShootRay() const { return ray_; }
    void UpdateShootRay();
    /// The aim stays there, whatever the finger does.
    void LockRay(engine::Vector2 position) { lockedAt_ = position; }
    void UnlockRay() { lockedAt_.reset(); }
    /// 0 is straight up, positive angles are to the right.
    void FakeShootRay(float angle);

    /// No shot comes of it; the next one needs a new press.
    void DropAim();

    bool isAiming = false, isCancelTouched = false;
    bool isFoco = false;

    void OnCreated() override;
    void OnDestroyed() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnAppFocus(bool focus) override;

    FIELDS(aimFilterFactor, focoFilterFactor, maxShootDegreeAngle, cancelRegion, cancelMark)

private:
    /// Of the first finger, in the world; the last one when nobody touches.
    engine::Vector2 TouchPosition();
    void ForgetTouch();
    void EnterCancelRegion(const engine::Gesture& gesture);
    void ExitCancelRegion(const engine::Gesture& gesture);

    engine::Vector2 touch_;
    bool isTouching_ = false;
    double qualifiedAt_ = -1;                      ///< real time since when the press counts as an aim; below 0: not yet
    std::optional<engine::Vector2> pressedAt_;     ///< where it was first seen while the turn waits

    ShootingInfo ray_;
    std::optional<engine::Vector2> lockedAt_;
    bool isFirstUpdate_ = false;
    engine::Vector2 lastTouch_, smoothed_, focoCenter_;
    double lastFastTime_ = 0;
};

}  // namespace Vantorel
