// Random numbers whose sequence depends on nothing but the seed: the same on every machine.
//
// `GameRandom()` is the one generator of the game's rules. Particles, shakes and everything else that only shows draws from
// `LooksRandom()`, so that looks never change rules.
#pragma once

#include <cstdint>

#include "engine/base/Math.h"

namespace engine {

class RandomGenerator {
public:
    using State = uint64_t;

    explicit RandomGenerator(int32_t seed = 0) { Seed(seed); }
    void Seed(int32_t seed);
    State GetState() const { return state_; }
    void SetState(State state) { state_ = state; }

    /// Both ends included. Exactly one step of the generator, like every draw of one number.
    float Range(float from, float to);
    /// `to` excluded; `from` when `to` is not above it.
    int Range(int from, int to);
    float Value() { return Range(0.0f, 1.0f); }
    Vector2 InUnitCircle();  ///< two steps
    Quaternion Rotation();   ///< three steps

private:
    uint32_t Next();
    State state_ = 0;
};

/// The generator of the game's rules.
RandomGenerator& GameRandom();
/// The generator of everything that only shows.
RandomGenerator& LooksRandom();

/// While it lives, the rules draw what this seed decides; then they go on as if nobody had drawn.
class SeededDraws {
public:
    explicit SeededDraws(int32_t seed) { GameRandom().Seed(seed); }
    ~SeededDraws() { GameRandom().SetState(before_); }
    SeededDraws(const SeededDraws&) = delete;
    SeededDraws& operator=(const SeededDraws&) = delete;

private:
    RandomGenerator::State before_ = GameRandom().GetState();
};

}  // namespace engine
