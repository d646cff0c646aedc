// Mixes everything that sounds. Game code plays sounds by Sound.h, which uses this.
//
// Tracks may be added and changed at any time, while the audio device calls `Mix` on a thread of its own, for about 20 ms of sound each time. A
// change of volume is spread over one such call, so that nothing clicks.
#pragma once

#include <array>
#include <atomic>
#include <deque>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

#include "engine/media/MusicStream.h"
#include "engine/system/Audio.h"

namespace engine {

/// A sound that is being played.
class Track {
public:
    /// One recording, or two that are played in step. `blend` says which is heard: 0 the first, 1 the second, between them a mixture.
    std::array<std::shared_ptr<const Recording>, 2> layers;
    std::array<std::unique_ptr<MusicStream>, 2> streams;  ///< for music that is decoded while it plays: then the layer is `MusicStream::Ring`
    float speed = 1;  ///< also the pitch
    bool loops = false;

    std::atomic<float> volume = 1, blend = 0;
    std::atomic<bool> isStopped = false;

private:
    friend class Mixer;
    /// Adds the next part of the sound to what is there. Returns false once the sound is over.
    bool AddTo(std::span<float> stereo);

    double place_ = 0;  ///< in the recording, in sample frames
    float heardVolume_ = 0, heardBlend_ = 0;  ///< these follow `volume` and `blend` gradually
};

class Mixer {
public:
    std::atomic<float> volume = 1;  ///< of everything together

    void Add(std::shared_ptr<Track> track);
    /// Plays a piece of sound that is produced bit by bit, as that of a film. It's stereo, and follows what was fed before without a gap.
    void Feed(std::span<const int16_t> stereo);
    /// Forgets everything that was fed and not played yet.
    void DropFed();

    /// Fills `stereo` with the next part of all sounds. Where their sum is too loud, it's compressed rather than cut off: dozens of hits may
    /// sound together.
    void Mix(std::span<float> stereo);

private:
    std::mutex lock_;
    std::vector<std::shared_ptr<Track>> tracks_;
    std::deque<int16_t> fed_;
    float heardVolume_ = 1;
};

}  // namespace engine
