// The saved state of a chapter: its boss, switches, portals and pipe. It is part of a saved battle.
#pragma once

#include <string>
#include <vector>

#include "battle/bricks/BrickProgress.h"
#include "core/data/SpecialEvent.h"
#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

/// The saved state of a chapter's boss, or of a part of the boss (`LevelBrick`).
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
    engine::OrderedMap<std::string, LevelBrickRecord> bosses;  ///< the chapter's living bosses, by the name of their object
    ClockBossRounds clock;
    std::vector<int> switches;            ///< for each switch on the field: the round in which it was last pressed
    SubLevel::PipePortalRTGroup portals;  ///< the portals' normal arrangement
    SubLevel::PipePortalRTGroup bossPortals;  ///< the portals that a skill of the boss has opened for a while in place of the normal arrangement
    SubLevel::PipeBossRT pipeBoss;        ///< the skills with which the boss of chapter 1 answers to damage, and to the death of a valve
    bool hasPlayersPortals = false;       ///< the player has opened portals of his own, which replace the normal arrangement for the next volley
    float pipe = 0;                       ///< world-space y of the pipe in chapter 1, or of the place to which the pipe is moving
    FIELDS(hasStageSwitched, bosses, clock, switches, portals, bossPortals, pipeBoss, hasPlayersPortals, pipe)
};

}  // namespace Vantorel
