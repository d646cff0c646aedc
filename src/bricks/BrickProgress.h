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
    int rounds = 0;               ///< rounds that the brick has counted so far; for a boss: the round in which it came
    int generation = 0;           ///< number of splits between the original brick and this one; 0: this is an original
    int summoned = 0;  ///< for a virus: how many other viruses it has made, without splits
    std::array<bool, 4> sides{};  ///< by `Side`: which bars are whole (`AroundBreakBrick`), or which sides are of steel (`DialBrick`)
    /// State of some kinds: a mole is in the ground, a shutter is closed, a ninja will dash next, or a piece of the clock boss is pulled out.
    bool isDown = false;
    ElementType element = ElementType::None;  ///< random element that the brick got when it was made; a continued battle must not draw another one
    BallChangeType ballChange = BallChangeType::None;  ///< what a gate does to balls in this round
    int ballChangeNum = 0;
    FIELDS(fireLayer, shieldRounds, rounds, generation, summoned, sides, isDown, element, ballChange, ballChangeNum)
};

}  // namespace Vantorel
