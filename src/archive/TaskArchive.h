// The player's tasks: one state for each row of the task table.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "archive/tables/Tasks.h"
#include "engine/base/Collections.h"

namespace Vantorel {

enum class TaskState : int32_t {
    None = 0,
    Locked = 1,
    Open = 2,
    Success = 3,   ///< done, reward not claimed
    Complete = 4,  ///< claimed
    Closed = 5,
};
ENUM_NAMES(TaskState, None, Locked, Open, Success, Complete, Closed)

struct TaskData {
    int id = 0;
    TaskState curState = TaskState::None;

    /// Null when the table has lost the row; such a task stays in the record and is passed by.
    const cfg::Task::TaskEntry* Entry() const;
    std::string Name() const;
    std::string Description() const;
    std::string GetNumberString() const;  ///< "3/5"
    /// Screens sort by it, highest first: claimable tasks lead, closed ones end.
    int FinalPriority() const;
    void LinkToPanel() const;
    bool CheckLink() const;

    int SaveKey() const { return static_cast<int>(curState) + id * 100; }
    static TaskData LoadFromKey(int key) { return {key / 100, static_cast<TaskState>(key % 100)}; }

    /// Done by now?
    bool CheckSuccess();
    /// `hasNewDay`, `hasNewWeek`: since the last update.
    void OnUpdate(bool hasNewDay, bool hasNewWeek);
    /// False when there is nothing to claim.
    bool SetComplete();

    FIELDS(id, curState)

private:
    void TryUnlockAndCheckSuccess();
    void RefrshAndCheckSuccess();
};

/// Ranks of the states for the screens.
struct EnumHelper {
    static int GetPriority(TaskState state);
};

struct TaskArchive {
    int timestamp = 0;      ///< last update
    int weekTimestamp = 0;  ///< the counters' week at the last update; in the local file only
    engine::OrderedMap<int, TaskData> allTasks;

    /// Adds new tasks and brings all up to date. Does not save.
    void UpdateTasks();
    std::vector<TaskData*> AllTasksOfType(TaskType type, int group);
    /// Claims the reward.
    bool CompleteTask(int id);

    /// "T|101:10103;205:20502"
    std::string PlainText() const;
    std::string ToString() const;  ///< packed
    static TaskArchive LoadFromString(std::string_view content);

    FIELDS(timestamp, weekTimestamp, allTasks)
};

/// The period of the rookie tasks, from the opening of their activity.
struct SevenDayUtils {
    static int FinalTime();
    static int FinalDisplayTime();
    static bool IsEnd();
    static bool IsDisplay();
    static int CurrentDay();  ///< from 1
    static int CountDown();   ///< seconds
    static int TotalPoints();
};

}  // namespace Vantorel
