// The table of tasks; and `Condition`, which is true when an event counter of the player has reached a target. Tasks and features have such
// conditions.
#pragma once

#include "archive/tables/ItemBuffGroup.h"

namespace cfg::Task {

struct Condition {
    std::string Query;  ///< key of the event counter (EventRecord.h) that has to reach `Target`; "0" if the condition is always true
    RecTime Time = RecTime::Global;
    RecVal Val = RecVal::Sum;
    float Target = 0;  ///< value that the event counter has to reach; 0 if the condition is always true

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
    std::string Link;  ///< id of the panel where the player can do the task; empty if there is none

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
    /// Returns the tasks of a type; throws if there are none. `group`: 0 for all tasks of the type, else only the tasks with this `SubGroup`.
    const std::vector<const TaskEntry*>& Get(TaskType type, int group) const;

private:
    mutable std::map<std::pair<TaskType, int>, std::vector<const TaskEntry*>> byType_;  ///< the lists for `Get`, which fills them
};

}  // namespace cfg::Task
