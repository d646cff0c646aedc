// What the content checker asks of clips.
#pragma once

#include <vector>

#include "engine/animation/AnimationClip.h"

namespace engine {

/// Some of those who play the clip have each part that it moves, and none of them loses it from sight: on a canvas places count in pixels,
/// elsewhere in cells. Errors name file and track.
void CheckClip(const AnimationClip& clip, const std::vector<const Object*>& players);

}  // namespace engine
