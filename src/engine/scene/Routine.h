// Routines: work over several frames, written as one function.
//
//     Routine Boss::Appear(float wait) {       // parameters by value; never a capturing lambda
//         co_await Seconds(wait);
//         auto hold = bricks->Hold();          // given back however the routine ends
//         co_await MoveTo(transform, target, 0.3f);
//         co_await Walk();                     // another routine of the same component
//     }
//     Start(Appear(0.5f));                     // the first segment runs inside this call
//
// A running segment always finishes. When its owner was destroyed or its object deactivated, the routine ends at its next
// wait (any `co_await`) and its locals are destroyed. A routine that waits for a stopped one ends with it; behind one that ran
// to its end, or failed with an exception, it goes on.
#pragma once

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class Component;
struct RoutineState;

/// What a waiting routine is asked about, once per frame after the per-frame moments. A true answer to the very first
/// question goes on without a frame between.
class CustomWait {
public:
    virtual ~CustomWait() = default;
    /// Called when a routine begins to wait; one object may serve many waits, one after the other.
    virtual void Begin() {}
    virtual bool KeepWaiting() = 0;
};

/// Tells whether a routine runs, and stops it. Keeping or dropping a handle changes nothing.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<RoutineState> state) : state_(std::move(state)) {}
    bool IsRunning() const;
    /// Takes effect at once, or at the next wait when called from inside the routine. Stopping an ended one does nothing.
    void Stop();
    explicit operator bool() const { return state_ != nullptr; }

    const std::shared_ptr<RoutineState>& State() const { return state_; }

private:
    std::shared_ptr<RoutineState> state_;
};

/// What a coroutine function returns; does nothing until it is started or awaited.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Frame = std::coroutine_handle<promise_type>;

    explicit Routine(Frame frame) : frame_(frame) {}
    Routine(Routine&& other) noexcept : frame_(std::exchange(other.frame_, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (frame_) frame_.destroy();
    }
    Frame Get() const { return frame_; }

private:
    Frame frame_;
};

// --- Waits: `co_await` any of these ---
// clang-format off
struct NextFrame {};
struct EndOfFrame {};       ///< after rendering
struct Seconds { float seconds; };      ///< scaled; never before the next frame
struct RealSeconds { float seconds; };  ///< real time
struct Until { std::function<bool()> condition; };
struct While { std::function<bool()> condition; };
// clang-format on
/// Anything with `bool IsDone() const`: a scene being loaded, work of another thread, a tween.
template <class T>
concept Awaitable = requires(const T& operation) {
    { operation.IsDone() } -> std::convertible_to<bool>;
};
// Also: `co_await wait` with a CustomWait&, `co_await handle` with a RoutineHandle, `co_await OtherRoutine()`.

}  // namespace engine

#include "engine/scene/RoutinePromise.h"
