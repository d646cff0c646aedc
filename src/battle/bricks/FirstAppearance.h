// Meant to tell the player about a kind of brick when it appears for the first time since the game was started. Nothing is visible at present,
// because the speech bubble for it (`CharacterLabel`) is never shown.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

void TellOfFirstAppearance(BrickType kind);

}  // namespace Vantorel
