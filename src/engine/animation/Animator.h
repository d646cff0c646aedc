// Animator: a state machine, where each state plays a clip. Code sets parameters (triggers, bools and integers), which cause the transitions from one
// state to another. To play clips by name, use ClipPlayer.h.
//
//     { "start": "Idle", "states": [ { "name": "Idle", "clip": "slime/idle" }, { "name": "Hit", "clip": "slime/hit" } ],
//       "transitions": [ { "to": "Hit", "trigger": "hit", "blend": 0.05 }, { "from": "Hit", "to": "Idle", "atEnd": true } ] }
//
// A transition without "from" leads from every other state to the state "to". If it has a trigger, it can also start "to" anew. When the animator is
// enabled again, it begins with the state "start", but keeps its parameters.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"

namespace engine {

struct AnimatorState {
    std::string name;
    AssetRef<AnimationClip> clip;
    float speed = 1;
    FIELDS(name, clip, speed)
};

/// A change from one state to another. It happens automatically as soon as all its conditions are met.
struct AnimatorTransition {
    std::string from, to;
    std::string trigger;  ///< name of the trigger that must be set, and that the transition resets; empty: no such condition
    std::string parameter;  ///< name of the bool or integer that must have the value `equals`; empty: no such condition
    int equals = 1;  ///< the value that `parameter` must have; for a bool, 1 means true
    bool atEnd = false;  ///< true: the transition also waits until the clip of the current state has reached its end once
    float blend = 0;  ///< seconds during which the new clip gradually replaces the old one
    FIELDS(from, to, trigger, parameter, equals, atEnd, blend)
};

class AnimatorGraph final : public Asset {
public:
    std::string start;
    std::vector<AnimatorState> states;
    std::vector<AnimatorTransition> transitions;

    const AnimatorState* Find(std::string_view name) const;
    bool Knows(std::string_view parameter) const;  ///< whether a transition uses this trigger, bool or integer

    FIELDS(start, states, transitions)
};

class Animator final : public Component {
public:
    AssetRef<AnimatorGraph> graph;
    float speed = 1;
    bool usesUnscaledTime = false;

    /// Enters a state immediately, without a transition. Logs a warning and does nothing if there is no such state.
    void Play(std::string_view state);
    /// Sets a trigger, which can cause a transition. The trigger stays set until a transition uses it, or until `ResetTrigger`.
    void SetTrigger(std::string_view name) { Set(name, 1); }
    void ResetTrigger(std::string_view name) { Set(name, 0); }
    void SetBool(std::string_view name, bool value) { Set(name, value); }
    void SetInt(std::string_view name, int value) { Set(name, value); }
    const std::string& StateName() const;
    /// Advances the animation by this many seconds. With 0, parameters that were just set take effect now, not in the next frame.
    void Advance(float seconds);

    void OnEnabled() override;
    void OnDisabled() override;

    static void AdvanceAll();

    FIELDS(graph, speed, usesUnscaledTime)

private:
    void Set(std::string_view name, int value);
    void Enter(const AnimatorState& state, float blend);
    bool TakeTransition();

    const AnimatorState* state_ = nullptr;
    const AnimatorState* before_ = nullptr;  ///< the previous state, whose pose gradually gives way to the new clip; null if the change is sudden
    float time_ = 0, timeBefore_ = 0, blend_ = 0, blended_ = 0;
    bool isOver_ = false;
    std::map<std::string, int, std::less<>> parameters_;
    std::map<std::string, bool, std::less<>> reported_;  ///< unknown parameters for which a warning was logged
};

}  // namespace engine
