// Starts levels, and takes the stamina that they cost.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

class LevelStart {
public:
    static int Price(LevelType type);
    /// Takes the stamina for a level of this type. If the player has too little, takes nothing, opens the offer of stamina and returns false.
    [[nodiscard]] static bool Pay(LevelType type);
    /// Takes the stamina for a level and starts it. `index`: its place in the list of its type. False if it doesn't start; then nothing was paid.
    [[nodiscard]] static bool Enter(LevelType type, int index);
};

}  // namespace Vantorel
