// The player's tasks. The player record saves a state for each row of the task table (tables/Tasks.h).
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
    Success = 3,   ///< the task is done, and its reward can be claimed
    Complete = 4,  ///< the reward was claimed
    Closed = 5,    ///< the time for this task is over; only for rookie tasks (tasks for new players)
};
ENUM_NAMES(TaskState, None, Locked, Open, Success, Complete, Closed)

struct TaskData {
    int id = 0;
    TaskState curState = TaskState::None;

    /// Returns the task's row in the task table; null if the table does not contain the task any more. Such a task stays in the player record and is
    /// ignored.
    const cfg::Task::TaskEntry* Entry() const;
    std::string Name() const;
    std::string Description() const;
    std::string GetNumberString() const;  ///< returns the progress towards the task's target, such as "3/5"
    /// Returns the key by which screens sort tasks, highest first: tasks with a claimable reward lead, closed ones come last.
    int FinalPriority() const;
    /// Opens the screen where the player can do the task.
    void LinkToPanel() const;
    bool CheckLink() const;  ///< whether the task has a screen that `LinkToPanel` can open

    int SaveKey() const { return static_cast<int>(curState) + id * 100; }
    static TaskData LoadFromKey(int key) { return {key / 100, static_cast<TaskState>(key % 100)}; }

    /// Whether the task is done and its reward can be claimed. Sets the state of an open task to `Success` if its condition has come true.
    bool CheckSuccess();
    /// Updates the task's state; a daily or weekly task changes only if it restarts. `hasNewDay`, `hasNewWeek`: whether a new day or week has begun
    /// since the last update.
    void OnUpdate(bool hasNewDay, bool hasNewWeek);
    /// Marks the task's reward as claimed, without giving it. Returns false if it can't be claimed.
    bool SetComplete();

    FIELDS(id, curState)

private:
    void TryUnlockAndCheckSuccess();
    void RefrshAndCheckSuccess();
};

/// Gives each state of a task a priority. Screens list the tasks whose state has the highest priority first.
struct EnumHelper {
    static int GetPriority(TaskState state);
};

struct TaskArchive {
    int timestamp = 0;  ///< when `UpdateTasks` was last called, in UTC seconds; shows whether a new day has begun since
    int weekTimestamp = 0;  ///< a time in the week to which the weekly tasks belong, in UTC seconds; not saved on the server
    engine::OrderedMap<int, TaskData> allTasks;  ///< the tasks by their ids

    /// Adds tasks that are new in the task table, and unlocks, closes or restarts tasks when it is time. If a new day has begun, also counts a login
    /// and restarts the daily event counters. Does not save.
    void UpdateTasks();
    /// Returns the tasks of a type. `group`: for rookie tasks (tasks for new players) the day to which they belong; 0 returns all tasks of the type.
    /// Throws if the task table has no such tasks.
    std::vector<TaskData*> AllTasksOfType(TaskType type, int group);
    /// Gives the player a task's reward, marks it as claimed, and saves. Returns false, with an error in the log, if it can't be claimed.
    bool CompleteTask(int id);

    /// Returns `timestamp` and the tasks as text, such as "1767225600|101:10103;205:20502". Each task consists of its id and its `SaveKey`.
    std::string PlainText() const;
    std::string ToString() const;  ///< returns the tasks as compressed text, which `LoadFromString` reads
    static TaskArchive LoadFromString(std::string_view content);

    FIELDS(timestamp, weekTimestamp, allTasks)
};

/// Time limits of the rookie tasks (tasks for new players), and the player's points. The tasks begin when the activity "RookieTask" opens.
struct SevenDayUtils {
    static int FinalTime();  ///< not used, like `IsEnd` and `CountDown`: the rookie tasks last until `FinalDisplayTime`
    static int FinalDisplayTime();  ///< when the rookie tasks end and disappear from the game, in UTC seconds
    static bool IsEnd();
    static bool IsDisplay();
    static int CurrentDay();  ///< number of the current day of the rookie tasks, from 1; a new day begins at 00:00 UTC
    static int CountDown();  ///< not used: seconds until `FinalTime`
    static int TotalPoints();  ///< number of points that the player has got from the rookie tasks
};

}  // namespace Vantorel
