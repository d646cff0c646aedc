// Makes the content of endless and bonus levels: it chooses the maps, and makes the groups of bricks layer by layer.
//
// Callers say at which group and round the run is, so a battle that is continued can use a new generator.
#pragma once

#include <memory>
#include <vector>

#include "levels/GroupRules.h"

namespace Vantorel::SubLevel {

class LevelRuleGenerater {
public:
    /// `seed` decides the order of the maps.
    LevelRuleGenerater(LevelType type, int seed, const SubLevelConfig& config);

    /// Makes the map of this group of waves the current one, and returns it. After the last map the first one comes again.
    const MapInfo& ChangeMap(int group);
    bool CheckChangeMap(int group) const { return rule_->NeedChangeMap(group); }

    /// Returns the bricks of the next layer. `group`: number of the group of waves. `round`: within the group, from 1. `first`: the group begins with
    /// this layer. `seed`: random seed of the wave; 0: a new one each time.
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
