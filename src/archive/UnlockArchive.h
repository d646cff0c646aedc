// Which features are open, and whose introduction runs; and the tables of features by kind.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace cfg::External {
struct SystemUnlockEntry;
}

namespace Vantorel {

struct UnlockArchive {
    engine::OrderedSet<ExternalSystem> unlockedSystem, isGuideSystem;

    /// Features whose introduction runs by default join those that run.
    void LoadComplemented();
    bool IsUnlock(ExternalSystem system) const { return unlockedSystem.Contains(system); }
    bool isGuiding(ExternalSystem system) const { return isGuideSystem.Contains(system); }
    void Unlock(ExternalSystem system);
    // Steps out of order are logged and change nothing.
    void StartGuide(ExternalSystem system);
    void EndGuide(ExternalSystem system);

    /// "1002;4001|2005"
    std::string ToString() const;
    static UnlockArchive LoadFromString(std::string_view content);

    FIELDS(unlockedSystem, isGuideSystem)
};

struct UnlockUtil {
    struct Activity {
        ExternalSystem system;
        const char* name;
    };
    /// In the order in which they are opened.
    static const std::vector<Activity>& AllActivitys();
    static const std::vector<ExternalSystem>& AllGameMode();
    static const std::vector<ExternalSystem>& AllTabs();
    static const std::vector<ExternalSystem>& AllCharacters();
    /// The game has the screen that the feature leads to. Until then the feature stays closed, whatever its condition says.
    static bool HasScreen(ExternalSystem system);
    /// The feature that opens a screen. None: it is always open.
    static ExternalSystem SystemOfScreen(std::string_view panel);

    static const cfg::External::SystemUnlockEntry* GetEntry(ExternalSystem system);
    static std::string UnlockHint(ExternalSystem system);
    static bool IsUnlock(ExternalSystem system);
    static bool IsGuiding(ExternalSystem system);
    static void EndGuide(ExternalSystem system);  ///< if one runs

    static LevelType GetLevelType(ExternalSystem system);  ///< 0 for what is no mode
    static ExternalSystem ToSystem(LevelType type);
    static ExternalSystem ToSystem(PropTypeNew prop);
};

}  // namespace Vantorel
