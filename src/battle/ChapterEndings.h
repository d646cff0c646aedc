// The show at the end of a chapter of generated layers: the camera moves in on the character, then the next chapter starts.
#pragma once

#include "engine/scene/Routine.h"

namespace Vantorel {

/// Plays the show, then starts the next chapter. `GameManager` runs it, so that a restart stops it.
engine::Routine PlayChapterEnding(int chapter);

}  // namespace Vantorel
