// Checks animation clips, for the content checker.
#pragma once

#include <vector>

#include "engine/animation/AnimationClip.h"

namespace engine {

/// Logs an error for each track or call whose object, component or field none of the `players` has. Also for a track that moves an object so far that
/// it can't be seen, or too little to be seen: then the clip has mixed up pixels, which count on a canvas, and cells, which count elsewhere.
void CheckClip(const AnimationClip& clip, const std::vector<const Object*>& players);

}  // namespace engine
