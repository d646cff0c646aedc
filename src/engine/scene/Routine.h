// Routines: work that lasts several frames, written as one function (a coroutine). A component starts and owns them.
//
//     Routine Boss::Appear(float wait) {       // parameters by value; never a capturing lambda
//         co_await Seconds(wait);
//         auto hold = bricks->Hold();          // a local: destroyed however the routine ends
//         co_await MoveTo(transform, target, 0.3f);
//         co_await Walk();                     // another routine of the same component
//     }
//     Start(Appear(0.5f));                     // runs up to the first wait inside this call
//
// A routine is stopped when its component is destroyed or its object deactivated. It then ends at its current wait, or, if its own code is
// running, at the next `co_await`. Its locals are destroyed.
//
// A routine may wait for the handle of another one. If that one is stopped, so is the waiting routine; if it ends by itself or by an
// exception, the waiting routine goes on.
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

/// Base class for waits of your own. `KeepWaiting` is called when the wait begins, then once per frame after all `OnFrame`. The routine goes
/// on as soon as it returns false; at once if that is the first call.
class CustomWait {
public:
    virtual ~CustomWait() = default;
    /// Called when a wait begins. The same object may be used for several waits, one after the other.
    virtual void Begin() {}
    virtual bool KeepWaiting() = 0;
};

/// Tells whether a routine is running, and can stop it. The routine goes on if the handle is dropped.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<RoutineState> state) : state_(std::move(state)) {}
    bool IsRunning() const;
    /// Stops the routine at once; if called by its own code, at the next `co_await`. Does nothing if it has ended.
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
struct Until { std::function<bool()> condition; };  ///< evaluated at once, then once per frame
struct While { std::function<bool()> condition; };  ///< the same, as long as it is true
// clang-format on
/// Anything with `bool IsDone() const`: a scene being loaded, work of another thread, a tween.
template <class T>
concept Awaitable = requires(const T& operation) {
    { operation.IsDone() } -> std::convertible_to<bool>;
};
// Also: `co_await wait` with a CustomWait&, `co_await handle` with a RoutineHandle, `co_await OtherRoutine()`.

}  // namespace engine

#include "engine/scene/RoutinePromise.h"
