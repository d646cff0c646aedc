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

/// How the physics moves a body. Dynamic: by its velocity, by forces and by collisions. MovedByCode (kinematic): only by the velocity that code sets.
/// Static: not at all.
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

    /// The maximum speed of a body in units per second. `SetVelocity` clamps higher speeds, since the physics library moves a body by at most 2 units
    /// in a step.
    static constexpr float FASTEST = 100;

    Vector2 Velocity() const;
    void SetVelocity(Vector2 velocity);
    /// Pushes the body with this force during the next physics step. Several forces add up. Does nothing unless the body is active and dynamic.
    void AddForce(Vector2 force);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnSceneChanged() override;

    FIELDS(kind, gravityFactor, damping, mass, isRotationLocked, isSmooth)

private:
    friend class PhysicsWorld;
    /// Replaces the `Solid` that represents this body in the physics library. The colliders move to the new one. Null takes the body out of the
    /// physics world: its active colliders then belong to the nearest active body of an ancestor, or become static.
    void MoveTo(Solid* solid);

    Solid* solid_ = nullptr;  ///< represents this body in the physics library; null while the body is inactive
    Vector2 velocity_;  ///< for an inactive body: the velocity that it will have when it's enabled
};

}  // namespace engine
