// Random numbers whose sequence depends only on the seed: it is the same on every machine.
//
// `GameRandom()` is for everything that has an effect on the game. Particles, shakes and everything else that only changes the looks use
// `LooksRandom()`. So a changed effect on the screen never changes the course of a game.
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

    /// Returns a random number from `from` to `to`, both included.
    float Range(float from, float to);
    /// Returns a random whole number from `from` to `to` - 1; `from` if `to` isn't larger.
    int Range(int from, int to);
    /// Returns a random number from 0 to 1, both included.
    float Value() { return Range(0.0f, 1.0f); }
    Vector2 InUnitCircle();  ///< returns a random point in the circle of radius 1

private:
    uint32_t Next();
    State state_ = 0;
};

/// The generator for everything that has an effect on the game. Use `LooksRandom()` for what only changes the looks.
RandomGenerator& GameRandom();
/// The generator for what only changes the looks, such as particles. It is a separate one, so that effects never influence the game.
RandomGenerator& LooksRandom();

/// While an object of this class exists, `GameRandom()` gives the sequence of `seed`. The destructor restores the generator's former state.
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
