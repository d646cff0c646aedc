// Sound events: an event is a path, "brick/hit"; what it plays is written in content/sounds/<path>.json.
//
//     { "files": ["brick/hit1", "brick/hit2"], "volume": 0.6, "pitch": [0.95, 1.05], "loops": false, "wild": "" }
//
// Without an audio device everything works silently and in real length. An unknown path is silent.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/scene/Component.h"

namespace engine {

enum class SoundState { Playing, Sustaining, Stopped, Starting, Stopping };
ENUM_NAMES(SoundState, Playing, Sustaining, Stopped, Starting, Stopping)

enum class SoundLookUp { Found, NotFound, Broken };

struct SoundVoice;

/// One sounding of an event; started again, it begins anew.
class SoundInstance {
public:
    SoundInstance() = default;
    void Start();
    void Stop(float fadeSeconds = 0.15f);
    SoundState State() const;
    void SetVolume(float volume);
    /// "Switch": 0 to 1 fades between the two layers of a music; "Pitch" shifts the tone.
    void SetParameter(std::string_view name, float value);
    explicit operator bool() const { return voice_ != nullptr; }

private:
    friend class Sounds;
    std::shared_ptr<SoundVoice> voice_;
};

class Sounds {
public:
    /// At least this many sound at once; then the oldest short one gives way.
    static constexpr int VOICES = 64;

    static SoundLookUp LookUp(std::string_view path);
    static SoundInstance Make(std::string_view path);
    /// Made and started; for sounds that nobody stops.
    static SoundInstance Play(std::string_view path, float volume = 1);
    static void StopAll();

    /// At once, and for all later sounds.
    static void SetMuted(bool isMuted);
    static bool IsMuted();

    /// Paths of all events started since the last call; for tests.
    static std::vector<std::string> TakePlayed();

    /// By the engine.
    static void Begin(bool hasDevice);
    static void Update();
    static void End();
};

/// Plays an event from its object.
class SoundEmitter final : public Component {
public:
    std::string event;
    bool playsWhenEnabled = false;
    float fade = 0.3f;

    void Play();
    void Stop();
    void SetParameter(std::string_view name, float value);
    SoundState State() const { return instance_.State(); }

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

    FIELDS(event, playsWhenEnabled, fade)

private:
    SoundInstance instance_;
};

}  // namespace engine
