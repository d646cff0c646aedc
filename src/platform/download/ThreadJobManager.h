// Actions for the worker pool whose end is told on the main thread, once a frame.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/system/WorkerPool.h"

namespace Vantorel {

/// What was asked for. `done` and `error` belong to whoever waits for it: the manager sets neither.
struct ThreadTask {
    using Action = std::function<void(ThreadTask&)>;
    using Failure = std::function<void(ThreadTask&, const std::string& error)>;

    uint32_t id = 0;
    Action action;  ///< on a worker
    Action OnSuccess;
    Failure OnFailure;
    bool done = false;
    std::string error;

    bool IsDone() const { return done; }
};

/// All calls on the main thread.
class ThreadJobManager {
public:
    static void Init();
    /// Null, and an error in the log, before `Init`.
    static ThreadJobManager* Inst();
    static void Destroy();

    std::shared_ptr<ThreadTask> AddJob(ThreadTask::Action action, ThreadTask::Action onSuccess = {}, ThreadTask::Failure onFailure = {});
    /// Nothing is told about this one: its owner looks at it.
    void AddJob(std::shared_ptr<engine::TaskJob> job) { engine::Workers().AddTask(std::move(job)); }
    /// Every frame. Of the jobs that ended since the last one, the newest is told first.
    void OnUpdate();
    /// Until every job has been told.
    void WaitForCompletion();

private:
    class Job;
    std::vector<std::shared_ptr<Job>> jobs_;
    uint32_t nextId_ = 0;
};

}  // namespace Vantorel
