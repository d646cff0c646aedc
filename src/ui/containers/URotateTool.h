// Lets the player rotate the content of a container with a finger or the mouse wheel. Code can rotate the content with `GoToAngle`.
//
// After a drag, the content rotates on by inertia, springs back inside the limits, or snaps to the nearest multiple of `interval`.
//
// Angles are in degrees. If `rotationMin` is greater than `rotationMax`, the allowed angles lie around 0: 300 and 60 allow 300 to 360 and 0 to 60.
//
// Objects in the content whose names begin with "RotatedRoot" stay upright, with their descendants.
//
// The container owns this tool, and calls `Enable`, `Disable` and `End` when it is enabled, disabled and destroyed. The tool uses unscaled time, so
// that the content also rotates while the game is paused.
#pragma once

#include <optional>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/canvas/RectTransform.h"
#include "ui/containers/IDragTool.h"
#include "ui/containers/UBaseScrollTool.h"
#include "ui/core/FAction.h"

namespace Lumora {

class URotateTool final : public IDragTool {
public:
    static constexpr float StopThreshold = 1;  ///< in degrees a second; content that rotates on by inertia stops below this speed

    void Init(UWidget* owner, engine::RectTransform* content);
    void Enable();
    void Disable();
    void End();
    void FinishLayout() { UpdatePrevData(); }

    FAction<float> onValueChanged;  ///< raised with the new angle in each frame in which the content rotates, but only while `RotateValid()` is true
    FAction<> onRotateEnd;  ///< raised once, when the content has come to rest and isn't dragged, but only while `RotateValid()` is true

    bool IsValid() const { return static_cast<bool>(content_); }
    /// True if the player can rotate the content: `rotateDisabled` is false, and the limits aren't the same angle.
    bool RotateValid() const { return !rotateDisabled && rotationMin != rotationMax; }
    bool rotateDisabled = false;  ///< true: the player can't rotate the content, and `GoToAngle` jumps instead of gliding

    // --- Settings ---
    float rotationMin = 0, rotationMax = 360;
    float interval = 0;  ///< in degrees; the content comes to rest only at multiples of this angle; 0: at any angle
    /// How far one step of the mouse wheel rotates the content, in degrees, rounded to a multiple of `interval`, but at least by one `interval`. If
    /// `interval` is 0 and `inertia` is on, one step gives the content this speed instead, in degrees a second.
    float rotateSensitivity = 10;
    EMovementType movementType = EMovementType::Elastic;
    /// Seconds in which the content covers about 60 % of the way when it glides to an angle or springs back.
    float elasticity = 0.1f;
    bool inertia = true;
    float decelerationRate = 0.135f;  ///< the fraction of the speed that is left after one second of rotating by inertia
    float MaxVelocity() const { return maxVelocity_; }  ///< the highest speed, in degrees a second, that a drag can give to the content
    void SetMaxVelocity(float speed) {
        if (speed >= 0) maxVelocity_ = speed;
    }
    bool reverse = false;  ///< true: the content rotates against the direction of finger and wheel

    float Angle() const { return content_->LocalAngle(); }
    float Velocity() const { return velocity_; }
    void Stop();
    /// Rotates the content the shorter way to an angle, or to the nearest limit if the angle lies outside of the limits. `isInstant`: jumps there
    /// instead of gliding. Each jump ends with an `onRotateEnd` of its own, also while code spins the content with a jump in every frame. If
    /// `movementType` is `Clamped`, gliding content stops at a limit that lies on the way.
    void GoToAngle(float angle, bool isInstant);

    void OnScroll(FPointerEventData& eventData);
    void OnInitializePotentialDrag(FPointerEventData& eventData) override;
    void OnBeginDrag(FPointerEventData& eventData) override;
    void OnDrag(FPointerEventData& eventData) override;
    void OnEndDrag(FPointerEventData& eventData) override;

    FIELDS(rotationMin, rotationMax, interval, rotateSensitivity, movementType, elasticity, inertia, decelerationRate, maxVelocity_, reverse)

private:
    static constexpr int LAZY_TICKS = 3;  ///< frames that are skipped between two updates while the content is at rest

    void UpdateRotation();
    void Move(float seconds);
    void SetContentRotation(float angle);
    void UpdatePrevData();
    /// Returns by how many degrees an angle has to change to lie between `rotationMin` and `rotationMax` again; 0 if it lies between them already.
    float WayIntoLimits(float angle) const;
    float WayToTarget();
    /// Returns by how many degrees the content has to rotate to the nearest multiple of `interval` within the limits. 0 if the content is there
    /// already, or if there is no such multiple.
    float WayToStep() const;
    /// Gives the direction of the pointer, seen from the middle of the container: in degrees, counter-clockwise from the right. False if the pointer
    /// can't be projected onto the container.
    [[nodiscard]] bool PointerAngle(const FPointerEventData& eventData, float& angle) const;
    /// True if the pointer of this event is allowed to rotate the content now.
    bool IsDrivenBy(const FPointerEventData& eventData) const;

    engine::Ref<engine::RectTransform> content_;
    engine::Ref<UWidget> widget_;
    std::vector<engine::Ref<engine::Transform>> upright_;  ///< objects in the content that stay upright while the content rotates
    engine::Callback<> updateRotation_;

    float maxVelocity_ = 20;
    float velocity_ = 0;
    float prevRotation_ = 0;
    std::optional<float> target_;  ///< the angle to which `GoToAngle` rotates the content; empty: none
    bool isRotating_ = false, isDragging_ = false;
    float pointerStart_ = 0, contentStart_ = 0;  ///< the angles that pointer and content had when the drag began
    int ticks_ = 0, tickInterval_ = 0;
};

}  // namespace Lumora
