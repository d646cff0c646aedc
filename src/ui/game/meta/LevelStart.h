// The way into a level: it must exist, and is paid with stamina, once.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

class LevelStart {
public:
    static int Price(LevelType type);
    /// Takes the price of a level of this type. False: there is not enough, and the player is asked to get some; nothing is taken.
    [[nodiscard]] static bool Pay(LevelType type);
    /// `index`: its place in the list of its type. False: nothing was paid, nothing begins.
    [[nodiscard]] static bool Enter(LevelType type, int index);
};

}  // namespace Vantorel
