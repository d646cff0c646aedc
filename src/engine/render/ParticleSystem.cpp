#include "engine/render/ParticleSystem.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/render/Batcher.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"

namespace engine {

REGISTER_COMPONENT(ParticleSystem)

namespace {

std::vector<ParticleSystem*> systems;

float Draw(const ValueRange& range) { return LooksRandom().Range(range.from, range.to); }

}  // namespace

template <class F>
void ParticleSystem::ForTree(Below below, F&& action) {
    action(*this);
    if (below == Below::Left) return;
    for (Object* child : GetObject().Children())
        for (ParticleSystem* system : child->GetAllInChildren<ParticleSystem>()) action(*system);
}

void ParticleSystem::Play(Below below) {
    ForTree(below, [](ParticleSystem& system) {
        system.isPlaying_ = true;
        system.time_ = system.debt_ = 0;
    });
}

void ParticleSystem::Stop(bool clears, Below below) {
    ForTree(below, [clears](ParticleSystem& system) {
        system.isPlaying_ = false;
        if (clears) system.particles_.clear();
    });
}

void ParticleSystem::OnEnabled() {
    Renderer::OnEnabled();
    systems.push_back(this);
    particles_.clear();
    if (playsAtStart) Play(Below::Left);
}

void ParticleSystem::OnDisabled() {
    Renderer::OnDisabled();
    std::erase(systems, this);
    isPlaying_ = false;
}

void ParticleSystem::Emit(int count) {
    RandomGenerator& random = LooksRandom();
    for (int i = 0; i < count; ++i) {
        Vector2 place, direction = Rotated({0, 1}, random.Range(-180.0f, 180.0f));
        switch (shape) {
            case EmitterShape::Point: break;
            case EmitterShape::Circle: place = random.InUnitCircle() * extent.x; direction = IsNoDirection(place) ? direction : place.Normalized(); break;
            case EmitterShape::Edge: place = direction * extent.x; break;
            case EmitterShape::Box:
                place = {random.Range(-0.5f, 0.5f) * extent.x, random.Range(-0.5f, 0.5f) * extent.y};
                direction = {0, 1};
                break;
            case EmitterShape::Cone: direction = Rotated({0, 1}, heading + random.Range(-angle, angle)); break;
        }
        float scale = 1;
        if (!isLocal) {
            place = GetTransform().ToWorld(place).XY();
            direction = GetTransform().DirectionToWorld(direction).XY();
            scale = std::abs(GetTransform().Scale().x);
        }
        particles_.push_back({place, direction * (engine::Draw(speed) * scale), 0, std::max(engine::Draw(life), 0.01f),
                              engine::Draw(size) * scale, engine::Draw(turn), engine::Draw(spin),
                              Lerp(color, otherColor, random.Value())});
    }
}

void ParticleSystem::Advance(float seconds) {
    if (seconds <= 0) return;
    std::erase_if(particles_, [seconds](Particle& particle) { return (particle.age += seconds) >= particle.life; });
    float kept = std::max(0.0f, 1 - drag * seconds);
    for (Particle& particle : particles_) {
        particle.velocity.y -= gravity * seconds;
        particle.velocity *= kept;
        particle.position += particle.velocity * seconds;
        particle.turn += particle.spin * seconds;
    }
    if (!isPlaying_) return;

    float before = time_;
    time_ += seconds;
    for (const ParticleBurst& burst : bursts)
        for (int cycle = 0; cycle < burst.cycles; ++cycle) {
            float at = burst.time + burst.interval * static_cast<float>(cycle);
            if ((at > before || (at == 0 && before == 0)) && at <= time_) Emit(burst.count);
        }
    debt_ += rate * seconds;
    Emit(static_cast<int>(debt_));
    debt_ -= std::floor(debt_);
    if (time_ < duration) return;
    time_ = 0;
    isPlaying_ = isLooping;
}

void ParticleSystem::AdvanceAll() {
    for (ParticleSystem* system : systems) system->Advance(system->usesUnscaledTime ? Time::UnscaledDelta() : Time::Delta());
}

void ParticleSystem::Draw(Batcher& batcher, const Camera&) {
    if (particles_.empty()) return;
    const Sprite& picture = sprite ? *sprite : Sprite::White();
    batcher.Use(UsedMaterial(), picture.GetTexture());
    const Rect& uv = picture.OuterUv();
    float aspect = picture.PixelSize().y / picture.PixelSize().x, depth = GetTransform().Position().z;
    for (const Particle& particle : particles_) {
        float share = particle.age / particle.life;
        float half = particle.size / 2 * (sizeOverLife.keys.empty() ? 1 : sizeOverLife.Evaluate(share));
        float angleNow = particle.turn;
        float length = half * aspect;
        if (isStretched && !IsNoDirection(particle.velocity)) {
            angleNow = SignedAngle({0, 1}, particle.velocity);
            length *= 1 + particle.velocity.Length() * 0.15f;
        }
        Vector2 right = Rotated({half, 0}, angleNow), up = Rotated({0, length}, angleNow);
        Color::Bytes tint = (particle.color * Lerp(Color(), endTint, share)).ToBytes();
        Vertex* corner = batcher.AddQuad();
        auto put = [&](Vector2 offset, float u, float v) {
            Vector3 place = particle.position + offset;
            if (isLocal) place = GetTransform().ToWorld(place);
            *corner++ = {{place.x, place.y, depth}, tint, {u, v}};
        };
        put(-right - up, uv.x, uv.y);
        put(right - up, uv.Right(), uv.y);
        put(right + up, uv.Right(), uv.Top());
        put(up - right, uv.x, uv.Top());
    }
}

}  // namespace engine
