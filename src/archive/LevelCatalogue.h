// Plans, the levels of a plan, and what levels pay.
//
// A plan is a folder with a catalogue and one layout file for each level. The scene controller picks the plan.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "archive/LevelNumber.h"
#include "archive/tables/ItemBuffGroup.h"

namespace Vantorel::SubLevel {

struct PlanInfo {
    std::string name;
    float weight = 0;
    int mainLineStep = 0;
    FIELDS(name, weight, mainLineStep)
};

/// Where the plans lie.
inline constexpr const char* PLANS = "ConfigDatas/RuntimeLoad/";

struct PlanSelectConfig {
    int64_t timestamp = 0;  ///< version; only a newer copy replaces the installed one
    std::string path;
    std::vector<PlanInfo> allPaths;

    /// Where a new player's plan lies, drawn by weight; nothing, after a line in the log, when the catalogue names none.
    std::optional<std::string> DrawFolder() const;
    FIELDS(timestamp, path, allPaths)
};

struct RuntimeLoadConfig {
    int64_t timestamp = 0;
    std::string path;
    std::vector<LevelNumber> mainLine, challenge, endless, bonus;  ///< in the order of play

    /// Null for a type without a list.
    const std::vector<LevelNumber>* GetLevels(LevelType type) const;
    FIELDS(timestamp, path, mainLine, challenge, endless, bonus)
};

class SubLevelUtil {
public:
    /// The catalogue of the current plan, loaded at the first use.
    static const RuntimeLoadConfig& RTConfig();
    /// After a change of plan.
    static void LoadRTConfig();

    /// What a challenge pays for stars that the player has not had there, up to so many: each star once.
    static ItemBuffGroup GetStarRewards(int index, const LevelNumber& level, int stars);
    /// The most that a victory can pay now. `index`: the level's place in its list.
    static ItemBuffGroup GetVictoryRewards(int index, const LevelNumber& level);
    /// `factor`: the share of the level that was played. `endlessGroup`: the group reached in an endless run.
    static ItemBuffGroup GetFailRewards(const LevelNumber& level, float factor, int endlessGroup);
};

}  // namespace Vantorel::SubLevel
