#include "engine/animation/ClipPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Time.h"

namespace engine {

REGISTER_COMPONENT(ClipPlayer)

namespace {
std::vector<ClipPlayer*> players;
}

ClipPlayer::State* ClipPlayer::Find(std::string_view name) {
    for (State& state : clips)
        if (state.name == name || name.empty()) return &state;
    return nullptr;
}

void ClipPlayer::AddClip(std::string name, AnimationClip* clip) {
    State state;
    state.name = std::move(name);
    state.clip = clip;
    clips.push_back(std::move(state));
}

bool ClipPlayer::Play(std::string_view name) { return CrossFade(name, 0); }

bool ClipPlayer::CrossFade(std::string_view name, float seconds) {
    State* next = Find(name);
    if (!next || !next->clip) {
        LogWarningAt(this, "has no clip \"{}\"", name);
        return false;
    }
    for (State& state : clips) {
        if (&state == next) continue;
        if (seconds <= 0) state.isOn = false;
        else state.weightStep = -1 / seconds;
    }
    if (!next->isOn) next->time = next->speed < 0 ? next->Length() : 0;
    next->weight = seconds > 0 && !next->isOn ? 0 : 1;
    next->weightStep = seconds > 0 ? 1 / seconds : 0;
    next->isOn = true;
    return true;
}

void ClipPlayer::Stop() {
    queue_.clear();
    for (State& state : clips) state.isOn = false;
}
void ClipPlayer::Stop(std::string_view name) {
    if (State* state = Find(name)) state->isOn = false;
}
void ClipPlayer::Rewind(std::string_view name) {
    for (State& state : clips)
        if (name.empty() || state.name == name) state.time = state.speed < 0 ? state.Length() : 0;
}
bool ClipPlayer::IsPlaying(std::string_view name) const {
    return std::any_of(clips.begin(), clips.end(), [name](const State& state) { return state.isOn && (name.empty() || state.name == name); });
}
void ClipPlayer::Pose(std::string_view name, float time) {
    State* state = Find(name);
    if (state && state->clip) state->clip->Pose(GetObject(), time);
}

void ClipPlayer::OnEnabled() {
    players.push_back(this);
    if (!std::exchange(hasStarted_, true) && !startClip.empty()) Play(startClip);
}
void ClipPlayer::OnDisabled() { std::erase(players, this); }

void ClipPlayer::AdvanceAll() {
    auto all = players;
    for (ClipPlayer* player : all)
        if (player->IsActiveAndEnabled()) player->Advance(player->usesUnscaledTime ? Time::UnscaledDelta() : Time::Delta());
}

void ClipPlayer::Advance(float seconds) {
    // Clips that fade out are written first, so that the newest one is mixed over them.
    for (bool isFading : {true, false})
        for (size_t i = 0; i < clips.size(); ++i) {
            State& state = clips[i];
            if (!state.isOn || (state.weightStep < 0) != isFading) continue;
            AssetRef<AnimationClip> clip = state.clip;
            float before = state.time, now = before + seconds * state.speed;
            state.time = now;
            state.weight = Clamp01(state.weight + state.weightStep * seconds);
            bool isOver = state.time >= clip->length || state.time <= 0;
            if (clip->loops && clip->length > 0) state.time -= std::floor(state.time / clip->length) * clip->length;
            else if (isOver && (state.speed < 0 || state.time > 0)) {
                // A clip that ends leaves exactly its last pose.
                state.time = state.speed < 0 ? 0 : clip->length;
                state.isOn = false;
            }
            if (isFading && state.weight <= 0) {
                state.isOn = false;
                continue;
            }
            clip->Pose(GetObject(), state.time, isFading ? 1 : state.weight);
            if (!isFading && now > before) clip->Call(GetObject(), before, now);
        }
    if (queue_.empty() || IsPlaying()) return;
    Queued next = queue_.front();
    queue_.pop_front();
    CrossFade(next.name, next.fade);
}

}  // namespace engine
