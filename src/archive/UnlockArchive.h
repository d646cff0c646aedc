// The features that the player has unlocked, and the features whose tutorial he still has to finish. Such a tutorial counts as running, also after a
// restart of the game. `UnlockUtil` lists the features by kind.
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
    /// The unlocked features, and the features whose tutorial the player still has to finish.
    engine::OrderedSet<ExternalSystem> unlockedSystem, isGuideSystem;

    /// Starts the tutorials of the features with `SystemUnlockEntry::DefaultUnlock`. No feature has this flag.
    void LoadComplemented();
    bool IsUnlock(ExternalSystem system) const { return unlockedSystem.Contains(system); }
    bool isGuiding(ExternalSystem system) const { return isGuideSystem.Contains(system); }
    void Unlock(ExternalSystem system);
    /// Starts a feature's tutorial: panels show it until `EndGuide` is called. Logs an error and does nothing if the tutorial is already running or
    /// the feature is locked.
    void StartGuide(ExternalSystem system);
    /// Notes in the player record that a feature's tutorial is over. Logs an error and does nothing if the tutorial is not running.
    void EndGuide(ExternalSystem system);

    /// Returns two lists as text, such as "1002;4001|2005": the numbers of the unlocked features, and of the features whose tutorial the player still
    /// has to finish.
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
    /// Returns the feature that has to be unlocked before the panel with the id `panel` can be opened; `None` if it can always be opened. If several
    /// features lead to the panel, returns the one with the lowest number.
    static ExternalSystem SystemOfScreen(std::string_view panel);

    static const cfg::External::SystemUnlockEntry* GetEntry(ExternalSystem system);
    static std::string UnlockHint(ExternalSystem system);
    static bool IsUnlock(ExternalSystem system);
    static bool IsGuiding(ExternalSystem system);
    static void EndGuide(ExternalSystem system);  ///< notes in the player record that the feature's tutorial is over; a no-op if it isn't running

    static LevelType GetLevelType(ExternalSystem system);  ///< returns the type of levels that a game mode has; 0 if `system` is no game mode
    static ExternalSystem ToSystem(LevelType type);
    static ExternalSystem ToSystem(PropTypeNew prop);
};

}  // namespace Vantorel
