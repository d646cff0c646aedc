// How a chapter of generated layers ends: the view closes on the character, and the next chapter opens.
#pragma once

#include "engine/scene/Routine.h"

namespace Vantorel {

/// Ends with the next level. Runs on the battle driver; a restart stops it.
engine::Routine PlayChapterEnding(int chapter);

}  // namespace Vantorel
