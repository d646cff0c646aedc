// Lets an object take part in physics. Without one, its colliders are static.
//
// A deactivated body leaves the world; it comes back at its object's place, and at rest unless a velocity was set meanwhile.
#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

struct Solid;

enum class BodyKind { Dynamic, MovedByCode, Static };
ENUM_NAMES(BodyKind, Dynamic, MovedByCode, Static)

class Body final : public Component {
public:
    // Written at any time; they count from the next step.
    BodyKind kind = BodyKind::Dynamic;
    float gravityFactor = 0;
    float damping = 0;
    float mass = 1;
    bool isRotationLocked = true;
    bool isSmooth = false;  ///< drawn between its last two steps

    /// Faster ones are cut to this: no body passes through a collider of one unit.
    static constexpr float FASTEST = 100;

    Vector2 Velocity() const;
    void SetVelocity(Vector2 velocity);
    /// Adds up until the next step.
    void AddForce(Vector2 force);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnSceneChanged() override;

    FIELDS(kind, gravityFactor, damping, mass, isRotationLocked, isSmooth)

private:
    friend class PhysicsWorld;
    /// Its colliders follow it there; null: they find another body or stand by themselves.
    void MoveTo(Solid* solid);

    Solid* solid_ = nullptr;  ///< while it takes part
    Vector2 velocity_;        ///< while it does not
};

}  // namespace engine
