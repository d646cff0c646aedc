// Tells the player about a kind of brick when it appears for the first time since the game was started.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

void TellOfFirstAppearance(BrickType kind);

}  // namespace Vantorel
