// The program's few worker threads, and the jobs they take. Most callers want `RunOnWorker` (Threads.h).
//
// There are at most three, and no more than the machine has processors. The worker that went idle last gets the next job. While all
// are busy jobs wait, and the newest goes first.
#pragma once

#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace engine {

/// Wakes threads. A trigger that comes while nobody waits is kept for the next `Wait`.
class ThreadEvent {
public:
    enum class Kind {
        OneWait,   ///< each trigger ends one wait
        AllWaits,  ///< from the trigger on nobody waits, until `Reset`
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

/// `DoThreadedWork`, then `OnError` if that threw, then `OnComplete`: all on the worker. Or else `Abandon`, and nothing more.
class TaskJob {
public:
    virtual ~TaskJob() = default;
    virtual void DoThreadedWork() = 0;
    /// The pool ended before a worker took it.
    virtual void Abandon() {}
    virtual void OnComplete() {}
    virtual void OnError(const std::string& /*error*/) {}
    /// The pool is ending and waits for this job, which is at work: it should come to its end. From another thread.
    virtual void Hurry() {}
};

class TaskThreadPool {
public:
    explicit TaskThreadPool(int numThreads);
    ~TaskThreadPool() { Destroy(); }
    TaskThreadPool(const TaskThreadPool&) = delete;

    void AddTask(std::shared_ptr<TaskJob> job);
    /// Takes a job back that no worker has begun; false when it is too late.
    bool RetractTask(const TaskJob& job);
    /// Abandons what waits, and returns when no thread is left. Jobs that come later are abandoned at once.
    void Destroy();

private:
    struct Worker {
        ThreadEvent wake;
        std::shared_ptr<TaskJob> job;  ///< at work, or handed over
        std::thread thread;
    };
    void Run(Worker& worker);
    /// True when there is a next one.
    bool ReturnToPoolOrGetNextJob(Worker& worker);

    std::atomic<bool> isEnding_ = false;
    std::vector<std::unique_ptr<Worker>> workers_;
    std::mutex lock_;  ///< of the workers' jobs and of what follows; no job runs under it
    std::vector<Worker*> idle_;
    std::vector<std::shared_ptr<TaskJob>> queue_;
};

/// The one pool of the program; it begins with its first use. Main thread only.
TaskThreadPool& Workers();
/// `RetractTask`, without beginning a pool for it.
bool RetractFromWorkers(const TaskJob& job);
/// By the engine, at its end.
void EndWorkers();

}  // namespace engine
