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
    if (!owner.GetObject().IsActive() || owner.dying_) {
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
    return Start(owner, DelayedCall(seconds, std::move(callback)));
}

/// Runs the routine's code up to its next wait or its end.
void RoutineRunner::Resume(std::shared_ptr<RoutineState> state) {
    if (!state->isStopped && !state->failure) {  // otherwise its wait condition has stopped it or thrown an exception
        state->isOnStack = true;
        state->leaf.resume();
        state->isOnStack = false;
        // A routine that ran to its end doesn't count as stopped, even if its code has destroyed its own object.
        if (state->root->Get().done()) state->isStopped = false;
        else if (!state->isStopped) {
            state->frame = Time::Frame();
            state->pass = pass_;
            if (state->wait.kind == RoutineWait::Kind::Routine) state->wait.other->waiters.push_back(state);
            return;
        }
    }
    End(std::move(state));
}

/// Destroys the coroutine with all its locals. Routines that wait for its handle go on, or are stopped, too, if this one was stopped.
void RoutineRunner::End(std::shared_ptr<RoutineState> state) {
    if (!state->root || state->isOnStack) return;  // while its code runs, it can't be destroyed: `Resume` comes back here afterwards
    if (state->failure) Guarded(state->owner.Get(), "a routine", [&] { std::rethrow_exception(state->failure); });
    if (Component* owner = state->owner.Get()) --owner->routines_;
    hasEnded_ = true;
    {
        auto frames = std::exchange(state->root, std::nullopt);  // taken out first: destructors of its locals may start or stop routines
        state->wait = {};
    }
    for (const auto& waiter : std::exchange(state->waiters, {})) {
        if (!waiter->root) continue;
        if (state->isStopped) Stop(waiter);
        else Resume(waiter);
    }
}

void RoutineRunner::Stop(std::shared_ptr<RoutineState> state) {
    if (!state->root || state->isStopped) return;
    state->isStopped = true;
    End(std::move(state));
}

void RoutineRunner::StopAll(Component& owner) {
    size_t count = routines_.size();
    for (size_t i = 0; i < count && owner.routines_ > 0; ++i)
        if (routines_[i]->owner.Id() == owner.InstanceId()) Stop(routines_[i]);
}

/// Evaluates the condition that the routine waits for. Also returns true if the condition has stopped the routine or thrown an exception:
/// then `Resume` ends it.
bool RoutineRunner::TestCondition(RoutineState& state) {
    bool isOver = false;
    state.isOnStack = true;
    try {
        isOver = state.wait.isOver();
    } catch (...) {
        state.failure = std::current_exception();
    }
    state.isOnStack = false;
    return isOver || state.isStopped || state.failure;
}

bool RoutineRunner::IsDue(RoutineState& state) {
    if (!state.IsRunning()) return false;
    bool isLaterFrame = Time::Frame() > state.frame;
    switch (state.wait.kind) {
        case RoutineWait::Kind::Frame: return isLaterFrame;
        case RoutineWait::Kind::Time: return isLaterFrame && Time::HasCome(state.wait.until, Time::ExactNow());
        case RoutineWait::Kind::RealTime: return isLaterFrame && Time::HasCome(state.wait.until, Time::Real());
        case RoutineWait::Kind::Condition: return state.pass < pass_ && TestCondition(state);
        case RoutineWait::Kind::EndOfFrame:
        case RoutineWait::Kind::Routine: return false;
    }
    return false;
}

void RoutineRunner::ResumeDue() {
    ++pass_;
    size_t count = routines_.size();  // routines that start in this loop have already run up to their first wait
    for (size_t i = 0; i < count; ++i)
        if (IsDue(*routines_[i])) Resume(routines_[i]);
    if (hasEnded_) std::erase_if(routines_, [](const auto& state) { return !state->root; });
    hasEnded_ = false;
}

void RoutineRunner::ResumeEndOfFrame() {
    ++pass_;
    size_t count = routines_.size();
    for (size_t i = 0; i < count; ++i) {
        const RoutineState& state = *routines_[i];
        if (state.IsRunning() && state.wait.kind == RoutineWait::Kind::EndOfFrame && state.pass < pass_) Resume(routines_[i]);
    }
}

}  // namespace engine
