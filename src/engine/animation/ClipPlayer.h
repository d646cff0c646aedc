// Plays clips by name on its object and what stands below.
#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"

namespace engine {

class ClipPlayer final : public Component {
public:
    struct State {
        std::string name;
        AssetRef<AnimationClip> clip;
        float speed = 1;  ///< negative: backwards
        // Run-time:
        bool isOn = false;
        float time = 0, weight = 1, weightStep = 0;
        float Length() const { return clip ? clip->length : 0; }
        FIELDS(name, clip, speed)
    };

    std::vector<State> clips;  ///< in a fixed order
    std::string startClip;     ///< plays by itself at the first enabling; beside a widget, whenever that comes back (`UWidget::OnEnabled`)
    bool usesUnscaledTime = false;

    State* Find(std::string_view name);
    void AddClip(std::string name, AnimationClip* clip);

    /// One that runs already goes on, unless its time was set to 0. Empty name: the first clip. False when there is none.
    bool Play(std::string_view name = "");
    bool CrossFade(std::string_view name, float seconds = 0.3f);
    /// After what plays now.
    void PlayQueued(std::string_view name) { queue_.push_back({std::string(name), 0}); }
    void CrossFadeQueued(std::string_view name, float seconds = 0.3f) { queue_.push_back({std::string(name), seconds}); }
    void Stop();
    void Stop(std::string_view name);
    void Rewind(std::string_view name = "");
    bool IsPlaying(std::string_view name = "") const;
    /// The pose of a time, now and without playing.
    void Pose(std::string_view name, float time);

    void OnEnabled() override;
    void OnDisabled() override;

    /// Phase of the frame, for all players.
    static void AdvanceAll();

    FIELDS(clips, startClip, usesUnscaledTime)

private:
    struct Queued {
        std::string name;
        float fade;
    };
    void Advance(float seconds);

    std::deque<Queued> queue_;
    bool hasStarted_ = false;
};

}  // namespace engine
