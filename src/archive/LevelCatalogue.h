// The level plans, the levels of the current plan, and the rewards of levels.
//
// A plan is a complete set of levels: a folder with a list of the levels, and a layout file for each level. There can be several plans, so that
// groups of players get different levels. `SceneController` chooses the plan of the player; ask it for levels.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "archive/LevelNumber.h"
#include "archive/tables/ItemBuffGroup.h"

namespace Vantorel::SubLevel {

struct PlanInfo {
    std::string name;  ///< name of the level plan's folder, which is in the folder `PLANS`
    float weight = 0;  ///< how often new players get this level plan, in proportion to the weights of the others
    int mainLineStep = 0;
    FIELDS(name, weight, mainLineStep)
};

/// The folder that has a subfolder for each level plan.
inline constexpr const char* PLANS = "ConfigDatas/RuntimeLoad/";

/// The list of all level plans. A plan is a complete set of levels; each player gets one plan.
struct PlanSelectConfig {
    int64_t timestamp = 0;  ///< version of this list of level plans; a downloaded list replaces the installed one only if it is newer
    std::string path;
    std::vector<PlanInfo> allPaths;

    /// Draws the level plan of a new player at random, by weight, and returns the path of its folder; nothing, with an error in the log, if there
    /// are no plans.
    std::optional<std::string> DrawFolder() const;
    FIELDS(timestamp, path, allPaths)
};

/// The levels of one level plan, in a list for each type of level.
struct RuntimeLoadConfig {
    int64_t timestamp = 0;
    std::string path;
    std::vector<LevelNumber> mainLine, challenge, endless, bonus;  ///< the levels of each type, in the order of play

    /// Returns the levels of a type; null if `type` is not a valid type.
    const std::vector<LevelNumber>* GetLevels(LevelType type) const;
    FIELDS(timestamp, path, mainLine, challenge, endless, bonus)
};

class SubLevelUtil {
public:
    /// Returns the lists of all levels in the player's level plan. They are loaded at the first use.
    static const RuntimeLoadConfig& RTConfig();
    /// Loads the lists of levels again, for example after a change of the level plan.
    static void LoadRTConfig();

    /// Returns the rewards of a challenge level for `stars` stars, 0 to 3. Each star is rewarded only once: stars from earlier battles don't count.
    /// `index`: the level's index among the challenge levels.
    static ItemBuffGroup GetStarRewards(int index, const LevelNumber& level, int stars);
    /// Returns the greatest rewards that a victory in the level can give now: those of all stars of a challenge that the player lacks, or of all
    /// stages of an endless run. Empty for bonus levels, whose coins are collected in the battle. `index`: the level's index among those of its
    /// type.
    static ItemBuffGroup GetVictoryRewards(int index, const LevelNumber& level);
    /// Returns the rewards of a lost battle in a main-line level or an endless run. `factor`: the part of the main-line level that was played, 0 to
    /// 1. `endlessGroup`: number of the last group of waves that the endless run has reached.
    static ItemBuffGroup GetFailRewards(const LevelNumber& level, float factor, int endlessGroup);
};

}  // namespace Vantorel::SubLevel
