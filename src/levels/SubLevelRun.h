// What one running level has done so far: its teaching, its picks, its help, its groups.
//
// Each start of a level begins a new one.
#pragma once

#include <string>

#include "core/data/SpecialEvent.h"
#include "engine/base/Fields.h"

namespace Vantorel::SubLevel {

struct SubLevelRun {
    bool victoryBricksShowRT = false;
    int buffSelectCntRT = 0;  ///< picks so far
    int buffSeedRT = 0;       ///< decides on their cards: nobody gets others by closing the game

    bool isFirstLevelRT = false, showFirstTeachRT = false, inTeachRT = false;
    int emptyCntRT = 0;       ///< teaching layers so far
    std::string teachingHint;  ///< of the layer that has just come, until it is shown
    int roundOffsetRT = 0;    ///< rounds of the teaching: the level's own count begins behind them

    int starCntRT = 0, curDangerLevelRT = 0;

    // Of runs whose waves come in groups.
    int endlessGroupCntRT = 0;  ///< the running one, from 1
    int endlessRoundCntRT = 1;  ///< the group's next round
    int endlessSeedRT = 0;      ///< decides on the order of the maps; the day's in an endless run, where it shapes the waves, too
    SpecialEventInfo endlessSpecialCacheRT;
    int endlessSpecialGroupRT = 0, endlessSpecialRoundRT = 0;  ///< which the event was dealt for

    FIELDS(victoryBricksShowRT, buffSelectCntRT, buffSeedRT, isFirstLevelRT, showFirstTeachRT, inTeachRT, emptyCntRT, roundOffsetRT, starCntRT,
           curDangerLevelRT, endlessGroupCntRT, endlessRoundCntRT, endlessSeedRT, endlessSpecialCacheRT, endlessSpecialGroupRT, endlessSpecialRoundRT)
};

}  // namespace Vantorel::SubLevel
