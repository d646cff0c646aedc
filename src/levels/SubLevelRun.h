// The progress of a running level: its tutorial, the buffs offered, help for the player, and the groups of waves. It is saved with the battle.
//
// Each start of a level begins with a new `SubLevelRun`.
#pragma once

#include <string>

#include "core/data/SpecialEvent.h"
#include "engine/base/Fields.h"

namespace Vantorel::SubLevel {

struct SubLevelRun {
    bool victoryBricksShowRT = false;
    int buffSelectCntRT = 0;  ///< how many buffs the player has picked so far
    int buffSeedRT = 0;       ///< random seed of the offered buffs: it is saved, so that restarting the game brings no better ones

    bool isFirstLevelRT = false, showFirstTeachRT = false, inTeachRT = false;
    int emptyCntRT = 0;       ///< layers of the tutorial that have come so far
    std::string teachingHint;  ///< text key of the hint of the tutorial's last layer, until it is shown
    int roundOffsetRT = 0;    ///< rounds that the tutorial took; the level's own rounds are counted after them

    int starCntRT = 0, curDangerLevelRT = 0;

    // For endless and bonus runs, whose waves come in groups.
    int endlessGroupCntRT = 0;  ///< number of the running group of waves, from 1
    int endlessRoundCntRT = 1;  ///< next round within the group, from 1
    int endlessSeedRT = 0;      ///< random seed for the order of the maps; in an endless run it is the seed of the day, and also decides the waves
    SpecialEventInfo endlessSpecialCacheRT;
    int endlessSpecialGroupRT = 0, endlessSpecialRoundRT = 0;  ///< group and round for which `endlessSpecialCacheRT` was drawn

    FIELDS(victoryBricksShowRT, buffSelectCntRT, buffSeedRT, isFirstLevelRT, showFirstTeachRT, inTeachRT, emptyCntRT, roundOffsetRT, starCntRT,
           curDangerLevelRT, endlessGroupCntRT, endlessRoundCntRT, endlessSeedRT, endlessSpecialCacheRT, endlessSpecialGroupRT, endlessSpecialRoundRT)
};

}  // namespace Vantorel::SubLevel
