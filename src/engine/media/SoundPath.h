// A field that names a sound event. Unlike a plain text it is known to the content checker, which lists the names that no event
// answers: in the game they are silent.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Fields.h"

namespace engine {

struct SoundPath {
    std::string path;

    SoundPath() = default;
    SoundPath(std::string path) : path(std::move(path)) {}
    operator std::string_view() const { return path; }
    void Decode() const;  ///< notes the name

    static constexpr bool IS_WRAPPER = true;
    FIELDS(path)
};

}  // namespace engine
