// Work on other threads, and the way back to the main one. Nothing else of the engine may be called from a worker.
#pragma once

#include <atomic>
#include <exception>
#include <functional>
#include <memory>
#include <thread>
#include <type_traits>

namespace engine {

/// Work that runs on a thread of its own. Its result, or its exception, arrives at the start of a frame or at `Join`.
template <class T>
class WorkerOperation {
public:
    bool IsDone() const { return isDone_; }
    /// Waits; then the result, if there is one. Throws what the work threw.
    std::add_lvalue_reference_t<T> Join() {
        if (thread_.joinable()) thread_.join();
        isDone_ = true;
        if (problem_) std::rethrow_exception(problem_);
        if constexpr (!std::is_void_v<T>) return result_;
    }
    ~WorkerOperation() {
        if (thread_.joinable()) thread_.join();
    }

private:
    template <class F>
    friend auto RunOnWorker(F task);

    std::thread thread_;
    std::atomic<bool> isDone_ = false;
    std::exception_ptr problem_;
    struct Nothing {};
    std::conditional_t<std::is_void_v<T>, Nothing, T> result_{};
};

/// Runs at the start of the next frame, in order of arrival. From any thread.
void RunOnMain(std::function<void()> callback);

template <class F>
auto RunOnWorker(F task) {
    using Result = std::invoke_result_t<F>;
    auto operation = std::make_shared<WorkerOperation<Result>>();
    WorkerOperation<Result>* raw = operation.get();  // joined before it goes
    operation->thread_ = std::thread([raw, weak = std::weak_ptr(operation), task = std::move(task)]() mutable {
        try {
            if constexpr (std::is_void_v<Result>) task();
            else raw->result_ = task();
        } catch (...) {
            raw->problem_ = std::current_exception();
        }
        RunOnMain([weak] {
            if (auto kept = weak.lock()) kept->isDone_ = true;
        });
    });
    return operation;
}

/// By the engine, at the start of a frame.
void RunMainCallbacks();

}  // namespace engine
