// Makes the content of endless and bonus levels: it chooses the maps (chapters and their backgrounds), and makes the layers of bricks.
//
// The bricks come in groups: a new group begins when the field is empty. The callers know which group and round the run has reached, so a battle that
// is continued can use a new generator.
#pragma once

#include <memory>
#include <vector>

#include "levels/GroupRules.h"

namespace Vantorel::SubLevel {

class LevelRuleGenerater {
public:
    /// `seed` decides the order of the maps.
    LevelRuleGenerater(LevelType type, int seed, const SubLevelConfig& config);

    /// Selects and returns the map on which this group of bricks is played. After the last map the first one comes again.
    const MapInfo& ChangeMap(int group);
    bool CheckChangeMap(int group) const { return rule_->NeedChangeMap(group); }

    /// Returns the bricks of the next layer. `group`: number of the group of bricks. `round`: number of the round within the group, from 1. `first`:
    /// whether this layer begins the group. `seed`: random seed of the group's layout; 0: a new random layout each time.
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
