// Makes the content of endless and bonus levels: it chooses the maps (chapters and their backgrounds), and makes the bricks.
//
// The bricks come in groups: a new group begins when the field is empty. The callers know which group and round the run has reached, so a battle that
// is continued can use a new generator.
#pragma once

#include <memory>
#include <vector>

#include "battle/levels/GroupRules.h"

namespace Vantorel::SubLevel {

class LevelRuleGenerater {
public:
    /// `type`: endless or bonus. `seed` decides with which map the level begins, and in which order further maps come.
    LevelRuleGenerater(LevelType type, int seed, const SubLevelConfig& config);

    /// Selects and returns the map on which this group of bricks is played. After the last map the first one comes again.
    const MapInfo& ChangeMap(int group);
    bool CheckChangeMap(int group) const { return rule_->NeedChangeMap(group); }

    /// Returns the new bricks of a round. `group`: number of the current group of bricks, from 1. `round`: number of the round within this group,
    /// from 1. `first`: whether the group begins now. `seed`: random seed for the arrangement of the group; 0: a new arrangement each time.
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
