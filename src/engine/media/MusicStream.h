// A long piece of music that is read and decoded while it sounds. Its end leads to its start without a seam.
#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/system/Audio.h"

namespace engine {

class MusicStream {
public:
    /// So many moments are in memory; nobody may ask for as many at once.
    static constexpr size_t AHEAD = 8192;

    /// Null when the file is missing or no sound.
    static std::unique_ptr<MusicStream> Open(const std::string& machinePath);
    virtual ~MusicStream() = default;

    /// Of the whole piece.
    virtual size_t Moments() const = 0;
    /// What comes next, as a ring: a track that loops over it hears the whole piece, as long as it says how far it has come.
    virtual std::shared_ptr<const Recording> Ring() const = 0;
    /// So many more moments were heard: others take their places.
    virtual void GoOn(size_t heard) = 0;
};

struct SoundEvent;

/// What an event plays that loops and whose recordings are compressed: the chosen one, and the wild one or null. None at all: they are
/// not, or cannot be read, which is an error in the log.
std::array<std::unique_ptr<MusicStream>, 2> OpenMusic(const SoundEvent& event, size_t choice);

}  // namespace engine
