// Mixes all sounds that are being played into one stream for the audio device. Game code plays sounds with Sound.h, which uses this.
//
// The audio device calls `Mix` on a thread of its own, for about 20 ms of sound each time. Meanwhile tracks may be added, and their atomic members
// written. A change of volume is spread over one such call, so that nothing clicks.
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
    /// One recording, or two that are played at the same time; the second may be null. `blend` says which is heard: 0 the first, 1 the second,
    /// between them a mixture.
    std::array<std::shared_ptr<const Recording>, 2> layers;
    /// Decoders for long music: while it plays, each stream keeps refilling the recording with the same index in `layers`. Null for recordings that
    /// are in memory as a whole.
    std::array<std::unique_ptr<MusicStream>, 2> streams;
    float speed = 1;  ///< 2 plays twice as fast and an octave higher
    bool loops = false;

    std::atomic<float> volume = 1, blend = 0;
    std::atomic<bool> isStopped = false;

private:
    friend class Mixer;
    /// Adds the next part of this sound to the samples in `stereo`, which already hold the other sounds. Returns false once the sound is over.
    bool AddTo(std::span<float> stereo);

    double place_ = 0;  ///< playback position in `layers`, in sample frames
    float heardVolume_ = 0, heardBlend_ = 0;  ///< the values in use, which follow `volume` and `blend` gradually to avoid clicks
};

class Mixer {
public:
    std::atomic<float> volume = 1;  ///< volume factor for all sounds together

    void Add(std::shared_ptr<Track> track);
    /// Plays sound that is produced piece by piece, such as the sound of a film. Each piece follows the one before without a gap. `stereo`: left and
    /// right in turn, at `SAMPLE_RATE`.
    void Feed(std::span<const int16_t> stereo);
    /// Drops all sound that was passed to `Feed` and not played yet.
    void DropFed();

    /// Fills `stereo` with the next part of all sounds together. If they are too loud together, as when dozens of hits sound at once, the peaks
    /// are compressed rather than cut off.
    void Mix(std::span<float> stereo);

private:
    std::mutex lock_;
    std::vector<std::shared_ptr<Track>> tracks_;
    std::deque<int16_t> fed_;
    float heardVolume_ = 1;
};

}  // namespace engine
