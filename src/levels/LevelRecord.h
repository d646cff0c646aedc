// The saved state of a chapter, for a battle that is left: its boss and its mechanisms.
#pragma once

#include <string>
#include <vector>

#include "bricks/BrickProgress.h"
#include "core/data/SpecialEvent.h"
#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

/// The saved state of one of the chapter's own bricks (`LevelBrick`).
struct LevelBrickRecord {
    float hp = 0;
    DebuffType debuff = DebuffType::None;
    int debuffRounds = 0;
    BrickProgress progress;
    FIELDS(hp, debuff, debuffRounds, progress)
};

/// Rounds since the clock boss last used each of its skills.
struct ClockBossRounds {
    int summon = 0, healing = 0, fall = 0;
    FIELDS(summon, healing, fall)
};

struct LevelRecord {
    bool hasStageSwitched = false;
    engine::OrderedMap<std::string, LevelBrickRecord> bosses;  ///< by the name of the object; dead ones are missing
    ClockBossRounds clock;
    std::vector<int> switches;            ///< the round in which each was pressed last
    SubLevel::PipePortalRTGroup portals;  ///< their normal arrangement
    bool hasPlayersPortals = false;       ///< the player has opened portals of his own, which replace these for the next volley
    float pipe = 0;                       ///< height of the pipe, or of the place to which it moves: y in the world
    FIELDS(hasStageSwitched, bosses, clock, switches, portals, hasPlayersPortals, pipe)
};

}  // namespace Vantorel
