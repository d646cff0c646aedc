// Runs functions on worker threads. When a function has ended, calls its callback on the main thread, in the next frame.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/system/WorkerPool.h"

namespace Vantorel {

/// A function that runs on a worker thread, with its callbacks. The manager does not set `done` and `error`: they are for the caller's own use.
struct ThreadTask {
    using Action = std::function<void(ThreadTask&)>;
    using Failure = std::function<void(ThreadTask&, const std::string& error)>;

    uint32_t id = 0;
    Action action;     ///< called on a worker thread
    Action OnSuccess;  ///< called on the main thread when `action` has ended without an exception
    Failure OnFailure;
    bool done = false;
    std::string error;

    bool IsDone() const { return done; }
};

/// Runs functions on worker threads. Call the manager itself only on the main thread.
class ThreadJobManager {
public:
    static void Init();
    /// Returns the manager; null, with an error in the log, before `Init` was called.
    static ThreadJobManager* Inst();
    static void Destroy();

    std::shared_ptr<ThreadTask> AddJob(ThreadTask::Action action, ThreadTask::Action onSuccess = {}, ThreadTask::Failure onFailure = {});
    /// Adds a job without callbacks. The caller has to check itself whether the job has ended.
    void AddJob(std::shared_ptr<engine::TaskJob> job) { engine::Workers().AddTask(std::move(job)); }
    /// Called every frame. Calls the callbacks of the jobs that have ended since the last call; the job that was added last comes first. A no-op if
    /// there is no manager.
    static void OnUpdate();
    /// Blocks until all functions that `AddJob` has received have ended, and calls their callbacks. Doesn't wait for jobs of the type `TaskJob`.
    void WaitForCompletion();

private:
    class Job;
    std::vector<std::shared_ptr<Job>> jobs_;
    uint32_t nextId_ = 0;
};

}  // namespace Vantorel
