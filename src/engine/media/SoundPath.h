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

    static constexpr bool HAS_TEXT_FORM = true;
    [[nodiscard]] static bool FromText(std::string_view text, SoundPath& sound);
    FIELDS(path)
};

}  // namespace engine
