// Turns sound recipes into audio.
//
// content/sounds/recipes/<name>.json:
//
//     { "length": 0.06, "layers": [
//         { "wave": "Sine", "from": 900, "to": 700, "partials": [[1, 1], [2.7, 0.3]], "volume": 0.8, "attack": 0.001, "decay": 0.05 },
//         { "wave": "Noise", "volume": 0.2, "decay": 0.02, "lowPass": 4000 } ],
//       "effects": "reverb 20" }
//
// A tune has notes in place of length and layers: "instrument" names a recipe, "tempo" the beats a minute, "voices" are lines of
// notes ("C5 E5/2 -/2 G5*2"): a beat each unless divided or multiplied; "-" rests.
#pragma once

#include <filesystem>

namespace baker {

void BakeSounds(const std::filesystem::path& sounds, const std::filesystem::path& out, const std::filesystem::path& cache);

}  // namespace baker
