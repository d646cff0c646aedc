// Plays notes on instruments.
//
//     { "tempo": 92, "meter": 3, "chords": ["C", "Am", "Dm", "G7"], "voices": [
//         { "instrument": "box", "notes": ["E5*2 G5", "C6*3", "D6/2 C6/2 A5*2", "B5*3"] },
//         { "instrument": "felt", "octave": 3, "notes": ["1 5 8"] },
//         { "instrument": "drum", "only": "Wild", "notes": ["x - -"] } ] }
//
// A note lasts a beat unless it is multiplied or divided; "-" rests, "C4+E4" sound together. A number is a step of the bar's chord:
// 1 its root, 3 its third, 8 the root above. "x" is the instrument's own pitch.
// With chords, one for each bar, the tune is a loop of exactly their length, and a voice that is over begins again. A voice may play
// only some of its "bars": [17, 32].
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "Synth.h"

namespace baker {

/// A music has two versions of the same length, that the game leads between: a voice sounds in both or only in one.
enum class Version { Both, Calm, Wild };
ENUM_NAMES(Version, Both, Calm, Wild)

struct Voice {
    std::string instrument;
    float volume = 1;
    float pan = 0;  ///< -1 left, 1 right
    int octave = 4;  ///< of the chords' steps
    Version only = Version::Both;
    std::array<int, 2> bars{1, 0};  ///< the first and the last one; 0: to the end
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

/// Stereo: left, right, left, right. Throws with the note that cannot be read.
Samples Play(const Tune& tune, Version version, const Instruments& instruments);

}  // namespace baker
