// The form of sound events: each one is a file, content/sounds/<path>.json, that says what it plays.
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
    std::vector<std::string> files;  ///< recordings below content/sounds; each play takes one of them at random
    std::string wild;                ///< a second recording of the same length, played in step; the parameter "Switch" fades to it
    float volume = 1;
    std::array<float, 2> pitch{1, 1};  ///< a factor, random between these two
    int climbsAfter = 0;  ///< above 0: every so many plays it sounds one tone higher, on a five-tone scale, until there is a pause
    bool loops = false;
    FIELDS(files, wild, volume, pitch, climbsAfter, loops)
};

enum class SoundLookUp { Found, NotFound, Broken };

/// Holds events and their recordings, and reads each one when it's first needed. Long recordings are freed when nobody plays them.
class SoundLibrary {
public:
    struct Entry {
        SoundLookUp state = SoundLookUp::NotFound;
        SoundEvent event;
    };
    const Entry& Find(std::string_view path);
    /// Returns the recording with the index `choice`, and the wild one or null. A missing or broken file is an error in the log, and null.
    std::array<std::shared_ptr<const Recording>, 2> LoadLayers(const SoundEvent& event, size_t choice);

private:
    std::shared_ptr<const Recording> Load(const std::string& file);

    std::map<std::string, Entry, std::less<>> events_;
    std::map<std::string, std::shared_ptr<const Recording>> recordings_;
};

}  // namespace engine
