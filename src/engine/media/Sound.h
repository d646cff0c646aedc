// Sound events: an event is a path, "brick/hit"; what it plays is written in a file (SoundLibrary.h).
//
// Without an audio device everything works silently and in real length. An unknown path is silent.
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

/// One sounding of an event; started again, it begins anew.
class SoundInstance {
public:
    SoundInstance() = default;
    void Start();
    void Stop(float fadeSeconds = 0.15f);
    SoundState State() const;
    void SetVolume(float volume);
    /// "Switch": 0 is the calm layer of a music, 1 the wild one; it fades there. "Pitch" counts from the next start.
    void SetParameter(std::string_view name, float value);
    explicit operator bool() const { return voice_ != nullptr; }

private:
    friend class Sounds;
    std::shared_ptr<SoundVoice> voice_;
};

class Sounds {
public:
    /// So many sound at once; then the oldest that does not loop gives way.
    static constexpr size_t VOICES = 64;

    static SoundLookUp LookUp(std::string_view path);
    static SoundInstance Make(std::string_view path);
    /// Made and started; for sounds that nobody stops.
    static SoundInstance Play(std::string_view path, float volume = 1);

    /// At once, and for all later sounds.
    static void SetMuted(bool isMuted);
    static bool IsMuted();
    /// Of everything that sounds: 0 while muted, and while the app is in the background.
    static float Loudness();

    /// Sound that is made while it plays, past all events: stereo, SAMPLE_RATE moments a second.
    static void Feed(std::span<const int16_t> stereo);
    static void DropFed();

    /// Paths of all events started since the last call; for tests.
    static std::vector<std::string> TakePlayed();

    /// By the engine.
    static void Begin(bool hasDevice);
    static void Update();
    static void SetPaused(bool isPaused);  ///< silent while the app is in the background
    static void End();
};

}  // namespace engine
