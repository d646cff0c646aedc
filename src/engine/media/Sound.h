// Plays sounds. Each sound is an event with a path, as in `Sounds::Play("brick/hit")`. A file for each event says which recordings it plays: see
// SoundLibrary.h.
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

/// A sound that can be started, changed and stopped. Starting it while it plays restarts it.
class SoundInstance {
public:
    SoundInstance() = default;
    void Start();
    void Stop(float fadeSeconds = 0.15f);
    SoundState State() const;
    void SetVolume(float volume);
    /// Sets one of two parameters. "Switch" fades between the two versions of a piece of music: 0 is the calm one, 1 the wilder one. "Pitch" is a
    /// factor that takes effect at the next start.
    void SetParameter(std::string_view name, float value);
    explicit operator bool() const { return voice_ != nullptr; }

private:
    friend class Sounds;
    std::shared_ptr<SoundVoice> voice_;
};

class Sounds {
public:
    /// The maximum number of sounds that play at the same time. If another one starts, the oldest sound that doesn't loop is stopped.
    static constexpr size_t VOICES = 64;

    static SoundLookUp LookUp(std::string_view path);
    /// Returns the sound of an event, such as "brick/hit", without starting it.
    static SoundInstance Make(std::string_view path);
    /// Starts the sound of an event, such as "brick/hit", and returns it.
    static SoundInstance Play(std::string_view path, float volume = 1);

    /// Mutes or unmutes all sounds, including those that start later.
    static void SetMuted(bool isMuted);
    static bool IsMuted();
    /// Returns the volume factor for all sounds together: 0 while sounds are muted or the app is in the background, else 1.
    static float Loudness();

    /// Plays sound that belongs to no event and is produced piece by piece, such as the sound of a film. Format: stereo, SAMPLE_RATE sample frames a
    /// second.
    static void Feed(std::span<const int16_t> stereo);
    static void DropFed();  ///< drops all sound that was passed to `Feed` and not played yet

    /// Returns the paths of all sound events that were started since the last call. For tests.
    static std::vector<std::string> TakePlayed();

    // --- Called by the engine ---
    static void Begin(bool hasDevice);
    static void Update();
    static void SetPaused(bool isPaused);  ///< silences all sounds while the app is in the background
    static void End();
};

}  // namespace engine
