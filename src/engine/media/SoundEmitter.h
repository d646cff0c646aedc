// Plays a sound event from its object.
#pragma once

#include "engine/media/Sound.h"
#include "engine/scene/ClassRegistry.h"

namespace engine {

class SoundEmitter final : public Component {
public:
    std::string event;
    bool playsWhenEnabled = false;
    float fade = 0.3f;  ///< seconds, when it stops

    void Play();
    void Stop();
    void SetParameter(std::string_view name, float value);
    SoundState State() const { return instance_.State(); }

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

    FIELDS(event, playsWhenEnabled, fade)
    static std::vector<ComponentOperation> Operations() { return {OPERATION(SoundEmitter, Play), OPERATION(SoundEmitter, Stop)}; }

private:
    /// Of the event as it is named now.
    SoundInstance& Instance();

    SoundInstance instance_;
    std::string instanceEvent_;
};

}  // namespace engine
