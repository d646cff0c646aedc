// What the player is told when a kind of toy comes for the first time since the app has started.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

void TellOfFirstAppearance(BrickType kind);

}  // namespace Vantorel
