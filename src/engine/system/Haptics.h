// Haptics: short vibrations of all connected game pads. Without a game pad, nothing happens.
// Each `Play` cancels the pulses of the previous one that haven't begun yet.
#pragma once

#include <span>
#include <vector>

namespace engine {

/// One vibration of the game pads.
struct HapticPulse {
    /// The amplitude and the frequency are clamped to 0..1. The frequency 0 is a deep rumble, 1 a high buzz.
    float amplitude = 1, frequency = 0.5f, seconds = 0.05f;
};

class Haptics {
public:
    static void Play(HapticPulse pulse);
    /// Plays several pulses, one after the other. Each lasts `seconds[i]`, with the strength `amplitudes[i]`; 0 is a pause.
    static void Play(std::span<const float> seconds, std::span<const float> amplitudes);

    /// For tests: returns the pulses that were played since the last call.
    static std::vector<HapticPulse> TakePlayed();
    /// Cancels the pulses that haven't begun yet, and empties the list that `TakePlayed` returns. Called by the engine at its start.
    static void Reset();
    /// Called by the engine in each frame: starts the pulses whose time has come.
    static void Update();
};

}  // namespace engine
