// Many small sprites with a short life: sparks, smoke, snow. They draw from the generator of looks and never change a rule.
#pragma once

#include <vector>

#include "engine/base/Curve.h"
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

class ParticleSystem final : public Renderer {
public:
    AssetRef<Sprite> sprite;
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
    };
    /// Those that fly, to be read, turned or taken away.
    std::vector<Particle>& Particles() { return particles_; }

    void OnEnabled() override;
    void OnDisabled() override;
    void Draw(Batcher& batcher, const Camera& camera) override;

    /// Phase of the frame, for all systems.
    static void AdvanceAll();

    FIELDS_AND(Renderer, sprite, duration, isLooping, playsAtStart, rate, bursts, shape, extent, angle, heading, life, speed, size, turn, spin,
               color, otherColor, endTint, sizeOverLife, gravity, drag, isLocal, usesUnscaledTime, isStretched)

private:
    void Advance(float seconds);
    template <class F>
    void ForTree(Below below, F&& action);

    std::vector<Particle> particles_;
    bool isPlaying_ = false;
    float time_ = 0, debt_ = 0;
};

}  // namespace engine
