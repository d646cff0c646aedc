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
    /// For music: a second, wilder version of the same length, for example for battles with a boss. It plays along silently until the sound's
    /// parameter "Switch" fades over to it. Empty: there is none.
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

/// Holds all sound events and their recordings, and reads each one when it's first needed. Recordings of more than 5 seconds may be freed once nobody
/// plays them.
class SoundLibrary {
public:
    struct Entry {
        SoundLookUp state = SoundLookUp::NotFound;
        SoundEvent event;
    };
    const Entry& Find(std::string_view path);
    /// Returns the recordings of a sound event: `files[choice]`, and the wilder version of the music (`SoundEvent::wild`), or null if there is none.
    /// An unusable file also gives null, with an error in the log.
    std::array<std::shared_ptr<const Recording>, 2> LoadLayers(const SoundEvent& event, size_t choice);

private:
    std::shared_ptr<const Recording> Load(const std::string& file);

    std::map<std::string, Entry, std::less<>> events_;
    std::map<std::string, std::shared_ptr<const Recording>> recordings_;
};

}  // namespace engine
