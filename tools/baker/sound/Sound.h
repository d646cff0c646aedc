// Turns sound recipes into audio.
//
// content/sounds/recipes/<name>.json is either one sound, made of layers (Synth.h), or a tune, made of notes (Tune.h):
//
//     { "layers": [
//         { "from": 900, "to": 700, "partials": [[1, 1], [2.7, 0.3]], "decay": 0.05 },
//         { "wave": "Noise", "volume": 0.2, "decay": 0.02, "lowPass": 4000 } ],
//       "effects": "reverb 20", "peak": 0.5 }
//
// "effects" are those of sox; "peak" is how loud the loudest moment becomes. Instruments are sounds in recipes/instruments/, written
// for 440 Hz. A tune with versions becomes two files, <name>_calm and <name>_wild; drums are short, so a wild one needs a higher "wildPeak"
// to sound as loud. A tune that loops is music: compressed, for it is long, and the game reads it while it plays.
#pragma once

#include <filesystem>

namespace baker {

class Cache;

void BakeSounds(const std::filesystem::path& sounds, const std::filesystem::path& out, Cache& cache);

}  // namespace baker
