// ClipPlayer: plays animation clips by name, on an object and its descendants. For states with transitions between them, use Animator.h.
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
        float speed = 1;  ///< 1 is normal; a negative speed plays the clip backwards
        bool isOn = false;  ///< true while the clip plays
        /// `time`: position in the clip, in seconds; `weight`: how far the clip is faded in, from 0 to 1; `weightStep`: change of `weight` per
        /// second.
        float time = 0, weight = 1, weightStep = 0;
        float Length() const { return clip ? clip->length : 0; }
        FIELDS(name, clip, speed)
    };

    std::vector<State> clips;  ///< `Play` without a name plays the first one
    /// Name of the clip that starts automatically when this component is first enabled; on a UI widget, each time that the widget is enabled.
    std::string startClip;
    bool usesUnscaledTime = false;

    State* Find(std::string_view name);
    void AddClip(std::string name, AnimationClip* clip);

    /// Plays a clip and stops all others. An empty name means the first clip. If the clip is playing already, it goes on from where it is; call
    /// `Rewind` to let it begin again. Returns false, with a warning, if there is no such clip.
    bool Play(std::string_view name = "");
    /// Plays a clip that gradually replaces the playing ones within `seconds`. Returns false, with a warning, if there is no such clip.
    bool CrossFade(std::string_view name, float seconds = 0.3f);
    /// Plays a clip as soon as no clip of this player is playing. Several queued clips play one after the other.
    void PlayQueued(std::string_view name) { queue_.push_back({std::string(name), 0}); }
    void CrossFadeQueued(std::string_view name, float seconds = 0.3f) { queue_.push_back({std::string(name), seconds}); }
    void Stop();
    void Stop(std::string_view name);
    void Rewind(std::string_view name = "");
    bool IsPlaying(std::string_view name = "") const;
    /// Sets the animated fields to their values at `time` of the clip, without playing it.
    void Pose(std::string_view name, float time);

    void OnEnabled() override;
    void OnDisabled() override;

    /// Called by the engine once per frame: advances the playing clips of all players.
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
