// What a brick has counted since it was made. It is saved with a battle that the player leaves, and restored when he continues.
//
// Each kind writes and reads the fields that it uses; see SavedBricks.cpp.
#pragma once

#include <array>

#include "core/GameTypes.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct BrickProgress {
    int fireLayer = 0;
    int shieldRounds = 0;
    int rounds = 0;               ///< rounds counted so far; for a boss: the round in which it came
    int generation = 0;           ///< number of splits that led to this brick; 0: it is an original
    int summoned = 0;  ///< viruses that it has made
    std::array<bool, 4> sides{};  ///< by `Side`: bars that are whole, or sides of steel
    bool isDown = false;          ///< a mole in the ground, a closed shutter, a ninja ready to dash, a piece of the clock boss pulled out
    ElementType element = ElementType::None;           ///< drawn when the brick was made; it is made with the same one again
    BallChangeType ballChange = BallChangeType::None;  ///< what a gate does to balls in this round
    int ballChangeNum = 0;
    FIELDS(fireLayer, shieldRounds, rounds, generation, summoned, sides, isDown, element, ballChange, ballChangeNum)
};

}  // namespace Vantorel
