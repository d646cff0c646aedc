// The progress of a running level: its tutorial, the buffs offered, the help for the player, and the groups of bricks of endless and bonus runs. It
// is saved with the battle.
//
// Each new battle begins with a new `SubLevelRun`.
#pragma once

#include <string>

#include "core/data/SpecialEvent.h"
#include "engine/base/Fields.h"

namespace Vantorel::SubLevel {

struct SubLevelRun {
    bool victoryBricksShowRT = false;
    int buffSelectCntRT = 0;  ///< how many buffs the player has picked so far
    /// Random seed of the offered buffs. It is saved, so that restarting the game brings no better ones. It also tells this battle from others
    /// (`PaidBattle`).
    int buffSeedRT = 0;

    bool isFirstLevelRT = false, showFirstTeachRT = false, inTeachRT = false;
    int emptyCntRT = 0;       ///< how many of the tutorial's rows of bricks have come; the next row comes when the field is empty
    std::string teachingHint;  ///< text key of the tutorial's current hint; empty when the hint has been shown
    int roundOffsetRT = 0;    ///< number of rounds that the tutorial took; the level's own rounds are counted after them

    int starCntRT = 0, curDangerLevelRT = 0;

    // --- Endless and bonus runs, whose bricks come in groups ---
    int endlessGroupCntRT = 0;  ///< number of the current group of bricks, from 1
    int endlessRoundCntRT = 1;  ///< number of the next round in the current group of bricks, from 1; a new group begins when the field is empty
    /// Random seed that decides in which order the maps of the run come. In endless runs it is the seed of the day (`GameUtil::DailySeed`), and also
    /// decides which bricks come.
    int endlessSeedRT = 0;
    SpecialEventInfo endlessSpecialCacheRT;
    /// The group of bricks, and the round in this group, to which the special event `endlessSpecialCacheRT` belongs. For the next round a new event
    /// is picked.
    int endlessSpecialGroupRT = 0, endlessSpecialRoundRT = 0;

    FIELDS(victoryBricksShowRT, buffSelectCntRT, buffSeedRT, isFirstLevelRT, showFirstTeachRT, inTeachRT, emptyCntRT, roundOffsetRT, starCntRT,
           curDangerLevelRT, endlessGroupCntRT, endlessRoundCntRT, endlessSeedRT, endlessSpecialCacheRT, endlessSpecialGroupRT, endlessSpecialRoundRT)
};

}  // namespace Vantorel::SubLevel
