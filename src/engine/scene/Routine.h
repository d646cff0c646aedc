// Routines: work that lasts several frames, written as one function (a coroutine). A component starts and owns them.
//
//     Routine Boss::Appear(float wait) {           // parameters by value; never a capturing lambda
//         co_await Seconds(wait);
//         auto hold = bricks->remainEvent.Take();  // a local: destroyed however the routine ends
//         co_await MoveTo(transform, target, 0.3f);
//         co_await Walk();                         // another routine of the same component
//     }
//     Start(Appear(0.5f));                         // runs up to the first wait inside this call
//
// A routine is stopped when its component is destroyed or its object deactivated, but not when the component is disabled. It then ends at its current
// wait, or, if its own code is running, at the next `co_await`. Its locals are destroyed.
//
// A routine can also wait until another started routine has ended: `co_await handle`, with the handle that `Start` has returned. If the other routine
// is stopped, the waiting one is stopped, too. If the other routine ends by itself or by an exception, the waiting one goes on.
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

/// Base class for waits of your own, which a routine can `co_await`. `KeepWaiting` is called when the wait begins, then once per frame after all
/// `OnFrame`. The routine goes on as soon as `KeepWaiting` returns false.
class CustomWait {
public:
    virtual ~CustomWait() = default;
    /// Called when a wait begins. Override it to reset the object if it is used for several waits, one after the other.
    virtual void Begin() {}
    virtual bool KeepWaiting() = 0;
};

/// A handle with which one can stop a routine, or see whether it is running. The routine goes on if the handle is dropped.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<RoutineState> state) : state_(std::move(state)) {}
    bool IsRunning() const;
    /// Stops the routine if it is running, and all routines that wait for this handle. A routine that stops itself runs on until its
    /// next `co_await`.
    void Stop();
    explicit operator bool() const { return state_ != nullptr; }

    const std::shared_ptr<RoutineState>& State() const { return state_; }

private:
    std::shared_ptr<RoutineState> state_;
};

/// Work that lasts several frames: the return type of coroutine functions. It only runs once it is passed to `Component::Start` or awaited.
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
struct NextFrame {};        ///< waits until the next frame; the routine goes on after all `OnFrame`
struct EndOfFrame {};       ///< waits until the current frame has been drawn
struct Seconds { float seconds; };      ///< waits for seconds of game time (`Time::Scale`), at least until the next frame
struct RealSeconds { float seconds; };  ///< waits for seconds that also pass while the game is paused
struct Until { std::function<bool()> condition; };  ///< waits until `condition` returns true; calls it immediately, then once per frame
struct While { std::function<bool()> condition; };  ///< waits while `condition` returns true; calls it immediately, then once per frame
// clang-format on

/// A type that routines can wait for because it has `bool IsDone() const`, such as a scene load, work of another thread or a tween.
template <class T>
concept Awaitable = requires(const T& operation) {
    { operation.IsDone() } -> std::convertible_to<bool>;
};
// Routines can also await a `CustomWait`, the `RoutineHandle` of a started routine, and another routine itself: `co_await Walk()`.

}  // namespace engine

#include "engine/scene/RoutinePromise.h"
