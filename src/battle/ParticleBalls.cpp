#include "battle/ParticleBalls.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(ParticleBalls)

using engine::Vector2;

void ParticleBalls::InitializedBallsManager() {
    particles_ = &GetObject().GetOrAdd<engine::ParticleSystem>();
    particles_->Stop();
    particles_->isLooping = particles_->playsAtStart = false;
    particles_->duration = 2;
    particles_->rate = 0;
    particles_->bursts = {{.time = 0, .count = 1, .cycles = EmitCounts, .interval = EmitInterval}};
    particles_->shape = engine::EmitterShape::Cone;
    particles_->angle = 0;
    particles_->heading = EmitRotation;
    particles_->speed = {startspeed, startspeed};
    particles_->life = {5, 5};
    particles_->material = billboardMaterial;
}

void ParticleBalls::UpdateParticleBalls() {
    if (!particles_) return;
    particles_->heading = EmitRotation;
    particles_->Play();
}

void ParticleBalls::OnFrame() {
    if (!particles_) return;
    auto* target = Triggergameobject ? Triggergameobject->Get<engine::Collider>() : nullptr;
    if (target) std::erase_if(particles_->Particles(), [target](const auto& ball) { return target->Contains(ball.position); });
    auto collisions = std::ranges::count_if(particles_->Particles(), [this](auto& ball) { return Rebound(ball); });
    if (collisions > 0) engine::LogInfoAt(this, "{} collisions", collisions);
}

/// Called before the ball moves: reflects its velocity if its edge would hit a collider in this frame. Returns whether it would.
bool ParticleBalls::Rebound(engine::ParticleSystem::Particle& ball) {
    constexpr float PUSH = 10;
    Vector2 way = ball.velocity * engine::Time::Delta() + ball.velocity.Normalized() * (ball.size / 2);
    engine::WayHit hit = GetScene().Physics().FirstOnWay(ball.position, ball.position + way);
    if (!hit.collider) return false;
    if (auto* body = hit.collider->GetObject().GetInParents<engine::Body>()) body->AddForce(ball.velocity * PUSH);
    ball.velocity = engine::Reflected(ball.velocity, hit.normal);
    return true;
}

}  // namespace Vantorel
