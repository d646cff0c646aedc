// The level plans, the levels of the current plan, and what levels pay.
//
// A plan is a complete set of levels: a folder with a catalogue and one layout file for each level. There can be several, so that groups of
// players get different levels. `SceneController` chooses the player's plan, and is the place to ask for levels.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "archive/LevelNumber.h"
#include "archive/tables/ItemBuffGroup.h"

namespace Vantorel::SubLevel {

struct PlanInfo {
    std::string name;  ///< name of the level plan's folder, which is in the folder `PLANS`
    float weight = 0;  ///< how likely new players get this level plan, compared with the others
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

    /// Chooses the level plan of a new player at random, by weight, and returns its folder; nothing, with an error in the log, if the list is empty.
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

    /// Returns what a challenge level pays for `stars` stars. Each star pays once: those that the player has from earlier battles don't count.
    /// `index`: the level's index among the challenge levels.
    static ItemBuffGroup GetStarRewards(int index, const LevelNumber& level, int stars);
    /// Returns the most that a victory in the level can pay now: with all stars of a challenge, or all stages of an endless run. `index`: the level's
    /// index among those of its type.
    static ItemBuffGroup GetVictoryRewards(int index, const LevelNumber& level);
    /// Returns what a lost battle pays. `factor`: the share of the level that was played, 0 to 1. `endlessGroup`: the stage that was reached in an
    /// endless run.
    static ItemBuffGroup GetFailRewards(const LevelNumber& level, float factor, int endlessGroup);
};

}  // namespace Vantorel::SubLevel
