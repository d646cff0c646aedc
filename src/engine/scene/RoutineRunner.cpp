#include "engine/scene/RoutineRunner.h"

#include <cassert>

#include "engine/base/Log.h"
#include "engine/scene/Object.h"

namespace engine {

namespace {

RoutineRunner* runner = nullptr;

Routine DelayedCall(float seconds, std::function<void()> callback) {
    co_await Seconds{seconds};
    callback();
}

}  // namespace

double Routine::promise_type::ScaledNow() { return Time::ExactNow(); }

bool RoutineHandle::IsRunning() const { return state_ && state_->IsRunning(); }
void RoutineHandle::Stop() {
    if (state_ && runner) runner->Stop(state_);
}

RoutineRunner::RoutineRunner() {
    assert(!runner);
    runner = this;
}

RoutineRunner::~RoutineRunner() {
    auto left = std::move(routines_);
    for (const auto& state : left) Stop(state);
    runner = nullptr;
}

RoutineRunner& RoutineRunner::Get() { return *runner; }

RoutineHandle RoutineRunner::Start(Component& owner, Routine routine) {
    if (!owner.GetObject().IsActive() || !owner.IsAlive()) {
        LogErrorAt(&owner, "a routine cannot start on an inactive object");
        return {};
    }
    auto state = std::make_shared<RoutineState>(std::move(routine));
    state->owner = &owner;
    state->root->Get().promise().state = state.get();
    ++owner.routines_;
    routines_.push_back(state);
    Resume(state);
    return RoutineHandle(state);
}

RoutineHandle RoutineRunner::After(Component& owner, float seconds, std::function<void()> callback) {
    RoutineHandle handle = Start(owner, DelayedCall(seconds, std::move(callback)));
    if (handle) handle.State()->isDelayedCall = true;
    return handle;
}

/// Runs one segment, up to the next wait or the end.
void RoutineRunner::Resume(const std::shared_ptr<RoutineState>& state) {
    ++state->depth;
    state->leaf.resume();
    --state->depth;
    if (state->isStopped || state->root->Get().done()) return End(state);

    state->frame = Time::Frame();
    state->pass = pass_;
    if (state->wait.kind == RoutineWait::Kind::Routine) state->wait.other->waiters.push_back(state);
}

/// Destroys the frames, and with them all locals. Who waits for it goes on, or ends too when it was stopped.
void RoutineRunner::End(const std::shared_ptr<RoutineState>& state) {
    if (!state->root || state->depth > 0) return;  // a segment on the stack finishes first
    std::exception_ptr failure = state->root->Get().promise().failure;
    if (failure) {
        try {
            std::rethrow_exception(failure);
        } catch (const std::exception& problem) {
            LogException(state->owner.Get(), "a routine", problem);
        }
    }
    auto frames = std::move(state->root);
    state->root.reset();
    hasEnded_ = true;
    if (Component* owner = state->owner.Get()) --owner->routines_;
    frames.reset();  // locals may start, stop or destroy anything

    auto waiters = std::move(state->waiters);
    for (const auto& waiter : waiters) {
        if (!waiter->root) continue;
        if (state->isStopped) Stop(waiter);
        else Resume(waiter);
    }
}

void RoutineRunner::Stop(const std::shared_ptr<RoutineState>& state) {
    if (!state->root || state->isStopped) return;
    state->isStopped = true;
    End(state);
}

template <class F>
void RoutineRunner::StopWhere(Component& owner, F&& which) {
    if (owner.routines_ == 0) return;
    auto all = routines_;
    for (const auto& state : all)
        if (state->owner.Id() == owner.InstanceId() && which(*state)) Stop(state);
}

void RoutineRunner::StopAll(Component& owner) {
    StopWhere(owner, [](const RoutineState&) { return true; });
}
void RoutineRunner::CancelCalls(Component& owner) {
    StopWhere(owner, [](const RoutineState& state) { return state.isDelayedCall; });
}

bool RoutineRunner::IsDue(const RoutineState& state) const {
    bool isLaterFrame = Time::Frame() > state.frame;
    switch (state.wait.kind) {
        case RoutineWait::Kind::Frame: return isLaterFrame;
        case RoutineWait::Kind::Time: return isLaterFrame && Time::ExactNow() >= state.wait.until;
        case RoutineWait::Kind::RealTime: return isLaterFrame && Time::Real() >= state.wait.until;
        case RoutineWait::Kind::Condition: return state.pass < pass_ && state.wait.isOver();
        case RoutineWait::Kind::EndOfFrame:
        case RoutineWait::Kind::Routine: return false;
    }
    return false;
}

void RoutineRunner::ResumeDue() {
    ++pass_;
    size_t count = routines_.size();
    for (size_t i = 0; i < count; ++i) {
        auto state = routines_[i];
        if (!state->IsRunning() || state->depth > 0) continue;
        Guarded(state->owner.Get(), "a routine's wait", [&] {
            if (IsDue(*state)) Resume(state);
        });
    }
    if (hasEnded_) std::erase_if(routines_, [](const auto& state) { return !state->root; });
    hasEnded_ = false;
}

void RoutineRunner::ResumeEndOfFrame() {
    ++pass_;
    size_t count = routines_.size();
    for (size_t i = 0; i < count; ++i) {
        auto state = routines_[i];
        if (state->IsRunning() && state->wait.kind == RoutineWait::Kind::EndOfFrame && state->pass < pass_) Resume(state);
    }
}

}  // namespace engine
