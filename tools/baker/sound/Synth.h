// Makes a sound of layers: each is a tone or noise that rises, stays and falls.
#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Fields.h"

namespace baker {

constexpr int RATE = 44100;

using Samples = std::vector<float>;

enum class Wave { Sine, Triangle, Square, Noise };
ENUM_NAMES(Wave, Sine, Triangle, Square, Noise)

struct Partial {
    float ratio = 1, volume = 1;
    LIST_FIELDS(ratio, volume)
};

struct Layer {
    Wave wave = Wave::Sine;
    float from = 440, to = 0;       ///< Hz at the start and at the end; if `to` is 0, the tone stays the same
    std::vector<Partial> partials;  ///< multiples of the tone that sound with it; higher ones fade sooner, as when something is struck
    float volume = 1;
    float start = 0, attack = 0.002f, hold = 0, decay = 0.1f;  ///< seconds
    float vibrato = 0, vibratoRate = 6;                        ///< depth as a share of the tone's frequency; Hz
    float lowPass = 0, highPass = 0;                           ///< Hz; 0 for no filter
    FIELDS(wave, from, to, partials, volume, start, attack, hold, decay, vibrato, vibratoRate, lowPass, highPass)
};

/// `pitch` is a factor of all frequencies: with 2 the sound is an octave higher than written.
Samples Synthesise(const std::vector<Layer>& layers, float pitch = 1);

}  // namespace baker
