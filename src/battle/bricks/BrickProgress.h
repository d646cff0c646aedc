// The state of a brick that `BrickInfo` doesn't contain, such as the rounds that the brick has counted. It is saved with the battle.
//
// Each kind of brick writes and reads only the fields that it uses; see SavedBricks.cpp.
#pragma once

#include <array>

#include "core/GameTypes.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct BrickProgress {
    bool isDying = false;  ///< the brick was dead, but still had to do what its death causes, such as its split
    int fireLayer = 0;
    int shieldRounds = 0;
    /// For a clock, a virus or a star: how many rounds it has waited to ring, to summon another virus, or to vanish. For a boss: the round in which
    /// it came.
    int rounds = 0;
    int generation = 0;  ///< number of splits between the original brick and this copy; 0: this is the original
    int summoned = 0;  ///< number of other viruses that a virus has summoned; its copies from splits don't count
    /// One value for each `Side` of the brick. For an `AroundBreakBrick`: whether the bar on this side is still whole. For a `DialBrick`: whether the
    /// side is of steel.
    std::array<bool, 4> sides{};
    /// True for a mole in the ground, a closed shutter, a ninja that will dash next, and a piece of the clock boss that is pulled out.
    bool isDown = false;
    ElementType element = ElementType::None;  ///< the brick's element; saved because it may have been picked at random
    BallChangeType ballChange = BallChangeType::None;  ///< how a gate (`AddAbilityBrick`) changes the number of balls in this round
    int ballChangeNum = 0;
    FIELDS(isDying, fireLayer, shieldRounds, rounds, generation, summoned, sides, isDown, element, ballChange, ballChangeNum)
};

}  // namespace Vantorel
