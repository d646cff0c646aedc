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

    /// Returns a random number from `from` to `to`, both included. Advances the generator by one step.
    float Range(float from, float to);
    /// Returns a random whole number from `from` to `to` - 1; `from` if `to` isn't larger. Advances the generator by one step.
    int Range(int from, int to);
    /// Returns a random number from 0 to 1.
    float Value() { return Range(0.0f, 1.0f); }
    Vector2 InUnitCircle();  ///< advances the generator by two steps
    Quaternion Rotation();   ///< advances the generator by three steps

private:
    uint32_t Next();
    State state_ = 0;
};

/// The random numbers for everything that has an effect on the game. All else uses `LooksRandom()`.
RandomGenerator& GameRandom();
/// The random numbers for what is only seen, such as particles. They are separate, so that a changed effect never changes the course of a game.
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
