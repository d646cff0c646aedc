// The animations at the end of the chapters 1 to 3, for modes without authored levels. After each of them the next chapter starts.
#pragma once

#include "engine/scene/Routine.h"

namespace Vantorel {

/// Plays the animation at the end of this chapter, if it has one, then starts the next chapter. Start the routine on `GameManager`, so that a restart
/// of the battle stops it.
engine::Routine PlayChapterEnding(int chapter);

}  // namespace Vantorel
