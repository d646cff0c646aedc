// The sets of levels that players can get, the levels of this player's set, and the rewards of levels.
//
// The code calls a set of levels a plan. It is a folder with a list of the levels, and a layout file for each level. There can be several sets, so
// that groups of players get different levels. `SceneController` chooses the player's set; ask it for levels.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "archive/LevelNumber.h"
#include "archive/tables/ItemBuffGroup.h"

namespace Vantorel::SubLevel {

struct PlanInfo {
    std::string name;  ///< name of the folder with this set of levels, inside the folder `PLANS`
    float weight = 0;  ///< chance that a player gets this set of levels, relative to the weights of the other sets
    int mainLineStep = 0;
    FIELDS(name, weight, mainLineStep)
};

/// The folder that has a subfolder for each set of levels.
inline constexpr const char* PLANS = "ConfigDatas/RuntimeLoad/";

/// The list of all sets of levels. Each player gets one of the sets.
struct PlanSelectConfig {
    int64_t timestamp = 0;  ///< version of this list; a downloaded list replaces the installed one only if its number is greater
    std::string path;
    std::vector<PlanInfo> allPaths;

    /// Picks one of the sets of levels at random, by weight, and returns the path of its folder. Returns nothing, with an error in the log, if the
    /// list is empty.
    std::optional<std::string> DrawFolder() const;
    FIELDS(timestamp, path, allPaths)
};

/// A set of levels, with a list for each type of level. Each player plays one of the sets.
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
    /// Returns the set of levels that this player plays. It is loaded at the first use.
    static const RuntimeLoadConfig& RTConfig();
    /// Loads the player's set of levels again, for example after he got another set.
    static void LoadRTConfig();

    /// Returns the rewards for `stars` stars (0 to 3) in a challenge level. Stars that the player already had in this level give nothing, so call
    /// this before the new ones are saved. `index`: the level's index among the challenge levels.
    static ItemBuffGroup GetStarRewards(int index, const LevelNumber& level, int stars);
    /// Returns the most that a victory in this level can give the player now; in a challenge he gets all of it only with three stars. Empty for bonus
    /// levels, whose coins he collects in the battle. `index`: the level's index among the levels of the same type.
    static ItemBuffGroup GetVictoryRewards(int index, const LevelNumber& level);
    /// Returns the rewards of a lost battle in a main-line level or an endless run. `factor`: the part of the main-line level that was played, 0
    /// to 1. `endlessGroup`: number of the group of bricks in which the endless run has ended; only the groups before it are rewarded.
    static ItemBuffGroup GetFailRewards(const LevelNumber& level, float factor, int endlessGroup);
};

}  // namespace Vantorel::SubLevel
