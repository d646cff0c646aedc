// Plays notes on instruments.
//
//     { "tempo": 92, "meter": 3, "chords": ["C", "Am", "Dm", "G7"], "voices": [
//         { "instrument": "box", "notes": ["E5*2 G5", "C6*3", "D6/2 C6/2 A5*2", "B5*3"] },
//         { "instrument": "felt", "octave": 3, "notes": ["1 5 8"] },
//         { "instrument": "drum", "only": "Wild", "notes": ["x - -"] } ] }
//
// A note lasts a beat unless it is multiplied or divided; "-" rests, "C4+E4" sound together. A number is a step of the bar's chord:
// 1 its root, 3 its third, 8 the root above. "x" is the instrument's own pitch.
// With "chords", one for each bar, the tune is a loop of exactly these bars, and a voice that ends earlier begins again. With "bars": [17, 32]
// a voice plays only in these bars.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "Synth.h"

namespace baker {

/// A piece of music can have two versions of the same length, and the game fades from one to the other. A voice plays in both or in only one.
enum class Version { Both, Calm, Wild };
ENUM_NAMES(Version, Both, Calm, Wild)

struct Voice {
    std::string instrument;
    float volume = 1;
    float pan = 0;  ///< -1 left, 1 right
    int octave = 4;  ///< octave of the notes that are steps of a chord
    Version only = Version::Both;
    std::array<int, 2> bars{1, 0};  ///< first and last bar in which it plays; the last may be 0 for the end
    std::vector<std::string> notes;
    FIELDS(instrument, volume, pan, octave, only, bars, notes)
};

struct Tune {
    float tempo = 0;  ///< beats a minute
    int meter = 4;    ///< beats a bar
    std::vector<std::string> chords;
    std::vector<Voice> voices;
    FIELDS(tempo, meter, chords, voices)

    bool IsLoop() const { return !chords.empty(); }
    bool HasVersions() const;
};

using Instruments = std::function<const std::vector<Layer>&(const std::string& name)>;

/// Returns stereo samples in the order left, right, left, right. If a note can't be read, throws an error that names it.
Samples Play(const Tune& tune, Version version, const Instruments& instruments);

}  // namespace baker
