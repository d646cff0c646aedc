// Synthesises a sound from layers. Each layer is a tone or noise that fades in, holds its volume and fades out.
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
    float from = 440, to = 0;       ///< frequency at the start and at the end, in Hz; if `to` is 0, it doesn't change
    std::vector<Partial> partials;  ///< fundamental (ratio 1) and overtones, which fade early; empty: only the fundamental
    float volume = 1;
    float start = 0, attack = 0.002f, hold = 0, decay = 0.1f;  ///< seconds
    float vibrato = 0, vibratoRate = 6;                        ///< depth as a fraction of the frequency; rate in Hz
    float lowPass = 0, highPass = 0;                           ///< cutoff frequencies in Hz; 0: no filter
    FIELDS(wave, from, to, partials, volume, start, attack, hold, decay, vibrato, vibratoRate, lowPass, highPass)
};

/// Returns the mono samples of a sound. `pitch` multiplies the frequencies of its tones: with 2 they are an octave higher than written.
Samples Synthesise(const std::vector<Layer>& layers, float pitch = 1);

}  // namespace baker
