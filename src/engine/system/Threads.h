// Work on other threads, and the way back to the main one. Nothing else of the engine may be called from a worker.
#pragma once

#include <atomic>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/system/WorkerPool.h"

namespace engine {

/// Runs at the start of the next frame, in order of arrival. From any thread.
void RunOnMain(std::function<void()> callback);

/// A task and its result. It runs once: on a worker, or where its result is needed before a worker has begun.
template <class T>
class WorkerTask : public TaskJob {
public:
    /// True for the one that may run or drop it.
    bool Claim() { return !isClaimed_.exchange(true); }
    virtual void Run() = 0;

    void DoThreadedWork() final {
        if (!Claim()) return;
        Run();
        if (whenDone) RunOnMain(std::move(whenDone));
        finished.Trigger();
    }

    struct Nothing {};
    std::conditional_t<std::is_void_v<T>, Nothing, T> result{};
    std::exception_ptr problem;
    ThreadEvent finished{ThreadEvent::Kind::AllWaits};
    std::function<void()> whenDone;

private:
    std::atomic<bool> isClaimed_ = false;
};

/// Work handed to a worker. Its result, or its exception, arrives at the start of a frame or at `Join`.
/// Whoever drops it waits for work that has begun; other work is then never done.
template <class T>
class WorkerOperation {
public:
    explicit WorkerOperation(std::shared_ptr<WorkerTask<T>> task) : task_(std::move(task)) {}
    WorkerOperation(const WorkerOperation&) = delete;
    ~WorkerOperation() {
        if (isDone_) return;
        if (task_->Claim()) RetractFromWorkers(*task_);
        else task_->finished.Wait();
    }

    bool IsDone() const { return isDone_; }
    /// Waits; then the result, if there is one. Throws what the work threw.
    std::add_lvalue_reference_t<T> Join() {
        if (!isDone_) {
            if (task_->Claim()) {  // else the main thread would wait behind the long jobs of others
                RetractFromWorkers(*task_);
                task_->Run();
            } else {
                task_->finished.Wait();
            }
            isDone_ = true;
        }
        if (task_->problem) std::rethrow_exception(task_->problem);
        if constexpr (!std::is_void_v<T>) return task_->result;
    }

private:
    template <class F>
    friend auto RunOnWorker(F work);

    std::shared_ptr<WorkerTask<T>> task_;
    bool isDone_ = false;
};

template <class F>
auto RunOnWorker(F work) {
    using Result = std::invoke_result_t<F>;
    struct Task final : WorkerTask<Result> {
        explicit Task(F given) : work(std::move(given)) {}
        void Run() override {
            try {
                if constexpr (std::is_void_v<Result>) (*work)();
                else this->result = (*work)();
            } catch (...) {
                this->problem = std::current_exception();
            }
            work.reset();  // what it holds ends before anybody hears of the result
        }
        std::optional<F> work;
    };
    auto task = std::make_shared<Task>(std::move(work));
    auto operation = std::make_shared<WorkerOperation<Result>>(task);
    task->whenDone = [weak = std::weak_ptr(operation)] {
        if (auto kept = weak.lock()) kept->isDone_ = true;
    };
    Workers().AddTask(std::move(task));
    return operation;
}

/// By the engine, at the start of a frame.
void RunMainCallbacks();

}  // namespace engine
