// The table of the features that unlock with progress: each one's condition, guide and hint. `UnlockArchive` saves which ones are unlocked.
#pragma once

#include "archive/tables/Tasks.h"

namespace cfg::External {

struct SystemUnlockEntry {
    ExternalSystem Type = ExternalSystem::None;
    bool DefaultUnlock = false;  ///< despite its name: the feature's guide runs from the start
    bool NeedGuide = false;
    std::vector<std::string> GuidePath;
    Task::Condition UnlockCondition;
    int Priority = 0;
    std::string HintFormat;  ///< key of the text that says when the feature unlocks; its gap is filled with the condition's target
    std::string Location;  ///< the panel with the feature's entrance

    std::string UnlockHint() const;
    bool IsUnlock() const;
    bool IsGuiding() const;
    /// Whether the feature is still locked although its condition has come true.
    bool NeedUnlock() const { return !IsUnlock() && UnlockCondition.IsTrue(); }
    bool NeedStartGuide() const { return NeedGuide && (IsGuiding() || NeedUnlock()); }
    void StartGuide() const;
    void EndGuide() const;
    void CheckAndUnlock() const;

    FIELDS(Type, DefaultUnlock, NeedGuide, GuidePath, UnlockCondition, Priority, HintFormat, Location)
};

class SystemUnlockEntryTb : public KeyedTable<SystemUnlockEntry, &SystemUnlockEntry::Type> {
public:
    /// Features whose guide runs from the start.
    std::vector<ExternalSystem> DefaultUnlock() const;
    /// Returns all features by the panel with their entrance, highest priority first.
    std::map<std::string, std::vector<const SystemUnlockEntry*>> GuideSystemInPanel() const;
};

}  // namespace cfg::External
