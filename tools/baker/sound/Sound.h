// Turns sound recipes into audio files.
//
// content/sounds/recipes/<name>.json is either a single sound, made of layers (Synth.h), or a tune, made of notes (Tune.h). A single sound:
//
//     { "layers": [
//         { "from": 900, "to": 700, "partials": [[1, 1], [2.7, 0.3]], "decay": 0.05 },
//         { "wave": "Noise", "volume": 0.2, "decay": 0.02, "lowPass": 4000 } ],
//       "effects": "reverb 20", "peak": 0.5 }
//
// "effects" are arguments for the program sox. "peak" is the volume of the loudest moment, from 0 to 1. The instruments of tunes are single sounds
// in recipes/instruments/, written for a pitch of 440 Hz; only their layers count.
//
// A tune with two versions (see Tune.h) becomes two files, <name>_calm and <name>_wild. "wildPeak" is the "peak" of the second one. It has to be
// higher if that version has drums, because their peaks are too short to sound loud. A tune that loops becomes a compressed file, which the game
// streams; all others become WAV files.
#pragma once

#include <filesystem>

namespace baker {

class Cache;

void BakeSounds(const std::filesystem::path& sounds, const std::filesystem::path& out, Cache& cache);

}  // namespace baker
