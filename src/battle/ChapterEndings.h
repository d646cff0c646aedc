// The animation at the end of a chapter, in modes without authored levels: the camera moves in on the character, then the next chapter starts.
#pragma once

#include "engine/scene/Routine.h"

namespace Vantorel {

/// Plays the animation that closes a chapter, then starts the next chapter. Run it on `GameManager`, so that a restart of the battle stops it.
engine::Routine PlayChapterEnding(int chapter);

}  // namespace Vantorel
