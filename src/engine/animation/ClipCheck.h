// Checks animation clips. The content checker runs `CheckClip` on all clips that templates play.
#pragma once

#include <vector>

#include "engine/animation/AnimationClip.h"

namespace engine {

/// Logs an error for each track or call of the clip whose object, component, field or operation is missing in all `players`, the objects that play
/// the clip. Also logs one for a track that moves an object far off the screen, or too little to be seen. Its author has probably mixed up pixels
/// (the unit on a canvas) and cells (the unit elsewhere).
void CheckClip(const AnimationClip& clip, const std::vector<const Object*>& players);

}  // namespace engine
