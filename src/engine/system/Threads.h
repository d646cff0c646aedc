// Runs work on other threads, and brings results back to the main thread:
//
//     auto sum = RunOnWorker([numbers] { return SlowSum(numbers); });   // on the main thread, which goes on immediately
//     co_await sum;
//     Use(sum->Join());
//
// Work on a worker must not touch objects, assets or other state of the engine. It may use functions that only work on their arguments, such as those
// for JSON, and whatever is allowed from any thread, such as the log and `RunOnMain`.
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

/// Calls `callback` on the main thread, at the start of the next frame. Callbacks keep their order. May be called from any thread.
void RunOnMain(std::function<void()> callback);

/// The work of a `WorkerOperation`, and its result. Runs at most once: on a worker, or in `Join` if no worker has begun it by then.
template <class T>
class WorkerTask : public TaskJob {
public:
    /// Returns true to the first caller only, which may then run the task or drop it.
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

/// Work that `RunOnWorker` has given to a worker. Wait for it in a routine (`co_await`), or ask `IsDone`; then `Join` returns the result.
///
/// Dropping the last pointer to the operation cancels the work if it hasn't begun. If it's running, the thread that drops the pointer waits until it
/// ends.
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

    bool IsDone() const { return isDone_; }  ///< true once the work is done; changes only at the start of a frame or in `Join`
    /// Returns the result. If the work isn't done yet, waits for it, or does it on this thread if no worker has begun. Throws the exception that
    /// ended the work.
    std::add_lvalue_reference_t<T> Join() {
        if (!isDone_) {
            if (task_->Claim()) {  // not begun: done here, instead of waiting until the workers have done other jobs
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

/// Runs a function on a worker thread, and returns a shared pointer to its `WorkerOperation`. Keep the pointer until the work is done: dropping it
/// earlier cancels the work or, if it has begun, waits until it ends. Call this on the main thread, and drop the pointer there, too.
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
            work.reset();  // destroys what the function has captured before the result is reported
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

/// Calls the callbacks of `RunOnMain`. Called by the engine at the start of a frame.
void RunMainCallbacks();

}  // namespace engine
