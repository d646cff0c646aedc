// A state machine of clips, driven by triggers, switches and numbers.
//
//     { "start": "Idle", "states": [ { "name": "Idle", "clip": "slime/idle" }, { "name": "Hit", "clip": "slime/hit" } ],
//       "transitions": [ { "to": "Hit", "trigger": "hit", "blend": 0.05 }, { "from": "Hit", "to": "Idle", "atEnd": true } ] }
//
// A transition without "from" leads from every state. Deactivating the object keeps the parameters and begins again with the
// first state.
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

struct AnimatorTransition {
    std::string from, to;
    std::string trigger;         ///< used up by the transition
    std::string parameter;       ///< a switch or a number ...
    int equals = 1;              ///< ... with this value
    bool atEnd = false;          ///< only when the state's clip has ended
    float blend = 0;
    FIELDS(from, to, trigger, parameter, equals, atEnd, blend)
};

class AnimatorGraph final : public Asset {
public:
    std::string start;
    std::vector<AnimatorState> states;
    std::vector<AnimatorTransition> transitions;

    const AnimatorState* Find(std::string_view name) const;
    bool Knows(std::string_view parameter) const;

    FIELDS(start, states, transitions)
};

class Animator final : public Component {
public:
    AssetRef<AnimatorGraph> graph;
    float speed = 1;
    bool usesUnscaledTime = false;

    /// An unknown name warns and changes nothing.
    void Play(std::string_view state);
    /// Stays set until a transition uses it or it is reset.
    void SetTrigger(std::string_view name) { Set(name, 1); }
    void ResetTrigger(std::string_view name) { Set(name, 0); }
    void SetBool(std::string_view name, bool value) { Set(name, value); }
    void SetInt(std::string_view name, int value) { Set(name, value); }
    const std::string& StateName() const;
    /// 0 applies a change at once.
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
    const AnimatorState* before_ = nullptr;
    float time_ = 0, timeBefore_ = 0, blend_ = 0, blended_ = 0;
    bool isOver_ = false;
    std::map<std::string, int, std::less<>> parameters_;
    std::map<std::string, bool, std::less<>> reported_;
};

}  // namespace engine
