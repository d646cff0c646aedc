// Many small sprites with a short life: sparks, smoke, snow. Their random values come from `LooksRandom`, so they never influence a game's rules.
//
// To show particles elsewhere, for example on a canvas, clear `drawsItself` and draw the mesh that `WriteParticles` fills.
#pragma once

#include <vector>

#include "engine/base/Curve.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

namespace engine {

enum class EmitterShape { Point, Circle, Edge, Box, Cone };
ENUM_NAMES(EmitterShape, Point, Circle, Edge, Box, Cone)

/// Emits `count` particles at once, `cycles` times in all. Times are in seconds.
struct ParticleBurst {
    float time = 0;  ///< of the first cycle, since the system began to play or to loop
    int count = 10;
    int cycles = 1;
    float interval = 0.1f;  ///< between two cycles
    FIELDS(time, count, cycles, interval)
};

/// A range of values. Each particle gets a random value from it.
struct ValueRange {
    float from = 1, to = 1;
    LIST_FIELDS(from, to)
};

/// Which scales act on the particles.
enum class ParticleScaling {
    Hierarchy,  ///< the scale of the object and of all objects above it
    Local,      ///< the scale of the object alone
    Shape,      ///< all scales, but only on the places where particles begin, not on their size and speed
};
ENUM_NAMES(ParticleScaling, Hierarchy, Local, Shape)

/// The trail that each particle leaves behind.
struct ParticleTrail {
    bool isOn = false;
    float seconds = 0.3f;     ///< how long each part of the trail stays
    ValueRange width{1, 0};   ///< at the particle and at the end of the trail, as factors of the particle's size
    Color startColor, endColor{1, 1, 1, 0};  ///< multiplied by the particle's colour
    AssetRef<Sprite> sprite;  ///< stretched over the whole trail; null: plain
    AssetRef<Material> material;
    FIELDS(isOn, seconds, width, startColor, endColor, sprite, material)
};

class ParticleSystem final : public Renderer {
public:
    AssetRef<Sprite> sprite;
    std::vector<AssetRef<Sprite>> sprites;  ///< if there are any, each particle shows them one after the other instead of `sprite`
    int maxParticles = 1000;  ///< no particle is added while there are this many
    ParticleScaling scaling = ParticleScaling::Hierarchy;
    ParticleTrail trail;
    float duration = 1;  ///< seconds that it emits; with `isLooping`, until its bursts begin again
    bool isLooping = false, playsAtStart = true;
    float rate = 0;  ///< particles a second
    std::vector<ParticleBurst> bursts;

    EmitterShape shape = EmitterShape::Point;
    Vector2 extent{0.5f, 0.5f};  ///< of a circle or an edge the radius in x; of a box the size
    float angle = 30;            ///< half the opening of the cone
    float heading = 0;           ///< of the cone: degrees counter-clockwise from the object's up direction
    /// Seconds, units per second, units, degrees, degrees per second.
    ValueRange life{0.5f, 1}, speed{1, 2}, size{0.2f, 0.3f}, turn{0, 0}, spin{0, 0};
    Color color, otherColor;  ///< each particle gets a random colour between the two
    Color endTint;            ///< the colour is multiplied by this at the end of a particle's life, and by less of it before
    Curve sizeOverLife;       ///< factor of the size; empty: constant
    float gravity = 0, drag = 0;  ///< units per second squared, downwards; share of the speed that is lost per second
    bool isLocal = false, usesUnscaledTime = false;
    bool isStretched = false;  ///< each particle is stretched along its movement

    /// Whether particle systems on the objects below are played or stopped, too.
    enum class Below { Included, Excluded };
    void Play(Below below = Below::Included);
    /// Stops emitting; `clears` also removes the particles that there are.
    void Stop(bool clears = false, Below below = Below::Included);
    /// True while it emits, and after that until the last particle has ended.
    bool IsPlaying() const { return isPlaying_ || !particles_.empty(); }
    int Count() const { return static_cast<int>(particles_.size()); }
    void Emit(int count);

    struct Particle {
        Vector2 position, velocity;  ///< in the world, or the object's own space with `isLocal`
        float age, life, size, turn, spin;
        Color color;
        struct Place {
            Vector2 position;
            float age;  ///< of the particle, when it was there
        };
        std::vector<Place> trail = {};  ///< newest last
    };
    /// Returns all particles that there are. Code may change and remove them.
    std::vector<Particle>& Particles() { return particles_; }

    // --- Drawing by other code ---
    bool drawsItself = true;
    // These append the triangles of all particles, or of their trails, to a mesh in world space. With `isLocal` the positions are turned and
    // scaled as in the world, but relative to the object.
    void WriteParticles(Mesh& mesh) const;
    void WriteTrails(Mesh& mesh) const;
    /// Returns what particles show at the beginning of their life.
    const Sprite& FirstSprite() const { return SpriteAt(0); }

    void OnEnabled() override;
    void OnDisabled() override;
    void Draw(Batcher& batcher, const Camera& camera) override;

    /// Called by the engine in each frame, for all particle systems.
    static void AdvanceAll();

    FIELDS_AND(Renderer, sprite, sprites, maxParticles, scaling, trail, duration, isLooping, playsAtStart, rate, bursts, shape, extent, angle,
               heading, life, speed, size, turn, spin, color, otherColor, endTint, sizeOverLife, gravity, drag, isLocal, usesUnscaledTime,
               isStretched)

private:
    void Advance(float seconds);
    void Remember(Particle& particle) const;
    const Sprite& SpriteAt(float share) const;
    Matrix4 Space() const;
    template <class F>
    void ForEachQuad(const Matrix4& space, F&& add) const;
    void AddTrails(const Matrix4& space, std::vector<Vertex>& corners, std::vector<uint16_t>& triangles) const;
    template <class F>
    void ForTree(Below below, F&& action);

    std::vector<Particle> particles_;
    bool isPlaying_ = false;  ///< emits
    float time_ = 0, debt_ = 0;
};

}  // namespace engine
