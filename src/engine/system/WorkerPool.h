// The program's few worker threads, and the jobs they take. Most callers want `RunOnWorker` (Threads.h).
//
// There are at most three threads, and no more than the machine has processors. If all are busy, jobs wait in a queue, from which the newest is taken
// first.
#pragma once

#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace engine {

/// Lets threads wait until another one calls `Trigger`. If nobody waits at that moment, the next `Wait` returns immediately. `Kind` says whether a
/// trigger ends only one wait, or all waits until `Reset`.
class ThreadEvent {
public:
    enum class Kind {
        OneWait,  ///< a trigger lets one thread go on: one that is waiting or, if there is none, the next that waits
        AllWaits,  ///< a trigger lets all waiting threads go on, and every later `Wait` returns immediately, until `Reset`
    };
    explicit ThreadEvent(Kind kind = Kind::OneWait) : kind_(kind) {}
    void Trigger();
    void Wait();
    void Reset();

private:
    std::mutex lock_;
    std::condition_variable change_;
    Kind kind_;
    bool isTriggered_ = false;
};

/// A job for the pool. A worker calls `DoThreadedWork`, then `OnError` if that has thrown an exception, and always `OnComplete` at the end. If the
/// pool ends before a worker has taken the job, only `Abandon` is called.
class TaskJob {
public:
    virtual ~TaskJob() = default;
    virtual void DoThreadedWork() = 0;
    virtual void Abandon() {}
    virtual void OnComplete() {}
    virtual void OnError(const std::string& /*error*/) {}
    /// Called when the pool ends while this job is running. The pool waits for it, so the job should end soon. Comes from another thread.
    virtual void Hurry() {}
};

/// A few worker threads and the jobs that wait for them. The newest job is taken first. The program has only one pool: `Workers()`.
class TaskThreadPool {
public:
    explicit TaskThreadPool(int numThreads);
    ~TaskThreadPool() { Destroy(); }
    TaskThreadPool(const TaskThreadPool&) = delete;

    void AddTask(std::shared_ptr<TaskJob> job);
    /// Removes a job from the queue, so that it never runs. False if a worker has already taken it.
    bool RetractTask(const TaskJob& job);
    /// Ends the pool: abandons the jobs in the queue, and returns when the running jobs and all threads have ended. Jobs that are added later are
    /// abandoned immediately.
    void Destroy();

private:
    struct Worker {
        ThreadEvent wake;
        std::shared_ptr<TaskJob> job;  ///< the job that the worker runs or will run next; null while it is idle
        std::thread thread;
    };
    void Run(Worker& worker);
    /// Called when a worker has done its job. Gives it the newest job in the queue and returns true. If the queue is empty, makes the worker idle and
    /// returns false.
    bool ReturnToPoolOrGetNextJob(Worker& worker);

    std::atomic<bool> isEnding_ = false;
    std::vector<std::unique_ptr<Worker>> workers_;
    std::mutex lock_;  ///< guards the workers' jobs and the members below. Never held while a job runs
    std::vector<Worker*> idle_;
    std::vector<std::shared_ptr<TaskJob>> queue_;
};

/// The program's only pool, created at the first call. Main thread only.
TaskThreadPool& Workers();
/// Removes a job from the queue of the program's pool, so that it never runs. False if a worker has already taken it, or if there is no pool.
bool RetractFromWorkers(const TaskJob& job);
/// Ends the program's pool and its threads. Called by the engine at its end.
void EndWorkers();

}  // namespace engine
