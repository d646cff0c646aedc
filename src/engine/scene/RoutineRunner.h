// Keeps the routines that were started, and resumes those whose wait has ended, in the order in which they were started. Game code uses
// `Component::Start` and `RoutineHandle` instead.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {

class RoutineRunner {
public:
    RoutineRunner();
    ~RoutineRunner();
    static RoutineRunner& Get();

    RoutineHandle Start(Component& owner, Routine routine);
    RoutineHandle After(Component& owner, float seconds, std::function<void()> callback);
    void Stop(std::shared_ptr<RoutineState> state);
    void StopAll(Component& owner);

    /// Called by `Engine::Frame` after `OnFrame`: resumes the routines whose wait has ended.
    void ResumeDue();
    /// Called by `Engine::Frame` after drawing: resumes the routines that wait for `EndOfFrame`.
    void ResumeEndOfFrame();

    int Count() const { return static_cast<int>(routines_.size()); }

private:
    // `Resume` and `End` take the state by value, because the routine's code may release the last other pointer to it.
    void Resume(std::shared_ptr<RoutineState> state);
    void End(std::shared_ptr<RoutineState> state);
    bool IsDue(RoutineState& state);
    bool TestCondition(RoutineState& state);

    std::vector<std::shared_ptr<RoutineState>> routines_;
    int64_t pass_ = 0;
    bool hasEnded_ = false;  ///< true if `routines_` holds routines that have ended and can be removed
};

}  // namespace engine
