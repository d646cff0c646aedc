// The table of the features that unlock with progress: each one's condition, guide and hint. `UnlockArchive` saves which ones are unlocked.
#pragma once

#include "archive/tables/Tasks.h"

namespace cfg::External {

struct SystemUnlockEntry {
    ExternalSystem Type = ExternalSystem::None;
    bool DefaultUnlock = false;  ///< despite its name: the feature's guide runs from the start of the game
    bool NeedGuide = false;
    std::vector<std::string> GuidePath;
    Task::Condition UnlockCondition;
    int Priority = 0;
    std::string HintFormat;  ///< key of the text that says when the feature unlocks; its gap is filled with the condition's target
    std::string Location;  ///< id of the panel that has the feature's button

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
    /// Returns the features whose guide runs from the start of the game.
    std::vector<ExternalSystem> DefaultUnlock() const;
    /// Returns all features by the panel that has their button, highest priority first.
    std::map<std::string, std::vector<const SystemUnlockEntry*>> GuideSystemInPanel() const;
};

}  // namespace cfg::External
