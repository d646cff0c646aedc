// What a chapter keeps when its battle is left: its boss, and how its mechanisms stand.
#pragma once

#include <string>
#include <vector>

#include "core/data/SpecialEvent.h"
#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct LevelRecord {
    bool hasStageSwitched = false;
    engine::OrderedMap<std::string, float> bosses;  ///< hit points of the chapter's own bricks, by name; the dead are missing
    std::vector<int> switches;                      ///< the round in which each was pressed last
    SubLevel::PipePortalRTGroup portals;            ///< their normal arrangement
    float pipe = 0;                                 ///< how far it has come down: 0 to 1
    FIELDS(hasStageSwitched, bosses, switches, portals, pipe)
};

}  // namespace Vantorel
