// An opened film (video file). Each picture is decoded when it is due; the sound goes to the mixer a little earlier. To show a film, use
// `VideoPlayer`.
#pragma once

#include <memory>
#include <string>

#include "engine/render/Texture.h"

namespace engine {

class Film {
public:
    static constexpr double SOUND_AHEAD = 0.3;  ///< seconds by which sound is ahead of the pictures: a slow frame then causes no gap

    /// Opens a video file, and decodes its first picture. Returns null if the file is missing or isn't a film.
    static std::unique_ptr<Film> Open(const std::string& machinePath);
    virtual ~Film() = default;

    /// Advances the film to `time`, in seconds since its start: plays its sound, and updates `Picture`. Returns false once the film is over.
    virtual bool ShowUntil(double time) = 0;
    virtual const Texture& Picture() const = 0;
};

}  // namespace engine
