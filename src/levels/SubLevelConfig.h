// What all levels share and no layout names.
#pragma once

#include <vector>

#include "core/data/SpecialEvent.h"
#include "engine/scene/Assets.h"

namespace Vantorel {

struct SubLevelConfig : engine::DataAsset {
    // Arrangements of the first chapter's portals.
    std::vector<SubLevel::PipePortalRTGroup> pipeBossSkill;  ///< by skill, the first one unused
    SubLevel::PipePortalRTGroup playerSkill;
    FIELDS(pipeBossSkill, playerSkill)
};

}  // namespace Vantorel
