// Turns the notes of a tune into samples. A tune is written like this:
//
//     { "tempo": 92, "meter": 3, "chords": ["C", "Am", "Dm", "G7"], "voices": [
//         { "instrument": "box", "notes": ["E5*2 G5", "C6*3", "D6/2 C6/2 A5*2", "B5*3"] },
//         { "instrument": "felt", "octave": 3, "notes": ["1 5 8"] },
//         { "instrument": "drum", "only": "Wild", "notes": ["x - -"] } ] }
//
// A note lasts one beat: "E5*2" lasts two, "D6/2" half a beat. "-" is a rest, and the notes of "C4+E4" sound together. A number is a step of the
// scale of the bar's chord: 1 is the root, 3 the third, 8 the root an octave higher. "x" is the pitch for which the instrument is written.
//
// "chords" has one chord for each bar. It makes the tune a loop of exactly these bars, in which a voice with fewer notes starts again from its first
// note. With "bars": [17, 32] a voice plays only in the bars 17 to 32.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "Synth.h"

namespace baker {

/// The versions of a tune in which a voice plays. Music can have a calm and a wild version of the same length, between which the game fades.
enum class Version { Both, Calm, Wild };
ENUM_NAMES(Version, Both, Calm, Wild)

struct Voice {
    std::string instrument;
    float volume = 1;
    float pan = 0;  ///< from -1 (left) to 1 (right)
    int octave = 4;  ///< octave of the notes that are written as steps of a chord
    Version only = Version::Both;
    std::array<int, 2> bars{1, 0};  ///< first and last bar in which the voice plays, from 1; last 0: to the end
    std::vector<std::string> notes;
    FIELDS(instrument, volume, pan, octave, only, bars, notes)
};

struct Tune {
    float tempo = 0;  ///< beats per minute
    int meter = 4;    ///< beats per bar
    std::vector<std::string> chords;
    std::vector<Voice> voices;
    FIELDS(tempo, meter, chords, voices)

    bool IsLoop() const { return !chords.empty(); }
    bool HasVersions() const;
};

using Instruments = std::function<const std::vector<Layer>&(const std::string& name)>;

/// Returns interleaved stereo samples of one version of a tune. If a note can't be read, throws an error that names it.
Samples Play(const Tune& tune, Version version, const Instruments& instruments);

}  // namespace baker
