// Plays sounds. Each sound is an event, given by its path, as in `Sounds::Play("brick/hit")`; what an event plays is written in a file (form:
// SoundLibrary.h).
//
// Without an audio device nothing is heard, but every sound lasts as long as it would. An unknown path is silent.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/media/SoundLibrary.h"

namespace engine {

enum class SoundState { Playing, Sustaining, Stopped, Starting, Stopping };
ENUM_NAMES(SoundState, Playing, Sustaining, Stopped, Starting, Stopping)

struct SoundVoice;

/// A sound that can be started, changed and stopped. If it's started while it plays, it begins again.
class SoundInstance {
public:
    SoundInstance() = default;
    void Start();
    void Stop(float fadeSeconds = 0.15f);
    SoundState State() const;
    void SetVolume(float volume);
    /// "Switch" fades to another layer of a music: 0 is the calm one, 1 the wild one. "Pitch" takes effect at the next start.
    void SetParameter(std::string_view name, float value);
    explicit operator bool() const { return voice_ != nullptr; }

private:
    friend class Sounds;
    std::shared_ptr<SoundVoice> voice_;
};

class Sounds {
public:
    /// The number of sounds that can play at once. A further one stops the oldest one that doesn't loop.
    static constexpr size_t VOICES = 64;

    static SoundLookUp LookUp(std::string_view path);
    /// Makes a sound without starting it.
    static SoundInstance Make(std::string_view path);
    /// Makes a sound and starts it at once.
    static SoundInstance Play(std::string_view path, float volume = 1);

    /// Mutes the sounds that are playing, and all later ones.
    static void SetMuted(bool isMuted);
    static bool IsMuted();
    /// Returns the volume of everything together: 0 while muted and while the app is in the background, else 1.
    static float Loudness();

    /// Plays a piece of sound that belongs to no event and is produced bit by bit, as that of a film: stereo, SAMPLE_RATE sample frames a second.
    static void Feed(std::span<const int16_t> stereo);
    static void DropFed();  ///< forgets what was fed and not played yet

    /// Returns the paths of all events that were started since the last call. For tests.
    static std::vector<std::string> TakePlayed();

    // Called by the engine.
    static void Begin(bool hasDevice);
    static void Update();
    static void SetPaused(bool isPaused);  ///< silent while the app is in the background
    static void End();
};

}  // namespace engine
