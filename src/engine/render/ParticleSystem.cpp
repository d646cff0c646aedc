#include "engine/render/ParticleSystem.h"

#include <algorithm>
#include <array>
#include <span>

#include "engine/base/Random.h"
#include "engine/render/Batcher.h"
#include "engine/render/Ribbon.h"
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
    if (below == Below::Excluded) return;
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
    if (playsAtStart) Play(Below::Excluded);
}

void ParticleSystem::OnDisabled() {
    Renderer::OnDisabled();
    std::erase(systems, this);
    isPlaying_ = false;
}

/// Returns the matrix from the system's own space to the world, with only those scales that `scaling` allows.
Matrix4 ParticleSystem::Space() const {
    const Transform& transform = GetTransform();
    if (scaling == ParticleScaling::Hierarchy) return transform.LocalToWorld();
    return Matrix4::Compose(transform.Position(), transform.Rotation(),
                            scaling == ParticleScaling::Local ? transform.LocalScale() : Vector3(1, 1, 1));
}

void ParticleSystem::Emit(int count) {
    RandomGenerator& random = LooksRandom();
    count = std::min(count, maxParticles - Count());
    for (int i = 0; i < count; ++i) {
        Vector2 place, direction = Rotated({0, 1}, random.Range(-180.0f, 180.0f));
        switch (shape) {
            case EmitterShape::Point: break;
            case EmitterShape::Circle:
                place = random.InUnitCircle() * extent.x;
                direction = IsNoDirection(place) ? direction : place.Normalized();
                break;
            case EmitterShape::Edge: place = direction * extent.x; break;
            case EmitterShape::Box:
                place = {random.Range(-0.5f, 0.5f) * extent.x, random.Range(-0.5f, 0.5f) * extent.y};
                direction = {0, 1};
                break;
            case EmitterShape::Cone: direction = Rotated({0, 1}, heading + random.Range(-angle, angle)); break;
        }
        if (scaling == ParticleScaling::Shape) place = {place.x * GetTransform().Scale().x, place.y * GetTransform().Scale().y};
        float scale = 1;
        if (!isLocal) {
            place = Space().Point(place).XY();
            direction = GetTransform().DirectionToWorld(direction).XY();
            if (scaling == ParticleScaling::Hierarchy) scale = std::abs(GetTransform().Scale().x);
            if (scaling == ParticleScaling::Local) scale = std::abs(GetTransform().LocalScale().x);
        }
        particles_.push_back({place, direction * (engine::Draw(speed) * scale), 0, std::max(engine::Draw(life), 0.01f), engine::Draw(size) * scale,
                              engine::Draw(turn), engine::Draw(spin), Lerp(color, otherColor, random.Value())});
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
        if (trail.isOn) Remember(particle);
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

void ParticleSystem::Remember(Particle& particle) const {
    std::erase_if(particle.trail, [&](const Particle::Place& place) { return place.age < particle.age - trail.seconds; });
    if (particle.trail.empty() || !IsNoDirection(particle.position - particle.trail.back().position))
        particle.trail.push_back({particle.position, particle.age});
}

// --- Drawing -------------------------------------------------------------------------------------------------------

const Sprite& ParticleSystem::SpriteAt(float share) const {
    const AssetRef<Sprite>& shown =
        sprites.empty() ? sprite : sprites[std::min(static_cast<size_t>(share * static_cast<float>(sprites.size())), sprites.size() - 1)];
    return shown ? *shown : Sprite::White();
}

/// Calls `add` for each particle with its picture and its corners: lower left, lower right, upper right, upper left.
template <class F>
void ParticleSystem::ForEachQuad(const Matrix4& space, F&& add) const {
    float depth = GetTransform().Position().z;
    for (const Particle& particle : particles_) {
        float share = particle.age / particle.life;
        const Sprite& picture = SpriteAt(share);
        const Rect& uv = picture.OuterUv();
        float half = particle.size / 2 * (sizeOverLife.keys.empty() ? 1 : sizeOverLife.Evaluate(share));
        float angleNow = particle.turn, length = half * picture.PixelSize().y / picture.PixelSize().x;
        if (isStretched && !IsNoDirection(particle.velocity)) {
            angleNow = SignedAngle({0, 1}, particle.velocity);
            length *= 1 + particle.velocity.Length() * 0.15f;
        }
        Vector2 right = Rotated({half, 0}, angleNow), up = Rotated({0, length}, angleNow);
        Color::Bytes tint = (particle.color * Lerp(Color(), endTint, share)).ToBytes();
        auto corner = [&](Vector2 offset, float u, float v) {
            Vector2 place = particle.position + offset;
            return Vertex{isLocal ? space.Point(place) : Vector3(place, depth), tint, {u, v}};
        };
        add(picture, std::array{corner(-right - up, uv.x, uv.y), corner(right - up, uv.Right(), uv.y), corner(right + up, uv.Right(), uv.Top()),
                                corner(up - right, uv.x, uv.Top())});
    }
}

void ParticleSystem::AddTrails(const Matrix4& space, std::vector<Vertex>& corners, std::vector<uint16_t>& triangles) const {
    float depth = GetTransform().Position().z;
    std::vector<Vector3> line;
    for (const Particle& particle : particles_) {
        line.clear();
        for (size_t i = particle.trail.size(); i-- > 0;) {
            Vector2 place = particle.trail[i].position;
            line.push_back(isLocal ? space.Point(place) : Vector3(place, depth));
        }
        float width = particle.size * (isLocal ? space.Direction({1, 0, 0}).Length() : 1);
        AddRibbon(line,
                  {trail.width.from * width, trail.width.to * width, trail.startColor * particle.color, trail.endColor * particle.color,
                   (trail.sprite ? *trail.sprite : Sprite::White()).OuterUv()},
                  corners, triangles);
    }
}

void ParticleSystem::Draw(Batcher& batcher, const Camera&) {
    if (particles_.empty() || !drawsItself) return;
    Matrix4 space = Space();
    if (trail.isOn) {
        std::vector<Vertex> corners;
        std::vector<uint16_t> triangles;
        AddTrails(space, corners, triangles);
        batcher.Use(trail.material ? *trail.material : UsedMaterial(), (trail.sprite ? *trail.sprite : Sprite::White()).GetTexture());
        if (!corners.empty()) std::ranges::copy(corners, batcher.AddMesh(corners.size(), triangles));
    }
    const Texture* used = nullptr;
    ForEachQuad(space, [&](const Sprite& picture, const std::array<Vertex, 4>& corners) {
        if (used != &picture.GetTexture()) batcher.Use(UsedMaterial(), picture.GetTexture());
        used = &picture.GetTexture();
        std::ranges::copy(corners, batcher.AddQuad());
    });
}

// --- Into a mesh ---------------------------------------------------------------------------------------------------

namespace {

Matrix4 WithoutPlace(Matrix4 space) {
    space.m[12] = space.m[13] = space.m[14] = 0;
    return space;
}

void Append(Mesh& mesh, std::span<const Vertex> corners, std::span<const uint16_t> triangles) {
    size_t first = mesh.positions.size();
    for (const Vertex& corner : corners) {
        mesh.positions.push_back(corner.position);
        mesh.colors.push_back(corner.color);
        mesh.uv0.push_back({corner.uv.x, corner.uv.y, 0, 0});
    }
    for (uint16_t index : triangles) mesh.indices.push_back(static_cast<uint16_t>(first + index));
}

}  // namespace

void ParticleSystem::WriteParticles(Mesh& mesh) const {
    static constexpr uint16_t QUAD[]{0, 1, 2, 0, 2, 3};
    ForEachQuad(WithoutPlace(Space()), [&](const Sprite&, const std::array<Vertex, 4>& corners) { Append(mesh, corners, QUAD); });
}

void ParticleSystem::WriteTrails(Mesh& mesh) const {
    std::vector<Vertex> corners;
    std::vector<uint16_t> triangles;
    AddTrails(WithoutPlace(Space()), corners, triangles);
    Append(mesh, corners, triangles);
}

}  // namespace engine
