// Sound events and the recordings that they play. Each event is a file, content/sounds/<path>.json:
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
    /// Paths of recordings below content/sounds, without ".wav" or ".ogg". Each time the event is played, one of them is chosen at random.
    std::vector<std::string> files;
    /// A second recording of the same length, which plays along. The sound's parameter "Switch" fades from the first recording to this one.
    std::string wild;
    float volume = 1;
    std::array<float, 2> pitch{1, 1};  ///< lowest and highest pitch factor; each play takes a random value between them
    /// If above 0, the pitch rises by one tone of a five-tone scale after every `climbsAfter` plays, by two octaves at most. After a second
    /// without a play it begins again with the lowest tone.
    int climbsAfter = 0;
    bool loops = false;
    FIELDS(files, wild, volume, pitch, climbsAfter, loops)
};

enum class SoundLookUp { Found, NotFound, Broken };

/// Holds all sound events and their recordings, and reads each one when it's first needed. Long recordings are freed when nobody plays them.
class SoundLibrary {
public:
    struct Entry {
        SoundLookUp state = SoundLookUp::NotFound;
        SoundEvent event;
    };
    const Entry& Find(std::string_view path);
    /// Returns two recordings of a sound event: the one in `files` with the index `choice`, and the `wild` one, or null if the event has none. If a
    /// file is missing or broken, or the two differ in length, an error is logged and the unusable result is null.
    std::array<std::shared_ptr<const Recording>, 2> LoadLayers(const SoundEvent& event, size_t choice);

private:
    std::shared_ptr<const Recording> Load(const std::string& file);

    std::map<std::string, Entry, std::less<>> events_;
    std::map<std::string, std::shared_ptr<const Recording>> recordings_;
};

}  // namespace engine
