// The features that the player has unlocked, and those whose guide (an introduction for the player) is running. `UnlockUtil` lists the features by
// kind.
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
    engine::OrderedSet<ExternalSystem> unlockedSystem, isGuideSystem;  ///< the unlocked features, and those whose guide is running

    /// Marks the guides of some features as running from the start of the game: those with `SystemUnlockEntry::DefaultUnlock`.
    void LoadComplemented();
    bool IsUnlock(ExternalSystem system) const { return unlockedSystem.Contains(system); }
    bool isGuiding(ExternalSystem system) const { return isGuideSystem.Contains(system); }
    void Unlock(ExternalSystem system);
    /// Starts a feature's guide, its introduction to the player. Logs an error and does nothing if the feature is locked or the guide already runs.
    void StartGuide(ExternalSystem system);
    /// Ends a feature's guide, its introduction to the player. Logs an error and does nothing if the guide isn't running or the feature is locked.
    void EndGuide(ExternalSystem system);

    /// Returns two lists as text, such as "1002;4001|2005": the numbers of the unlocked features, and of those whose guide is running.
    std::string ToString() const;
    static UnlockArchive LoadFromString(std::string_view content);

    FIELDS(unlockedSystem, isGuideSystem)
};

struct UnlockUtil {
    struct Activity {
        ExternalSystem system;
        const char* name;
    };
    /// Returns all activities: features such as sign-in calendars, for which the player record contains the time when they opened. If several can
    /// open together, they open in this order.
    static const std::vector<Activity>& AllActivitys();
    static const std::vector<ExternalSystem>& AllGameMode();
    static const std::vector<ExternalSystem>& AllTabs();
    static const std::vector<ExternalSystem>& AllCharacters();  ///< returns the features that are tabs of the character's panel
    /// Whether the game has the panel to which the feature leads, or the feature needs none. Without its panel a feature stays locked, whatever its
    /// condition says.
    static bool HasScreen(ExternalSystem system);
    /// Returns the feature that has to be unlocked before the panel with the id `panel` can be opened; `None` if it can always be opened.
    static ExternalSystem SystemOfScreen(std::string_view panel);

    static const cfg::External::SystemUnlockEntry* GetEntry(ExternalSystem system);
    static std::string UnlockHint(ExternalSystem system);
    static bool IsUnlock(ExternalSystem system);
    static bool IsGuiding(ExternalSystem system);
    static void EndGuide(ExternalSystem system);  ///< ends the feature's guide; a no-op if it isn't running

    static LevelType GetLevelType(ExternalSystem system);  ///< returns the type of levels that a game mode has; 0 if `system` is no game mode
    static ExternalSystem ToSystem(LevelType type);
    static ExternalSystem ToSystem(PropTypeNew prop);
};

}  // namespace Vantorel
