// Many small sprites with a short life: sparks, smoke, snow. They draw from the generator of looks and never change a rule.
//
// Who draws them in a place of its own, such as a canvas, clears `drawsItself` and has them written into a mesh.
#pragma once

#include <vector>

#include "engine/base/Curve.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

namespace engine {

enum class EmitterShape { Point, Circle, Edge, Box, Cone };
ENUM_NAMES(EmitterShape, Point, Circle, Edge, Box, Cone)

struct ParticleBurst {
    float time = 0;
    int count = 10;
    int cycles = 1;
    float interval = 0.1f;
    FIELDS(time, count, cycles, interval)
};

/// From the first to the second, drawn evenly.
struct ValueRange {
    float from = 1, to = 1;
    LIST_FIELDS(from, to)
};

/// Which scales act on the particles.
enum class ParticleScaling {
    Hierarchy,  ///< that of the object and all above it
    Local,      ///< the object's own
    Shape,      ///< all, but only on where particles begin
};
ENUM_NAMES(ParticleScaling, Hierarchy, Local, Shape)

/// What each particle draws behind itself.
struct ParticleTrail {
    bool isOn = false;
    float seconds = 0.3f;     ///< how long a place stays
    ValueRange width{1, 0};   ///< from the particle to the end, in its sizes
    Color startColor, endColor{1, 1, 1, 0};  ///< times the particle's
    AssetRef<Sprite> sprite;  ///< stretched over the whole trail; none: plain
    AssetRef<Material> material;
    FIELDS(isOn, seconds, width, startColor, endColor, sprite, material)
};

class ParticleSystem final : public Renderer {
public:
    AssetRef<Sprite> sprite;
    std::vector<AssetRef<Sprite>> sprites;  ///< one after the other over each life, in place of the one
    int maxParticles = 1000;  ///< as long as so many fly, none is added
    ParticleScaling scaling = ParticleScaling::Hierarchy;
    ParticleTrail trail;
    float duration = 1;  ///< how long it emits
    bool isLooping = false, playsAtStart = true;
    float rate = 0;  ///< particles a second
    std::vector<ParticleBurst> bursts;

    EmitterShape shape = EmitterShape::Point;
    Vector2 extent{0.5f, 0.5f};  ///< radius in x, or size of the box
    float angle = 30;            ///< half the opening of the cone
    float heading = 0;           ///< of the cone: degrees counter-clockwise from the object's up direction
    ValueRange life{0.5f, 1}, speed{1, 2}, size{0.2f, 0.3f}, turn{0, 0}, spin{0, 0};
    Color color, otherColor;  ///< each particle has one between them
    Color endTint;            ///< multiplied on the way to the end of its life
    Curve sizeOverLife;       ///< times the size; empty: constant
    float gravity = 0, drag = 0;
    bool isLocal = false, usesUnscaledTime = false;
    bool isStretched = false;  ///< along its movement

    enum class Below { Included, Left };
    void Play(Below below = Below::Included);
    /// Emits no more; `clears` takes away what flies.
    void Stop(bool clears = false, Below below = Below::Included);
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
    /// Those that fly, to be read, turned or taken away.
    std::vector<Particle>& Particles() { return particles_; }

    // --- Drawn by somebody else ---
    bool drawsItself = true;
    /// Appends what is drawn. Places are those in the world; with `isLocal` they are turned and scaled as there, but not moved.
    void WriteParticles(Mesh& mesh) const;
    void WriteTrails(Mesh& mesh) const;
    /// What the first particles show.
    const Sprite& FirstSprite() const { return SpriteAt(0); }

    void OnEnabled() override;
    void OnDisabled() override;
    void Draw(Batcher& batcher, const Camera& camera) override;

    /// Phase of the frame, for all systems.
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
    bool isPlaying_ = false;
    float time_ = 0, debt_ = 0;
};

}  // namespace engine
