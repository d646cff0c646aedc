#include "engine/animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Time.h"

namespace engine {

REGISTER_DATA_ASSET_IN(AnimatorGraph, "animators/")
REGISTER_COMPONENT(Animator)

namespace {
std::vector<Animator*> animators;
constexpr int MOST_CHANGES = 8;  // maximum number of transitions in a frame, so that two states that lead to each other don't hang the game
}  // namespace

const AnimatorState* AnimatorGraph::Find(std::string_view name) const {
    for (const AnimatorState& state : states)
        if (state.name == name) return &state;
    return nullptr;
}

bool AnimatorGraph::Knows(std::string_view parameter) const {
    return std::any_of(transitions.begin(), transitions.end(),
                       [&](const AnimatorTransition& t) { return t.trigger == parameter || t.parameter == parameter; });
}

void Animator::Set(std::string_view name, int value) {
    if (graph && !graph->Knows(name) && reported_.emplace(name, true).second) LogWarningAt(this, "has no parameter \"{}\"", name);
    parameters_[std::string(name)] = value;
}

const std::string& Animator::StateName() const {
    static const std::string none;
    return state_ ? state_->name : none;
}

void Animator::Play(std::string_view name) {
    const AnimatorState* state = graph ? graph->Find(name) : nullptr;
    if (!state) return LogWarningAt(this, "has no state \"{}\"", name);
    Enter(*state, 0);
}

void Animator::Enter(const AnimatorState& state, float blend) {
    before_ = blend > 0 ? state_ : nullptr;
    timeBefore_ = time_;
    blend_ = blend;
    blended_ = 0;
    state_ = &state;
    time_ = 0;
    isOver_ = false;
}

bool Animator::TakeTransition() {
    for (const AnimatorTransition& transition : graph->transitions) {
        if (!transition.from.empty() ? transition.from != state_->name : transition.to == state_->name && transition.trigger.empty()) continue;
        if (transition.atEnd && !isOver_) continue;
        if (!transition.trigger.empty() && parameters_[transition.trigger] == 0) continue;
        if (!transition.parameter.empty() && parameters_[transition.parameter] != transition.equals) continue;
        const AnimatorState* next = graph->Find(transition.to);
        if (!next) continue;
        if (!transition.trigger.empty()) parameters_[transition.trigger] = 0;
        Enter(*next, transition.blend);
        return true;
    }
    return false;
}

void Animator::Advance(float seconds) {
    if (!graph || !state_) return;
    for (int changes = 0; changes < MOST_CHANGES && TakeTransition(); ++changes) {}
    AssetRef<AnimationClip> clip = state_->clip;
    float before = time_, now = before + seconds * speed * state_->speed;
    bool wasOver = isOver_;
    time_ = now;
    if (!clip) {
        isOver_ = true;
        return;
    }
    if (time_ >= clip->length) {
        isOver_ = true;
        time_ = clip->loops && clip->length > 0 ? std::fmod(time_, clip->length) : clip->length;
    }
    blended_ += seconds;
    float weight = blend_ > 0 ? Clamp01(blended_ / blend_) : 1;
    if (before_ && before_->clip && weight < 1) before_->clip->Pose(GetObject(), std::min(timeBefore_, before_->clip->length));
    clip->Pose(GetObject(), time_, weight);
    if (now > before && (clip->loops || !wasOver)) clip->Call(GetObject(), before, now);
}

void Animator::OnEnabled() {
    animators.push_back(this);
    const AnimatorState* first = graph ? graph->Find(graph->start) : nullptr;
    if (!first && graph && !graph->states.empty()) first = &graph->states.front();
    if (first) Enter(*first, 0);
}
void Animator::OnDisabled() { std::erase(animators, this); }

void Animator::AdvanceAll() {
    auto all = animators;
    for (Animator* animator : all)
        if (animator->IsActiveAndEnabled()) animator->Advance(animator->usesUnscaledTime ? Time::UnscaledDelta() : Time::Delta());
}

}  // namespace engine
