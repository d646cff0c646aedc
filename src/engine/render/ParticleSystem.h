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

/// A setting that emits `count` particles at once, and repeats that until it was done `cycles` times. Times are in seconds.
struct ParticleBurst {
    float time = 0;  ///< seconds until the first cycle, counted from the moment at which the system begins to play or to loop
    int count = 10;
    int cycles = 1;
    float interval = 0.1f;  ///< seconds between two cycles
    FIELDS(time, count, cycles, interval)
};

/// A range of values. Each particle gets a random value from it.
struct ValueRange {
    float from = 1, to = 1;
    LIST_FIELDS(from, to)
};

/// Which objects' scale makes the particles of a system larger or smaller.
enum class ParticleScaling {
    Hierarchy,  ///< the scale of the object and of all objects above it
    Local,      ///< the scale of the object alone
    Shape,      ///< all scales, but only on the places where particles begin, not on their size and speed
};
ENUM_NAMES(ParticleScaling, Hierarchy, Local, Shape)

/// The trail that each particle leaves behind.
struct ParticleTrail {
    bool isOn = false;
    float seconds = 0.3f;  ///< how long each part of the trail stays visible
    ValueRange width{1, 0};  ///< width at the particle and at the end of the trail, as factors of the particle's size
    Color startColor, endColor{1, 1, 1, 0};  ///< colours at the particle and at the trail's end, multiplied by the particle's colour
    AssetRef<Sprite> sprite;  ///< picture that is stretched over the whole trail; null: a plain trail
    AssetRef<Material> material;
    FIELDS(isOn, seconds, width, startColor, endColor, sprite, material)
};

class ParticleSystem final : public Renderer {
public:
    AssetRef<Sprite> sprite;
    std::vector<AssetRef<Sprite>> sprites;  ///< if not empty, each particle shows these one after the other during its life, instead of `sprite`
    int maxParticles = 1000;  ///< the largest number of particles at a time; no more are added
    ParticleScaling scaling = ParticleScaling::Hierarchy;
    ParticleTrail trail;
    float duration = 1;  ///< how many seconds particles are emitted; with `isLooping`, the time until the bursts begin again
    bool isLooping = false, playsAtStart = true;
    float rate = 0;  ///< particles emitted per second, in addition to `bursts`
    std::vector<ParticleBurst> bursts;

    EmitterShape shape = EmitterShape::Point;
    Vector2 extent{0.5f, 0.5f};  ///< size of the area where particles begin: of a box width and height; of a circle or its edge the radius, in x
    float angle = 30;  ///< for the shape Cone: half of its opening angle in degrees
    float heading = 0;  ///< for the shape Cone: its direction, in degrees counter-clockwise from the object's up direction
    /// Ranges for the random values of new particles: life in seconds, speed in units per second, size in units, first angle (`turn`) in degrees,
    /// rotation (`spin`) in degrees per second.
    ValueRange life{0.5f, 1}, speed{1, 2}, size{0.2f, 0.3f}, turn{0, 0}, spin{0, 0};
    Color color, otherColor;  ///< each particle gets a random colour between the two
    Color endTint;  ///< a particle's colour changes gradually during its life, until it's multiplied by this at the end
    Curve sizeOverLife;  ///< factor of a particle's size during its life; empty: constant
    float gravity = 0, drag = 0;  ///< gravity: downwards, in units per second squared; drag: the fraction of speed lost per second
    bool isLocal = false, usesUnscaledTime = false;
    bool isStretched = false;  ///< whether particles are turned into the direction of their movement, and stretched the more the faster they are

    /// Whether `Play` and `Stop` also apply to the particle systems on objects below this one.
    enum class Below { Included, Excluded };
    void Play(Below below = Below::Included);
    /// Stops emitting particles. Those that exist live on, unless `clears` is true.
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
        std::vector<Place> trail = {};  ///< earlier positions of the particle, newest last
    };
    /// Returns the particles that exist at the moment. The caller may change and remove them.
    std::vector<Particle>& Particles() { return particles_; }

    // --- Drawing by other code ---
    bool drawsItself = true;
    // `WriteParticles` and `WriteTrails` append the triangles of all particles, or of their trails, to a mesh, so that other code can draw them.
    // Positions are in the world; with `isLocal` they are relative to the object's position, but turned and scaled as in the world.
    void WriteParticles(Mesh& mesh) const;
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
