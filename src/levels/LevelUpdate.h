// Fetches newer levels from the content server: the catalogue of plans, the catalogue of a plan, and the layouts that changed.
//
// Everything waits beside the files in use; only when the last one has come, and every one can be read, does it take their place, and
// the game its new plan: at once, but for who is in a battle from the next start on.
#pragma once

#include <string>
#include <vector>

#include "archive/LevelCatalogue.h"

namespace Vantorel {

class LevelUpdate {
public:
    /// Nothing happens while one runs. Ends by itself when something cannot be fetched; the game keeps what it has.
    static void TryUpdatePlan();
    static bool isUpdating();

private:
    using Next = void (LevelUpdate::*)(const std::string& path);

    void Fetch(const std::string& file, Next next);
    void OnPlansFetched(const std::string& path);
    void OnCatalogueFetched(const std::string& path);
    void OnLayoutFetched(const std::string& path);
    void PutInPlace();

    std::string plan_;               ///< folder of the plan to play after this
    std::vector<std::string> ready_; ///< fetched files that are newer than ours
    int loadingCnt_ = 0;             ///< layouts under way
};

}  // namespace Vantorel
