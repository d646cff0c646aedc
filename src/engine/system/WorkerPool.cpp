#include "engine/system/WorkerPool.h"

#include <fmt/core.h>

#include <algorithm>
#include <exception>
#include <utility>

namespace engine {

void ThreadEvent::Trigger() {
    {
        std::scoped_lock guard(lock_);
        isTriggered_ = true;
    }
    if (kind_ == Kind::AllWaits) change_.notify_all();
    else change_.notify_one();
}

void ThreadEvent::Wait() {
    std::unique_lock guard(lock_);
    change_.wait(guard, [this] { return isTriggered_; });
    if (kind_ == Kind::OneWait) isTriggered_ = false;
}

void ThreadEvent::Reset() {
    std::scoped_lock guard(lock_);
    isTriggered_ = false;
}

TaskThreadPool::TaskThreadPool(int numThreads) {
    for (int i = 0; i < numThreads; ++i) {
        Worker& worker = *workers_.emplace_back(std::make_unique<Worker>());
        idle_.push_back(&worker);
        worker.thread = std::thread([this, &worker] { Run(worker); });
    }
}

void TaskThreadPool::AddTask(std::shared_ptr<TaskJob> job) {
    {
        std::scoped_lock guard(lock_);
        if (!isEnding_) {
            if (idle_.empty()) {
                queue_.push_back(std::move(job));
            } else {
                Worker* worker = idle_.back();
                idle_.pop_back();
                worker->job = std::move(job);
                worker->wake.Trigger();
            }
            return;
        }
    }
    job->Abandon();
}

bool TaskThreadPool::RetractTask(const TaskJob& job) {
    std::scoped_lock guard(lock_);
    return std::erase_if(queue_, [&](const auto& queued) { return queued.get() == &job; }) > 0;
}

void TaskThreadPool::Run(Worker& worker) {
    // A worker reads its job only after it was woken, because another thread may set it before. If it is woken without a job, the pool ends.
    for (worker.wake.Wait(); worker.job; worker.wake.Wait()) {
        do {
            try {
                worker.job->DoThreadedWork();
            } catch (const std::exception& problem) {
                worker.job->OnError(fmt::format("Message:{}\nStackTrace:", problem.what()));
            }
            worker.job->OnComplete();
        } while (ReturnToPoolOrGetNextJob(worker));
    }
}

bool TaskThreadPool::ReturnToPoolOrGetNextJob(Worker& worker) {
    std::shared_ptr<TaskJob> last;  // declared before the lock, so that it is released after it: the job's destructor may use the pool
    std::scoped_lock guard(lock_);
    last = std::move(worker.job);
    worker.job = nullptr;
    if (queue_.empty()) {
        idle_.push_back(&worker);
        if (isEnding_) worker.wake.Trigger();  // the one of `Destroy` may be lost: two triggers before a `Wait` count as one
        return false;
    }
    worker.job = std::move(queue_.back());
    queue_.pop_back();
    return true;
}

void TaskThreadPool::Destroy() {
    std::vector<std::shared_ptr<TaskJob>> abandoned, atWork;
    {
        std::scoped_lock guard(lock_);
        if (isEnding_.exchange(true)) return;
        abandoned.swap(queue_);
        for (const auto& worker : workers_)
            if (worker->job) atWork.push_back(worker->job);
    }
    for (const auto& job : abandoned) job->Abandon();
    for (const auto& job : atWork) job->Hurry();
    atWork.clear();
    for (const auto& worker : workers_) worker->wake.Trigger();
    for (const auto& worker : workers_) worker->thread.join();
}

namespace {
std::unique_ptr<TaskThreadPool> pool;
}

TaskThreadPool& Workers() {
    constexpr unsigned MOST = 3;
    if (!pool) pool = std::make_unique<TaskThreadPool>(static_cast<int>(std::clamp(std::thread::hardware_concurrency(), 1u, MOST)));
    return *pool;
}

bool RetractFromWorkers(const TaskJob& job) { return pool && pool->RetractTask(job); }

void EndWorkers() {
    if (pool) pool->Destroy();
    pool.reset();
}

}  // namespace engine
