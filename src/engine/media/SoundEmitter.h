// Plays a sound event (Sound.h) for its object, and stops it when the object becomes inactive.
#pragma once

#include "engine/media/Sound.h"
#include "engine/scene/ClassRegistry.h"

namespace engine {

class SoundEmitter final : public Component {
public:
    std::string event;
    bool playsWhenEnabled = false;
    float fade = 0.3f;  ///< seconds in which the sound fades out when it's stopped

    void Play();
    void Stop();
    void SetParameter(std::string_view name, float value);
    SoundState State() const { return instance_.State(); }

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

    FIELDS(event, playsWhenEnabled, fade)
    static std::vector<ComponentOperation> Operations() { return {OPERATION(SoundEmitter, Play), OPERATION(SoundEmitter, Stop)}; }

private:
    /// Returns the sound of the field `event`. If that field has changed, the old sound is stopped and replaced.
    SoundInstance& Instance();

    SoundInstance instance_;
    std::string instanceEvent_;
};

}  // namespace engine
