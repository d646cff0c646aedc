// Throws balls that are only particles: they rebound from all solid colliders, push bodies, and vanish in a target.
//
// Not used by any scene. The balls of a battle are `BaseBall`, with bodies and rules.
#pragma once

#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class ParticleBalls final : public engine::Component {
public:
    float EmitRotation = 0;  ///< direction in which the balls are thrown: degrees counter-clockwise from the object's up direction
    int EmitCounts = 5;
    float EmitInterval = 0.3f;
    float startspeed = 5;
    engine::Ref<engine::Object> Triggergameobject;  ///< particles vanish when they enter the collider of this object
    engine::AssetRef<engine::Material> billboardMaterial;

    /// Adds a particle system to the object and configures it, without starting it. Call it before `UpdateParticleBalls`.
    void InitializedBallsManager();
    /// Starts to throw the balls, one after the other, in the direction that `EmitRotation` has now. Call it once, not in each frame. No-op before
    /// `InitializedBallsManager`, which reads the other settings.
    void UpdateParticleBalls();

    void OnFrame() override;

    FIELDS(EmitRotation, EmitCounts, EmitInterval, startspeed, Triggergameobject, billboardMaterial)

private:
    bool Rebound(engine::ParticleSystem::Particle& ball);

    engine::Ref<engine::ParticleSystem> particles_;
};

}  // namespace Vantorel
