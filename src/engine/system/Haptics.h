// Short vibrations. Rumble where there is a game pad, else nothing; nothing here ever fails.
// A new one takes the place of what is still to come.
#pragma once

#include <span>
#include <vector>

namespace engine {

struct HapticPulse {
    float amplitude = 1, frequency = 0.5f, seconds = 0.05f;  ///< amplitude and frequency are cut to 0..1
};

class Haptics {
public:
    static void Play(HapticPulse pulse);
    /// `seconds[i]` with `amplitudes[i]`, one after the other.
    static void Play(std::span<const float> seconds, std::span<const float> amplitudes);
    static void Stop();

    /// What was played since the last call; for tests.
    static std::vector<HapticPulse> TakePlayed();
    /// By the engine: at the start, and each frame.
    static void Reset();
    static void Update();
};

}  // namespace engine
