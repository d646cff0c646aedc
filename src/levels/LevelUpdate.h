// Fetches newer levels from the content server. A plan is a complete set of levels, and each player gets one: first the list of plans is fetched,
// then the list of levels of the player's plan, then the layouts that have changed.
//
// Fetched files replace those in use only when all have arrived and can be read. Then the game also changes to its new plan: at once, or at its next
// start if a battle is running.
#pragma once

#include <string>
#include <vector>

#include "archive/LevelCatalogue.h"

namespace Vantorel {

class LevelUpdate {
public:
    /// Starts an update; no-op while one is running. If a file can't be fetched, the update ends, and the game keeps the levels that it has.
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
    std::vector<std::string> ready_; ///< fetched files that are newer than those in use
    int loadingCnt_ = 0;             ///< number of level layouts that have not arrived yet
};

}  // namespace Vantorel
