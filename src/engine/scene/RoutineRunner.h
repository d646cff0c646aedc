// Keeps the routines that were started, and resumes those whose wait has ended, in the order in which they were started.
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

    /// Phases of the frame.
    void ResumeDue();
    void ResumeEndOfFrame();

    int Count() const { return static_cast<int>(routines_.size()); }

private:
    // By value: whoever holds the routine may let go of it meanwhile.
    void Resume(std::shared_ptr<RoutineState> state);
    void End(std::shared_ptr<RoutineState> state);
    bool IsDue(RoutineState& state);
    bool Ask(RoutineState& state);

    std::vector<std::shared_ptr<RoutineState>> routines_;
    int64_t pass_ = 0;
    bool hasEnded_ = false;
};

}  // namespace engine
