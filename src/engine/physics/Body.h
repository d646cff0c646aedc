// Lets physics move an object, together with all colliders on it and below. Colliders that have no body above them are static.
//
// A deactivated body leaves the world; it comes back at its object's place, and at rest unless a velocity was set meanwhile.
#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

struct Solid;

/// How a body moves. MovedByCode (kinematic): only as code moves it, since nothing can push it.
enum class BodyKind { Dynamic, MovedByCode, Static };
ENUM_NAMES(BodyKind, Dynamic, MovedByCode, Static)

class Body final : public Component {
public:
    // The fields from `kind` to `isSmooth` may be written at any time, and take effect in the next physics step.
    BodyKind kind = BodyKind::Dynamic;
    float gravityFactor = 0;  ///< gravity that pulls the body down, as a multiple of 9.81 units per second squared
    float damping = 0;
    float mass = 1;
    bool isRotationLocked = true;
    bool isSmooth = false;  ///< if true, the object is drawn between its last two physics steps, so that it moves smoothly at any frame rate

    /// The highest speed of a body in units per second; higher ones are clamped. This ensures that no body passes through a collider that is one
    /// unit thick.
    static constexpr float FASTEST = 100;

    Vector2 Velocity() const;
    void SetVelocity(Vector2 velocity);
    /// Adds a force that pushes the body during the next physics step. Several forces add up.
    void AddForce(Vector2 force);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnSceneChanged() override;

    FIELDS(kind, gravityFactor, damping, mass, isRotationLocked, isSmooth)

private:
    friend class PhysicsWorld;
    /// Replaces this body's `Solid`, which represents it in the physics library; null: the body leaves the physics world. Its colliders move to
    /// the new solid, or if that is null, to the next body above them, or become static.
    void MoveTo(Solid* solid);

    Solid* solid_ = nullptr;  ///< represents this body in the physics library; null while the body is inactive
    Vector2 velocity_;  ///< for an inactive body: the velocity that it will have when it's enabled
};

}  // namespace engine
