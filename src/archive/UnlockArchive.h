// Which features the player has unlocked, and which of them a guide is introducing; and `UnlockUtil`, which lists the features by kind.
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
    engine::OrderedSet<ExternalSystem> unlockedSystem, isGuideSystem;  ///< unlocked features; features whose guide is running

    /// Marks the guides that run from the start of the game as running, see `SystemUnlockEntry::DefaultUnlock`.
    void LoadComplemented();
    bool IsUnlock(ExternalSystem system) const { return unlockedSystem.Contains(system); }
    bool isGuiding(ExternalSystem system) const { return isGuideSystem.Contains(system); }
    void Unlock(ExternalSystem system);
    /// Starts a feature's guide, its introduction to the player. Logs an error and does nothing if the feature is locked or the guide already runs.
    void StartGuide(ExternalSystem system);
    /// Ends a feature's guide. Logs an error and does nothing if the guide isn't running.
    void EndGuide(ExternalSystem system);

    /// Returns the numbers of the unlocked features, then those of the features with a running guide: "1002;4001|2005".
    std::string ToString() const;
    static UnlockArchive LoadFromString(std::string_view content);

    FIELDS(unlockedSystem, isGuideSystem)
};

struct UnlockUtil {
    struct Activity {
        ExternalSystem system;
        const char* name;
    };
    /// Returns all activities, in the order in which they open if several are due.
    static const std::vector<Activity>& AllActivitys();
    static const std::vector<ExternalSystem>& AllGameMode();
    static const std::vector<ExternalSystem>& AllTabs();
    static const std::vector<ExternalSystem>& AllCharacters();  ///< the features that are tabs of the character's screen
    /// Whether the game has the screen that the feature leads to. Without it the feature stays locked, whatever its condition says.
    static bool HasScreen(ExternalSystem system);
    /// Returns the feature that has to be unlocked before a screen can be opened; `None` if it can always be opened.
    static ExternalSystem SystemOfScreen(std::string_view panel);

    static const cfg::External::SystemUnlockEntry* GetEntry(ExternalSystem system);
    static std::string UnlockHint(ExternalSystem system);
    static bool IsUnlock(ExternalSystem system);
    static bool IsGuiding(ExternalSystem system);
    static void EndGuide(ExternalSystem system);  ///< no-op if the feature's guide isn't running

    static LevelType GetLevelType(ExternalSystem system);  ///< type of the levels that a game mode plays; 0 if the feature is no game mode
    static ExternalSystem ToSystem(LevelType type);
    static ExternalSystem ToSystem(PropTypeNew prop);
};

}  // namespace Vantorel
