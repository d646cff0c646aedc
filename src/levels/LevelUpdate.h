// Fetches newer levels from the content server. A plan is a complete set of levels, and each player gets one plan. First the list of plans is
// fetched, then the list of levels of the player's plan, then the layouts that have changed.
//
// Fetched files replace those in use only when all have arrived and can be read. If the player gets another plan, the game changes to it then, or at
// its next start if a battle is running.
#pragma once

#include <string>
#include <vector>

#include "archive/LevelCatalogue.h"

namespace Vantorel {

class LevelUpdate {
public:
    /// Starts an update; no-op while one is running. If a file can't be fetched or read, the update ends, and the game keeps its levels.
    static void TryUpdatePlan();
    static bool isUpdating();

private:
    using Next = void (LevelUpdate::*)(const std::string& path);

    void Fetch(const std::string& file, Next next);
    void OnPlansFetched(const std::string& path);
    void OnCatalogueFetched(const std::string& path);
    void OnLayoutFetched(const std::string& path);
    void PutInPlace();

    std::string plan_;               ///< folder of the set of levels (the plan) that the game uses after the update
    std::vector<std::string> ready_; ///< fetched files that will replace those in use
    int loadingCnt_ = 0;             ///< number of level layouts that have not arrived yet
};

}  // namespace Vantorel
