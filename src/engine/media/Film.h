// An opened film: decodes its pictures when they are due, and hands its sound to the mixer a little ahead.
#pragma once

#include <memory>
#include <string>

#include "engine/render/Texture.h"

namespace engine {

class Film {
public:
    /// Shows the first picture. Null when the file is missing or no film.
    static std::unique_ptr<Film> Open(const std::string& machinePath);
    virtual ~Film() = default;

    /// Brings the picture that belongs to this time, in seconds; false once the film is over.
    virtual bool ShowUntil(double time) = 0;
    virtual const Texture& Picture() const = 0;
};

}  // namespace engine
