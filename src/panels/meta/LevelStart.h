// Starts levels, and takes the stamina that each start costs.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

class LevelStart {
public:
    static int Price(LevelType type);
    /// Whether the player has enough stamina for a level of this type. Also true while a level opens, because he has just paid for it.
    static bool CanPay(LevelType type);
    /// Takes the stamina that a level of this type costs. If the player has too little, opens the panel that sells stamina, and returns false.
    [[nodiscard]] static bool Pay(LevelType type);
    /// Starts a level and takes the stamina that it costs. `index`: the level's index in the list of levels of this type, from 0. If a battle is
    /// running, the level replaces it, and the level map and the level's popup close. Returns false, and takes no stamina, if the level can't start,
    /// for example while `BattleOffer::IsDue`. If the player has too little stamina, also opens the panel that sells it.
    [[nodiscard]] static bool Enter(LevelType type, int index);
};

}  // namespace Vantorel
