// What one running level has done so far: its teaching, its picks, its help, its groups.
//
// Each start of a level begins a new one.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Vantorel::SubLevel {

struct SubLevelRun {
    bool victoryBricksShowRT = false;
    int buffSelectCntRT = 0;  ///< picks so far

    bool isFirstLevelRT = false, showFirstTeachRT = false, inTeachRT = false;
    int emptyCntRT = 0;       ///< teaching layers so far
    std::string teachingHint;  ///< of the layer that has just come, until it is shown
    int roundOffsetRT = 0;    ///< rounds of the teaching: the level's own count begins behind them

    int starCntRT = 0, curDangerLevelRT = 0;
    int endlessGroupCntRT = 0, endlessRoundCntRT = 0;

    FIELDS(victoryBricksShowRT, buffSelectCntRT, isFirstLevelRT, showFirstTeachRT, inTeachRT, emptyCntRT, roundOffsetRT, starCntRT,
           curDangerLevelRT, endlessGroupCntRT, endlessRoundCntRT)
};

}  // namespace Vantorel::SubLevel
