// What a live brick has counted since it was made: a battle that was left goes on with it.
//
// Each kind writes and reads what it uses; see SavedBricks.cpp.
#pragma once

#include <array>

#include "core/GameTypes.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct BrickProgress {
    int fireLayer = 0;
    int shieldRounds = 0;
    int rounds = 0;               ///< of a boss: the one in which it came
    int generation = 0;           ///< splits behind it
    int summoned = 0;
    std::array<bool, 4> sides{};  ///< bars that are whole, or steel
    bool isDown = false;          ///< in the ground, behind its shutter, crouched for a dash, or pulled out of its place
    ElementType element = ElementType::None;           ///< drawn when it was made; it is made with it again
    BallChangeType ballChange = BallChangeType::None;  ///< a gate's in this round
    int ballChangeNum = 0;
    FIELDS(fireLayer, shieldRounds, rounds, generation, summoned, sides, isDown, element, ballChange, ballChangeNum)
};

}  // namespace Vantorel
