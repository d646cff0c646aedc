// A long piece of music that is read and decoded while it plays. It loops without a gap.
#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/system/Audio.h"

namespace engine {

class MusicStream {
public:
    /// How many sample frames are decoded before they are played. At most this many may be played between two calls of `Advance`.
    static constexpr size_t AHEAD = 8192;

    /// Opens a music file. Returns null if the file is missing or can't be played.
    static std::unique_ptr<MusicStream> Open(const std::string& machinePath);
    virtual ~MusicStream() = default;

    /// Returns the length of the whole piece of music in sample frames.
    virtual size_t SampleFrames() const = 0;
    /// Returns a ring buffer with the next `AHEAD` sample frames of the music. Play it in a loop, and keep telling `Advance` how much was played: it
    /// replaces that part with the music that follows.
    virtual std::shared_ptr<const Recording> Ring() const = 0;
    /// Call this when `heard` more sample frames were played. They are then replaced in the ring buffer with the next ones of the music.
    virtual void Advance(size_t heard) = 0;
};

struct SoundEvent;

/// Opens the music of a sound event. [0] is the recording `files[choice]`, [1] the wilder version of the music (`SoundEvent::wild`). Each is null if
/// it's missing or can't be streamed. Only compressed files (.ogg) of events that loop can be streamed.
std::array<std::unique_ptr<MusicStream>, 2> OpenMusic(const SoundEvent& event, size_t choice);

}  // namespace engine
