// Lets physics move an object, together with all colliders on it and below. Colliders that have no body above them are static.
//
// A deactivated body leaves the world; it comes back at its object's place, and at rest unless a velocity was set meanwhile.
#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

struct Solid;

/// MovedByCode: kinematic. It goes where code sends it, and nothing pushes it.
enum class BodyKind { Dynamic, MovedByCode, Static };
ENUM_NAMES(BodyKind, Dynamic, MovedByCode, Static)

class Body final : public Component {
public:
    // These may be written at any time, and take effect in the next step.
    BodyKind kind = BodyKind::Dynamic;
    float gravityFactor = 0;  ///< times 9.81 units per second squared, downwards
    float damping = 0;
    float mass = 1;
    bool isRotationLocked = true;
    bool isSmooth = false;  ///< drawn at a place between its last two steps, so that it doesn't jerk when frames and steps don't match

    /// Units per second; higher speeds are clamped to this. It ensures that no body passes through a collider that is one unit thick.
    static constexpr float FASTEST = 100;

    Vector2 Velocity() const;
    void SetVelocity(Vector2 velocity);
    /// Forces add up, and act in the next step.
    void AddForce(Vector2 force);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnSceneChanged() override;

    FIELDS(kind, gravityFactor, damping, mass, isRotationLocked, isSmooth)

private:
    friend class PhysicsWorld;
    /// Replaces the body's solid. Its colliders move along; if `solid` is null, they join the next body above them, or become static.
    void MoveTo(Solid* solid);

    Solid* solid_ = nullptr;  ///< null while the body is inactive
    Vector2 velocity_;        ///< only while the body is inactive: the velocity that it will have when it's enabled
};

}  // namespace engine
