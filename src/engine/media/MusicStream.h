// A long piece of music that is read and decoded while it plays. It loops without a gap.
#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/system/Audio.h"

namespace engine {

class MusicStream {
public:
    /// The number of sample frames that are decoded ahead. No more than that may be played between two calls of `Advance`.
    static constexpr size_t AHEAD = 8192;

    /// Returns null if the file is missing or has no sound.
    static std::unique_ptr<MusicStream> Open(const std::string& machinePath);
    virtual ~MusicStream() = default;

    /// Returns the length of the whole piece.
    virtual size_t SampleFrames() const = 0;
    /// Returns a ring buffer with the next sample frames of the piece. A track that loops over it, and calls `Advance`, plays the whole piece.
    virtual std::shared_ptr<const Recording> Ring() const = 0;
    /// To be called when this many more sample frames were played: the next ones take their places in the ring.
    virtual void Advance(size_t heard) = 0;
};

struct SoundEvent;

/// Opens the music of an event that loops and has compressed recordings (.ogg): the recording with the index `choice`, and the wild layer or null.
/// Both are null if the event isn't of this kind. A file that can't be read is null as well, and an error in the log.
std::array<std::unique_ptr<MusicStream>, 2> OpenMusic(const SoundEvent& event, size_t choice);

}  // namespace engine
