// The type of fields that hold the path of a sound event, such as "brick/hit". Use it instead of a string: the content checker then reports paths for
// which there is no event, and which would thus be silent in the game.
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
