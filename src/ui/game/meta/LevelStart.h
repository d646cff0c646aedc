// Starts levels, and takes the stamina that they cost.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

class LevelStart {
public:
    static int Price(LevelType type);
    /// Takes the stamina that a level of this type costs. If the player has too little, opens the panel that sells stamina, and returns false.
    [[nodiscard]] static bool Pay(LevelType type);
    /// Takes the stamina for a level and starts the level. `index`: the level's index in the list of this type, from 0. Returns false, and takes no
    /// stamina, if the level can't start.
    [[nodiscard]] static bool Enter(LevelType type, int index);
};

}  // namespace Vantorel
