// Lets the physics move an object, together with all colliders on it and its descendants. A collider is static if neither its object nor an ancestor
// has a body.
//
// While a body is inactive, it isn't in the physics world. When it becomes active again, it starts at its object's position, at rest unless a
// velocity was set in the meantime.
#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

struct Solid;

/// How a body moves. MovedByCode (kinematic): only as code says, since nothing can push it.
enum class BodyKind { Dynamic, MovedByCode, Static };
ENUM_NAMES(BodyKind, Dynamic, MovedByCode, Static)

class Body final : public Component {
public:
    /// This field and the following ones up to `isSmooth` may be written at any time. The next physics step uses the new values.
    BodyKind kind = BodyKind::Dynamic;
    float gravityFactor = 0;  ///< how strongly gravity pulls the body down, as a multiple of 9.81 units per second squared
    float damping = 0;
    float mass = 1;
    bool isRotationLocked = true;
    bool isSmooth = false;  ///< true: the object is drawn at a position between its last two physics steps, which looks smooth at any frame rate

    /// The maximum speed of a body in units per second; `SetVelocity` clamps higher ones. At this speed a body moves 2 units in a physics step, which
    /// is the maximum that the physics library allows.
    static constexpr float FASTEST = 100;

    Vector2 Velocity() const;
    void SetVelocity(Vector2 velocity);
    /// Adds a force that pushes the body during the next physics step. Several forces add up. Does nothing while the body is inactive.
    void AddForce(Vector2 force);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnSceneChanged() override;

    FIELDS(kind, gravityFactor, damping, mass, isRotationLocked, isSmooth)

private:
    friend class PhysicsWorld;
    /// Replaces this body's `Solid`, which represents it in the physics library; null: the body leaves the physics world. The colliders then belong
    /// to the new solid, or if that is null, to the nearest active body on an ancestor, or become static.
    void MoveTo(Solid* solid);

    Solid* solid_ = nullptr;  ///< represents this body in the physics library; null while the body is inactive
    Vector2 velocity_;  ///< for an inactive body: the velocity that it will have when it's enabled
};

}  // namespace engine
