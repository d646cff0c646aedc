// What a chapter keeps when its battle is left: its boss, and how its mechanisms stand.
#pragma once

#include <string>
#include <vector>

#include "bricks/BrickProgress.h"
#include "core/data/SpecialEvent.h"
#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

/// One of the chapter's own bricks.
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
    engine::OrderedMap<std::string, LevelBrickRecord> bosses;  ///< by name; the dead are missing
    ClockBossRounds clock;
    std::vector<int> switches;            ///< the round in which each was pressed last
    SubLevel::PipePortalRTGroup portals;  ///< their normal arrangement
    bool hasPlayersPortals = false;       ///< over it, for the next volley
    float pipe = 0;                       ///< how far it has come down: 0 to 1
    FIELDS(hasStageSwitched, bosses, clock, switches, portals, hasPlayersPortals, pipe)
};

}  // namespace Vantorel
