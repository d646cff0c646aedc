// Turns the content of a container round its middle: with finger and wheel, by coasting and springing back between its limits, and by gliding to
// steps or to angles that code asks for.
//
// Objects in the content whose names begin with "RotatedRoot" stay upright, with their descendants. Angles are degrees, the content's own from 0 to
// 360. The limits may enclose 0: from 300 to 60. The container owns this tool, and calls `Enable`, `Disable` and `End` when it is enabled, disabled
// and destroyed. The tool uses real time, so that the content turns while the game is paused.
#pragma once

#include <optional>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/canvas/RectTransform.h"
#include "ui/framework/containers/IDragTool.h"
#include "ui/framework/containers/UBaseScrollTool.h"
#include "ui/framework/core/FAction.h"

namespace Lumora {

class URotateTool final : public IDragTool {
public:
    static constexpr float StopThreshold = 1;  ///< in degrees a second; content that turns more slowly stops

    void Init(UWidget* owner, engine::RectTransform* content);
    void Enable();
    void Disable();
    void End();
    void FinishLayout() { UpdatePrevData(); }

    FAction<float> onValueChanged;  ///< raised with the new angle in each frame in which the content turns
    FAction<> onRotateEnd;  ///< raised once, when the content has come to rest and no finger holds it

    bool IsValid() const { return static_cast<bool>(content_); }
    /// True if the player can turn the content: `rotateDisabled` is false, and the limits aren't the same angle.
    bool RotateValid() const { return !rotateDisabled && rotationMin != rotationMax; }
    bool rotateDisabled = false;  ///< true: the player can't turn the content, and `GoToAngle` turns it immediately instead of gliding

    // --- Settings ---
    float rotationMin = 0, rotationMax = 360;
    float interval = 0;  ///< in degrees; content comes to rest only at multiples of it, within the limits; 0: at any angle
    /// By how many degrees one step of the wheel turns the content, rounded to a multiple of `interval`. If `interval` is 0 and `inertia` is on: the
    /// speed, in degrees a second, at which the content starts to coast.
    float rotateSensitivity = 10;
    EMovementType movementType = EMovementType::Elastic;
    float elasticity = 0.1f;  ///< about how many seconds the content takes to glide to an angle, or to spring back inside its limits
    bool inertia = true;
    float decelerationRate = 0.135f;  ///< the fraction of its speed that coasting content keeps after one second
    float MaxVelocity() const { return maxVelocity_; }  ///< the highest speed, in degrees a second, that a drag can give to the content
    void SetMaxVelocity(float speed) {
        if (speed >= 0) maxVelocity_ = speed;
    }
    bool reverse = false;  ///< true: the content turns against the direction of finger and wheel

    float Angle() const { return content_->LocalAngle(); }
    float Velocity() const { return velocity_; }
    void Stop();
    /// Turns the content to an angle by the shorter way, or as near to it as its limits allow. If the content glides, `movementType` is `Clamped` and
    /// the shorter way leads across a limit, the content stops at that limit.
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
    /// Returns the shortest turn, in degrees, that brings an angle back between `rotationMin` and `rotationMax`; 0 if it is between them.
    float WayIntoLimits(float angle) const;
    float WayToTarget();
    /// Returns the turn, in degrees, to the nearest multiple of `interval` within the limits; 0 if there is none.
    float WayToStep() const;
    /// Gives the angle at which the pointer lies, seen from the middle of the container. False if the pointer can't be projected onto the container.
    [[nodiscard]] bool PointerAngle(const FPointerEventData& eventData, float& angle) const;
    /// True if the pointer of this event is allowed to turn the content now.
    bool IsDrivenBy(const FPointerEventData& eventData) const;

    engine::Ref<engine::RectTransform> content_;
    engine::Ref<UWidget> widget_;
    std::vector<engine::Ref<engine::Transform>> upright_;  ///< objects in the content that stay upright while it turns
    engine::Callback<> updateRotation_;

    float maxVelocity_ = 20;
    float velocity_ = 0;
    float prevRotation_ = 0;
    std::optional<float> target_;  ///< the angle to which the content is gliding; empty if it isn't gliding
    bool isRotating_ = false, isDragging_ = false;
    float pointerStart_ = 0, contentStart_ = 0;  ///< the angles that pointer and content had when the drag began
    int ticks_ = 0, tickInterval_ = 0;
};

}  // namespace Lumora
