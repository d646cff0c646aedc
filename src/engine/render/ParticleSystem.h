// Many small sprites with a short life: sparks, smoke, snow. Their random values come from `LooksRandom`, so they never influence a game's rules.
//
// To show particles elsewhere, for example on a canvas, set `drawsItself` to false and draw the mesh that `WriteParticles` fills.
#pragma once

#include <vector>

#include "engine/base/Curve.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

namespace engine {

enum class EmitterShape { Point, Circle, Edge, Box, Cone };
ENUM_NAMES(EmitterShape, Point, Circle, Edge, Box, Cone)

/// A burst of particles: `count` at the same moment, repeated every `interval` seconds, `cycles` times in all.
struct ParticleBurst {
    float time = 0;  ///< seconds until the first of the `cycles`, after the system has started or its loop has begun again
    int count = 10;
    int cycles = 1;
    float interval = 0.1f;  ///< seconds between two of the `cycles`
    FIELDS(time, count, cycles, interval)
};

/// Two values. In most settings, each particle gets a random value between them.
struct ValueRange {
    float from = 1, to = 1;
    LIST_FIELDS(from, to)
};

/// How the scale of objects changes a particle system.
enum class ParticleScaling {
    Hierarchy,  ///< particles, and the area where they begin, are scaled with the object and its ancestors
    Local,      ///< particles, and the area where they begin, are scaled by the object's own scale, without the scales of its ancestors
    Shape,      ///< only the area where particles begin is scaled with the object and its ancestors
};
ENUM_NAMES(ParticleScaling, Hierarchy, Local, Shape)

/// The trail that each particle leaves behind.
struct ParticleTrail {
    bool isOn = false;
    float seconds = 0.3f;  ///< how long each part of the trail stays visible
    ValueRange width{1, 0};  ///< width at the particle and at the end of the trail, as factors of the particle's size
    Color startColor, endColor{1, 1, 1, 0};  ///< colours at the particle and at the trail's end, multiplied by the particle's colour
    AssetRef<Sprite> sprite;  ///< drawn over the whole length of the trail; null: plain colours
    AssetRef<Material> material;
    FIELDS(isOn, seconds, width, startColor, endColor, sprite, material)
};

class ParticleSystem final : public Renderer {
public:
    AssetRef<Sprite> sprite;
    std::vector<AssetRef<Sprite>> sprites;  ///< if not empty, each particle shows these one after the other during its life, instead of `sprite`
    int maxParticles = 1000;  ///< maximum number of particles at a time; while it's reached, no more are emitted
    ParticleScaling scaling = ParticleScaling::Hierarchy;
    ParticleTrail trail;
    float duration = 1;  ///< how many seconds particles are emitted; with `isLooping`, the time until the bursts begin again
    bool isLooping = false, playsAtStart = true;
    float rate = 0;  ///< particles emitted per second, in addition to `bursts`
    std::vector<ParticleBurst> bursts;

    EmitterShape shape = EmitterShape::Point;
    /// The size of the area where particles begin: for the shape Box its width and height, for Circle and Edge the radius (in x). Point and Cone
    /// don't use it.
    Vector2 extent{0.5f, 0.5f};
    float angle = 30;  ///< for the shape Cone: half of its opening angle in degrees
    float heading = 0;  ///< for the shape Cone: its direction, in degrees counter-clockwise from the object's up direction
    /// Each new particle gets random values from these ranges: life in seconds, speed in units per second, width (`size`) in units, initial angle
    /// (`turn`) in degrees, rotation (`spin`) in degrees per second.
    ValueRange life{0.5f, 1}, speed{1, 2}, size{0.2f, 0.3f}, turn{0, 0}, spin{0, 0};
    Color color, otherColor;  ///< each particle gets a random colour between the two
    Color endTint;  ///< tint that particles gradually take on until the end of their life; white: no change
    Curve sizeOverLife;  ///< factor of a particle's size from the beginning (0) to the end (1) of its life; empty: constant
    float gravity = 0, drag = 0;  ///< gravity: downwards, in units per second squared; drag: rate per second of the speed's exponential decay
    bool isLocal = false, usesUnscaledTime = false;
    bool isStretched = false;  ///< whether particles point in the direction in which they move, and get longer the faster they are

    /// Whether `Play` and `Stop` also apply to the particle systems on the descendants of this object.
    enum class Below { Included, Excluded };
    void Play(Below below = Below::Included);
    /// Stops emitting particles, by default also in the particle systems of the object's descendants. Existing particles live on, unless `clears` is
    /// true.
    void Stop(bool clears = false, Below below = Below::Included);
    /// Returns true while particles are emitted, and after that until the last one has disappeared.
    bool IsPlaying() const { return isPlaying_ || !particles_.empty(); }
    int Count() const { return static_cast<int>(particles_.size()); }
    void Emit(int count);

    struct Particle {
        Vector2 position, velocity;  ///< in the world; with `isLocal`, in the object's local space
        float age, life, size, turn, spin;
        Color color;
        struct Place {
            Vector2 position;
            float age;  ///< the particle's age when it was at this position
        };
        std::vector<Place> trail = {};  ///< where the particle was during the last `ParticleTrail::seconds`, newest last; empty without a trail
    };
    /// Returns the particles that exist at the moment. The caller may change and remove them.
    std::vector<Particle>& Particles() { return particles_; }

    // --- Drawing by other code ---
    bool drawsItself = true;
    /// Appends the triangles of all particles to a mesh, so that other code can draw them. Positions are in the world; with `isLocal` they are
    /// relative to the object's position, but rotated and scaled as in the world.
    void WriteParticles(Mesh& mesh) const;
    /// Appends the triangles of the particles' trails to a mesh, with positions in the same space as `WriteParticles`.
    void WriteTrails(Mesh& mesh) const;
    /// Returns the sprite that particles show at the beginning of their life.
    const Sprite& FirstSprite() const { return SpriteAt(0); }

    void OnEnabled() override;
    void OnDisabled() override;
    void Draw(Batcher& batcher, const Camera& camera) override;

    /// Moves, adds and removes the particles of all systems. Called by the engine in each frame.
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
    bool isPlaying_ = false;  ///< whether particles are being emitted
    float time_ = 0, debt_ = 0;
};

}  // namespace engine
