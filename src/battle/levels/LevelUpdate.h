// Fetches newer levels from the content server. Players can get different sets of levels. First the list of these sets is fetched, then the list of
// the levels in the player's set, then the layouts that have changed.
//
// Fetched files replace those in use only when all have arrived and can be read. If the player gets another set, the game changes to it then, or at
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

    std::string plan_;  ///< folder of the set of levels that the game uses after the update
    std::vector<std::string> ready_;  ///< fetched files that will replace those in use
    int loadingCnt_ = 0;  ///< number of level layouts that have not arrived yet
};

}  // namespace Vantorel
