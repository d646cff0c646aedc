// Features that open with progress: each one's condition, guide and hint. What is open already stands in the player's record.
#pragma once

#include "archive/tables/Tasks.h"

namespace cfg::External {

struct SystemUnlockEntry {
    ExternalSystem Type = ExternalSystem::None;
    bool DefaultUnlock = false;
    bool NeedGuide = false;
    std::vector<std::string> GuidePath;
    Task::Condition UnlockCondition;
    int Priority = 0;
    std::string HintFormat;  ///< a text that says after what; its gap is the condition's number
    std::string Location;  ///< the panel with the feature's entrance

    std::string UnlockHint() const;
    bool IsUnlock() const;
    bool IsGuiding() const;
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
    /// By panel, highest priority first.
    std::map<std::string, std::vector<const SystemUnlockEntry*>> GuideSystemInPanel() const;
};

}  // namespace cfg::External
