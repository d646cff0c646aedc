// The table of the features that unlock with progress: the condition, tutorial and hint of each. `UnlockArchive` saves which features are unlocked.
#pragma once

#include "archive/tables/Tasks.h"

namespace cfg::External {

struct SystemUnlockEntry {
    ExternalSystem Type = ExternalSystem::None;
    bool DefaultUnlock = false;  ///< must be false: it unlocks nothing, but would start the feature's tutorial at each start of the game
    bool NeedGuide = false;
    std::vector<std::string> GuidePath;
    Task::Condition UnlockCondition;
    int Priority = 0;
    std::string HintFormat;  ///< key of the text that names the condition, such as "{0} wins"; {0} becomes the condition's target
    std::string Location;  ///< id of the panel with the feature's button

    std::string UnlockHint() const;
    bool IsUnlock() const;
    bool IsGuiding() const;
    /// Whether the feature has to be unlocked now: it is still locked, but its condition has come true.
    bool NeedUnlock() const { return !IsUnlock() && UnlockCondition.IsTrue(); }
    bool NeedStartGuide() const { return NeedGuide && (IsGuiding() || NeedUnlock()); }
    void StartGuide() const;
    void EndGuide() const;
    void CheckAndUnlock() const;

    FIELDS(Type, DefaultUnlock, NeedGuide, GuidePath, UnlockCondition, Priority, HintFormat, Location)
};

class SystemUnlockEntryTb : public KeyedTable<SystemUnlockEntry, &SystemUnlockEntry::Type> {
public:
    /// Returns the features with the flag `DefaultUnlock`. At present there are none, because the content check refuses this flag.
    std::vector<ExternalSystem> DefaultUnlock() const;
    /// Returns all features, grouped by the id of the panel with their button. In each group, features with a higher priority come first.
    std::map<std::string, std::vector<const SystemUnlockEntry*>> GuideSystemInPanel() const;
};

}  // namespace cfg::External
