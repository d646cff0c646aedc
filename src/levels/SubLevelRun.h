// The state of a running level: its teaching, picks, help for the player, and groups. It is saved with the battle.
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
    int buffSeedRT = 0;       ///< decides which buffs are offered: closing the game brings no better ones

    bool isFirstLevelRT = false, showFirstTeachRT = false, inTeachRT = false;
    int emptyCntRT = 0;       ///< teaching layers so far
    std::string teachingHint;  ///< key of the last teaching layer's hint, until it is shown
    int roundOffsetRT = 0;    ///< rounds of the teaching: the level's own rounds are counted after them

    int starCntRT = 0, curDangerLevelRT = 0;

    // For endless and bonus runs, whose waves come in groups.
    int endlessGroupCntRT = 0;  ///< the running one, from 1
    int endlessRoundCntRT = 1;  ///< the group's next round
    int endlessSeedRT = 0;      ///< decides the order of the maps; in an endless run it is the seed of the day, and decides the waves, too
    SpecialEventInfo endlessSpecialCacheRT;
    int endlessSpecialGroupRT = 0, endlessSpecialRoundRT = 0;  ///< for which the event was drawn

    FIELDS(victoryBricksShowRT, buffSelectCntRT, buffSeedRT, isFirstLevelRT, showFirstTeachRT, inTeachRT, emptyCntRT, roundOffsetRT, starCntRT,
           curDangerLevelRT, endlessGroupCntRT, endlessRoundCntRT, endlessSeedRT, endlessSpecialCacheRT, endlessSpecialGroupRT, endlessSpecialRoundRT)
};

}  // namespace Vantorel::SubLevel
