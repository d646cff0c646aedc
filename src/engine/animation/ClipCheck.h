// Checks animation clips, for the content checker.
#pragma once

#include <vector>

#include "engine/animation/AnimationClip.h"

namespace engine {

/// Logs an error for each track or call of the clip whose object, component or field is missing in all `players`, the objects that play the clip.
/// Also for a track that moves an object out of sight, or too little to be seen: it has probably mixed up pixels (the unit on a canvas) and cells
/// (the unit elsewhere).
void CheckClip(const AnimationClip& clip, const std::vector<const Object*>& players);

}  // namespace engine
