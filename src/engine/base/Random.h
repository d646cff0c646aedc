// Random numbers whose sequence depends on nothing but the seed: the same on every machine.
//
// `GameRandom()` is for everything that has an effect on the game. Particles, shakes and all that is only seen use `LooksRandom()`, so that a
// changed effect on the screen never changes the course of a game.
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

    /// Both ends are included. Advances the generator by one step, as each function does that returns a single number.
    float Range(float from, float to);
    /// `to` is excluded. Returns `from` if `to` isn't larger.
    int Range(int from, int to);
    float Value() { return Range(0.0f, 1.0f); }
    Vector2 InUnitCircle();  ///< advances the generator by two steps
    Quaternion Rotation();   ///< advances the generator by three steps

private:
    uint32_t Next();
    State state_ = 0;
};

/// For everything that has an effect on the game.
RandomGenerator& GameRandom();
/// For everything that is only seen.
RandomGenerator& LooksRandom();

/// As long as an object of this class exists, `GameRandom()` gives the numbers of `seed`. Its destructor restores the former state.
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
