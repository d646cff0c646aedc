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
    std::string name;  ///< of the plan's folder, below `PLANS`
    float weight = 0;  ///< how likely new players get this plan, compared with the others
    int mainLineStep = 0;
    FIELDS(name, weight, mainLineStep)
};

/// The folder that holds the folders of all plans.
inline constexpr const char* PLANS = "ConfigDatas/RuntimeLoad/";

/// The list of all plans.
struct PlanSelectConfig {
    int64_t timestamp = 0;  ///< version; a downloaded list replaces the installed one only if it is newer
    std::string path;
    std::vector<PlanInfo> allPaths;

    /// Draws the plan of a new player by weight and returns its folder; nothing, with an error in the log, if the list is empty.
    std::optional<std::string> DrawFolder() const;
    FIELDS(timestamp, path, allPaths)
};

/// The catalogue of one plan: all its levels.
struct RuntimeLoadConfig {
    int64_t timestamp = 0;
    std::string path;
    std::vector<LevelNumber> mainLine, challenge, endless, bonus;  ///< in the order of play

    /// Null if `type` is not a valid type.
    const std::vector<LevelNumber>* GetLevels(LevelType type) const;
    FIELDS(timestamp, path, mainLine, challenge, endless, bonus)
};

class SubLevelUtil {
public:
    /// Returns the catalogue of the current plan, loaded at the first use.
    static const RuntimeLoadConfig& RTConfig();
    /// Loads the catalogue again, for example after a change of plan.
    static void LoadRTConfig();

    // `index`: the level's place in the list of its type.
    /// Returns what a challenge pays for a result of `stars` stars. Each star pays once: those that the player has from earlier battles don't
    /// count.
    static ItemBuffGroup GetStarRewards(int index, const LevelNumber& level, int stars);
    /// Returns the most that a victory pays at the moment: with all stars of a challenge, or the whole way of an endless run.
    static ItemBuffGroup GetVictoryRewards(int index, const LevelNumber& level);
    /// Returns what a lost battle pays. `factor`: the share of the level that was played, 0 to 1. `endlessGroup`: the group of waves that was
    /// reached in an endless run.
    static ItemBuffGroup GetFailRewards(const LevelNumber& level, float factor, int endlessGroup);
};

}  // namespace Vantorel::SubLevel
