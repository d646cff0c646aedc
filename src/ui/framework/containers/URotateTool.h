// Turns the content of a container round its middle after finger and wheel: it coasts, springs back between its limits, snaps to steps and
// glides to angles.
//
// What lies below a node whose name begins with "RotatedRoot" stays upright. Angles are degrees, the content's own from 0 to 360. Limits may
// reach over 0: from 300 to 60. Owned by its container, whose life it follows. Times are real: it turns while the game pauses.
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
    static constexpr float StopThreshold = 1;  ///< degrees a second; what is slower stops

    void Init(UWidget* owner, engine::RectTransform* content);
    void Enable();
    void Disable();
    void End();
    void FinishLayout() { UpdatePrevData(); }

    FAction<float> onValueChanged;  ///< the angle, in each frame in which it turns
    FAction<> onRotateEnd;          ///< once, when it rests and no finger holds it

    bool IsValid() const { return static_cast<bool>(content_); }
    /// It has a range to turn in.
    bool RotateValid() const { return !rotateDisabled && rotationMin != rotationMax; }
    bool rotateDisabled = false;  ///< for the player; what code asks for happens at once

    // --- Settings ---
    float rotationMin = 0, rotationMax = 360;
    float interval = 0;             ///< comes to rest on its multiples within the limits; 0: anywhere
    float rotateSensitivity = 10;   ///< degrees for a step of the wheel
    EMovementType movementType = EMovementType::Elastic;
    float elasticity = 0.1f;        ///< seconds of every spring
    bool inertia = true;
    float decelerationRate = 0.135f;  ///< the share of its speed that is left after a second
    float MaxVelocity() const { return maxVelocity_; }
    void SetMaxVelocity(float speed) {
        if (speed >= 0) maxVelocity_ = speed;
    }
    bool reverse = false;           ///< against finger and wheel

    float Angle() const { return content_->LocalAngle(); }
    float Velocity() const { return velocity_; }
    void Stop();
    /// The short way; as near as the limits allow.
    void GoToAngle(float angle, bool isInstant);

    void OnScroll(FPointerEventData& eventData);
    void OnInitializePotentialDrag(FPointerEventData& eventData) override;
    void OnBeginDrag(FPointerEventData& eventData) override;
    void OnDrag(FPointerEventData& eventData) override;
    void OnEndDrag(FPointerEventData& eventData) override;

    FIELDS(rotationMin, rotationMax, interval, rotateSensitivity, movementType, elasticity, inertia, decelerationRate, maxVelocity_, reverse)

private:
    static constexpr int LAZY_TICKS = 3;  ///< frames left out at rest

    void UpdateRotation();
    void Move(float seconds);
    void SetContentRotation(float angle);
    void UpdatePrevData();
    /// What brings an angle back between the limits, the short way.
    float WayIntoLimits(float angle) const;
    float WayToTarget();
    /// To the nearest step within the limits; 0 when there is none.
    float WayToStep() const;
    /// Of the pointer round the middle of the container.
    [[nodiscard]] bool PointerAngle(const FPointerEventData& eventData, float& angle) const;
    bool IsDrivenBy(const FPointerEventData& eventData) const;

    engine::Ref<engine::RectTransform> content_;
    engine::Ref<UWidget> widget_;
    std::vector<engine::Ref<engine::Transform>> upright_;
    engine::Callback<> updateRotation_;

    float maxVelocity_ = 20;
    float velocity_ = 0;
    float prevRotation_ = 0;
    std::optional<float> target_;
    bool isRotating_ = false, isDragging_ = false;
    float pointerStart_ = 0, contentStart_ = 0;  ///< angles, when the drag began
    int ticks_ = 0, tickInterval_ = 0;
};

}  // namespace Lumora
