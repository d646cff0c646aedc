// What a sound event plays: content/sounds/<path>.json.
//
//     { "files": ["tock"], "volume": 0.35, "pitch": [0.95, 1.05] }
//     { "files": ["music/chapter1_calm"], "wild": "music/chapter1_wild", "loops": true }
#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/system/Audio.h"

namespace engine {

struct SoundEvent {
    std::vector<std::string> files;  ///< recordings; one of them at random
    std::string wild;                ///< a second layer of the same length; the parameter "Switch" leads to it
    float volume = 1;
    std::array<float, 2> pitch{1, 1};  ///< at random between these
    int climbsAfter = 0;  ///< above 0: one tone higher on a five-tone scale after so many plays; a rest leads back to the lowest
    bool loops = false;
    FIELDS(files, wild, volume, pitch, climbsAfter, loops)
};

enum class SoundLookUp { Found, NotFound, Broken };

/// Events and their recordings, each read once. Long recordings are let go when nobody plays them any more.
class SoundLibrary {
public:
    struct Entry {
        SoundLookUp state = SoundLookUp::NotFound;
        SoundEvent event;
    };
    const Entry& Find(std::string_view path);
    /// The chosen recording, and the wild one or null. A missing or broken file is an error in the log, and null.
    std::array<std::shared_ptr<const Recording>, 2> LoadLayers(const SoundEvent& event, size_t choice);

private:
    std::shared_ptr<const Recording> Load(const std::string& file);

    std::map<std::string, Entry, std::less<>> events_;
    std::map<std::string, std::shared_ptr<const Recording>> recordings_;
};

}  // namespace engine
