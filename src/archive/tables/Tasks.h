// The table of tasks; and `Condition`, which tasks and locked features wait for: an event counter of the player has to reach a target.
#pragma once

#include "archive/tables/ItemBuffGroup.h"

namespace cfg::Task {

struct Condition {
    std::string Query;  ///< key of an event counter (EventRecord.h); "0": the condition is always true
    RecTime Time = RecTime::Global;
    RecVal Val = RecVal::Sum;
    float Target = 0;  ///< value that the counter has to reach; 0: the condition is always true

    float GetValue() const;
    float GetPercent() const;  ///< progress towards the target, 0 to 1
    bool IsTrue() const;

    FIELDS(Query, Time, Val, Target)
};

struct DynamicCondition {
    int Id = 0;
    Task::Condition Condition;
    FIELDS(Id, Condition)
};
using DynamicConditionTb = KeyedTable<DynamicCondition, &DynamicCondition::Id>;

struct TaskEntry {
    int Id = 0;
    TaskType Type = TaskType::None;
    int SubGroup = 0;  ///< for rookie tasks (tasks for new players) the day to which the task belongs, else 0
    std::string Comment;
    Condition Complete;
    std::string NameKey, DescriptionKey;
    Vantorel::Rarity Rarity = Vantorel::Rarity::Normal;
    int Priority = 0;
    Item::ItemBuffGroup Award;
    Condition Unlock;
    std::string Link;  ///< the screen where the player can do the task

    float GetPercent() const { return Complete.GetPercent(); }
    float CurrentValue() const { return Complete.GetValue(); }
    float TargetValue() const { return Complete.Target; }
    bool CheckUnlock() const { return Unlock.IsTrue(); }
    bool Success() const { return Unlock.IsTrue() && Complete.IsTrue(); }

    void Resolve(const Tables& tables) { Award.Resolve(tables); }
    FIELDS(Id, Type, SubGroup, Comment, Complete, NameKey, DescriptionKey, Rarity, Priority, Award, Unlock, Link)
};

class TaskTb : public KeyedTable<TaskEntry, &TaskEntry::Id> {
public:
    using KeyedTable::Get;
    /// Returns the tasks of a type. `group`: `SubGroup` of the tasks; 0 returns all of the type.
    const std::vector<const TaskEntry*>& Get(TaskType type, int group) const;

private:
    mutable std::map<std::pair<TaskType, int>, std::vector<const TaskEntry*>> byType_;  ///< the lists that `Get` returns, made at the first use
};

}  // namespace cfg::Task
