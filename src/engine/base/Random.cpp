#include "engine/base/Random.h"

#include <cmath>

namespace engine {

void RandomGenerator::Seed(int32_t seed) {
    // Neighbouring seeds must not give neighbouring numbers: mix the bits first.
    uint64_t mixed = static_cast<uint32_t>(seed) + 0x9E3779B97F4A7C15ull;
    mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9ull;
    mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EBull;
    state_ = mixed ^ (mixed >> 31);
}

uint32_t RandomGenerator::Next() {
    // A 64-bit linear step whose upper bits are scrambled into the result (the PCG family).
    uint64_t old = state_;
    state_ = old * 6364136223846793005ull + 1442695040888963407ull;
    uint32_t shifted = static_cast<uint32_t>(((old >> 18) ^ old) >> 27);
    uint32_t turn = static_cast<uint32_t>(old >> 59);
    return (shifted >> turn) | (shifted << ((32 - turn) & 31));
}

float RandomGenerator::Range(float from, float to) {
    double share = Next() / 4294967295.0;  // 0 and 1 can both come
    return static_cast<float>(from + (static_cast<double>(to) - from) * share);
}

int RandomGenerator::Range(int from, int to) {
    uint64_t drawn = Next();
    if (to <= from) return from;
    uint64_t count = static_cast<uint64_t>(static_cast<int64_t>(to) - from);
    return static_cast<int>(from + static_cast<int64_t>((drawn * count) >> 32));
}

Vector2 RandomGenerator::InUnitCircle() {
    float angle = Range(0.0f, 2 * PI);
    float radius = std::sqrt(Range(0.0f, 1.0f));
    return {radius * std::cos(angle), radius * std::sin(angle)};
}

RandomGenerator& GameRandom() {
    static RandomGenerator generator(1);
    return generator;
}

RandomGenerator& LooksRandom() {
    static RandomGenerator generator(2);
    return generator;
}

}  // namespace engine
