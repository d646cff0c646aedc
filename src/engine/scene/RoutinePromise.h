// Implements the coroutines of Routine.h, which includes this file. How routines are kept and resumed: RoutineRunner.h.
#pragma once

#include "engine/scene/Time.h"

namespace engine {

/// What a suspended routine waits for. `kind` says which of the other fields is used.
struct RoutineWait {
    enum class Kind { Frame, Time, RealTime, EndOfFrame, Condition, Routine };
    Kind kind = Kind::Frame;
    double until = 0;  ///< for `Kind::Time` and `Kind::RealTime`: when the wait ends, in seconds of `Time::ExactNow` or `Time::Real`
    std::function<bool()> isOver;  ///< for `Kind::Condition`: returns true once the wait is over
    std::shared_ptr<RoutineState> other;  ///< for `Kind::Routine`: the routine that must end first
};

/// A started routine. It may await other routines directly (`co_await Walk()`), which then run as a part of it. `leaf` is the innermost of them,
/// which is resumed when the wait is over.
struct RoutineState {
    explicit RoutineState(Routine routine) : root(std::move(routine)), leaf(root->Get()) {}

    std::optional<Routine> root;  ///< the coroutine that was started; reset once it has ended, which destroys its locals
    std::coroutine_handle<> leaf;
    RoutineWait wait;
    int64_t frame = 0;  ///< `Time::Frame` when the wait began
    /// How many passes over all routines the `RoutineRunner` had begun when the wait began. A condition isn't tested again in the same pass.
    int64_t pass = 0;
    Ref<Component> owner;
    bool isOnStack = false;  ///< true while the routine's code or wait condition runs: the coroutine can't be destroyed then
    bool isStopped = false;
    std::exception_ptr failure;  ///< the exception that ended the routine, or null
    std::vector<std::shared_ptr<RoutineState>> waiters;  ///< other started routines that wait until this one has ended

    bool IsRunning() const { return root.has_value() && !isStopped; }
};

struct Routine::promise_type {
    RoutineState* state = nullptr;
    std::coroutine_handle<> awaiter;  ///< the routine that awaits this one directly; null if none does
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }

    /// Runs when a routine has reached its end. If another routine awaits it directly, that one normally goes on immediately.
    struct End {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(Frame frame) noexcept {
            promise_type& promise = frame.promise();
            if (!promise.awaiter || promise.state->isStopped) {  // a routine may stop itself after its last `co_await`
                promise.state->failure = promise.failure;
                return std::noop_coroutine();
            }
            promise.state->leaf = promise.awaiter;
            return promise.awaiter;
        }
        void await_resume() noexcept {}
    };
    End final_suspend() noexcept { return {}; }

    // --- What can be awaited ---

    struct Wait {
        RoutineState* state;
        RoutineWait wait;
        bool isOver = false;
        /// Returns true if the routine can go on immediately, for example because the condition of an `Until` is already true. Always false for a
        /// stopped routine, because it must end here.
        bool await_ready() const { return isOver && !state->isStopped; }
        void await_suspend(std::coroutine_handle<> frame) {
            state->leaf = frame;
            state->wait = std::move(wait);
        }
        void await_resume() {}
    };
    Wait await_transform(NextFrame) { return {state, {}}; }
    Wait await_transform(EndOfFrame) { return {state, {RoutineWait::Kind::EndOfFrame}}; }
    Wait await_transform(Seconds time) { return {state, {RoutineWait::Kind::Time, Time::ExactNow() + time.seconds}}; }
    Wait await_transform(RealSeconds time) { return {state, {RoutineWait::Kind::RealTime, Time::Real() + time.seconds}}; }
    Wait await_transform(Until until) {
        bool isOver = until.condition();
        return {state, {RoutineWait::Kind::Condition, 0, std::move(until.condition)}, isOver};
    }
    Wait await_transform(While during) {
        return await_transform(Until{[condition = std::move(during.condition)] { return !condition(); }});
    }
    Wait await_transform(CustomWait& custom) {
        custom.Begin();
        bool isOver = !custom.KeepWaiting();
        return {state, {RoutineWait::Kind::Condition, 0, [&custom] { return !custom.KeepWaiting(); }}, isOver};
    }
    /// For a temporary `CustomWait`. The temporary object lives until the routine goes on, so the wait may refer to it.
    Wait await_transform(CustomWait&& custom) { return await_transform(custom); }
    Wait await_transform(const RoutineHandle& handle) {
        const auto& other = handle.State();
        bool hasEnded = !other || !other->root;
        if (other && hasEnded && other->isStopped) state->isStopped = true;  // waiting for a stopped routine stops this one, too
        return {state, {RoutineWait::Kind::Routine, 0, nullptr, other}, hasEnded};
    }
    template <Awaitable T>
    Wait await_transform(T operation) {
        return {state, {RoutineWait::Kind::Condition, 0, [operation = std::move(operation)] { return operation.IsDone(); }}};
    }
    template <Awaitable T>
    Wait await_transform(std::shared_ptr<T> operation) {
        return {state, {RoutineWait::Kind::Condition, 0, [operation = std::move(operation)] { return operation->IsDone(); }}};
    }

    struct Child {
        Routine routine;
        bool await_ready() { return false; }
        std::coroutine_handle<> await_suspend(Frame frame) {
            promise_type &own = frame.promise(), &child = routine.Get().promise();
            if (own.state->isStopped) return std::noop_coroutine();  // a stopped routine ends at any `co_await`, so at this one, too
            child.state = own.state;
            child.awaiter = frame;
            own.state->leaf = routine.Get();
            return routine.Get();
        }
        void await_resume() {
            if (routine.Get().promise().failure) std::rethrow_exception(routine.Get().promise().failure);
        }
    };
    Child await_transform(Routine routine) { return {std::move(routine)}; }
};

}  // namespace engine
