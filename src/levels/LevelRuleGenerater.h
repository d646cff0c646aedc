// Builds what an endless or a bonus run brings: its maps, and layer after layer of its groups.
//
// It deals from bags of its own. Where the run stands is said by the caller, so a run can go on with a new generator.
#pragma once

#include <memory>
#include <vector>

#include "levels/GroupRules.h"

namespace Vantorel::SubLevel {

class LevelRuleGenerater {
public:
    /// The seed orders the maps.
    LevelRuleGenerater(LevelType type, int seed, const SubLevelConfig& config);

    /// Makes the map of a group the current one; after the last the first comes again.
    const MapInfo& ChangeMap(int group);
    bool CheckChangeMap(int group) const { return rule_->NeedChangeMap(group); }

    /// `round` counts within the group, from 1. `first`: the group begins with this layer. `seed`: of the wave; 0: a new one each time.
    std::vector<BrickInfo> GetBricks(int group, int round, bool first, int seed);
    SpecialEventInfo GetSpecial(int round);
    TishiType GetTishi(int group, bool first) const { return first && rule_->NeedShowBoss(group) ? TishiType::Boss : TishiType::None; }

private:
    std::unique_ptr<GroupLevelRuleInterface> rule_;
    std::vector<MapInfo> maps_;
    MapInfo map_;
    SubLevelMapEvent lots_, besideBoss_, oneBoss_, twoBosses_;
};

}  // namespace Vantorel::SubLevel
