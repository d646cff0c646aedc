// Turns sound recipes into audio.
//
// content/sounds/recipes/<name>.json is either one sound, made of layers (Synth.h), or a tune, made of notes (Tune.h):
//
//     { "layers": [
//         { "from": 900, "to": 700, "partials": [[1, 1], [2.7, 0.3]], "decay": 0.05 },
//         { "wave": "Noise", "volume": 0.2, "decay": 0.02, "lowPass": 4000 } ],
//       "effects": "reverb 20", "peak": 0.5 }
//
// "effects" are arguments for the program sox. "peak" is the volume of the loudest moment, from 0 to 1. Instruments are sounds in
// recipes/instruments/, written for a pitch of 440 Hz.
//
// A tune with two versions (see Tune.h) becomes two files, <name>_calm and <name>_wild. The wild one has drums, whose peaks are short: it needs
// a higher "wildPeak" to sound as loud. A tune that loops is music, and becomes a compressed file, which the game reads while it plays.
#pragma once

#include <filesystem>

namespace baker {

class Cache;

void BakeSounds(const std::filesystem::path& sounds, const std::filesystem::path& out, Cache& cache);

}  // namespace baker
