// Adds up everything that sounds.
//
// The game says what it wants to hear, at any time; the audio device asks for the sum from a thread of its own. Changes of loudness
// are spread over one of its requests, about 20 ms, so that nothing clicks.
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

/// One sound on its way.
class Track {
public:
    /// One recording, or two that run in step: `blend` leads from the first to the second.
    std::array<std::shared_ptr<const Recording>, 2> layers;
    std::array<std::unique_ptr<MusicStream>, 2> streams;  ///< of what is too long to hold: its layer is the stream's ring
    float speed = 1;  ///< also the pitch
    bool loops = false;

    std::atomic<float> volume = 1, blend = 0;
    std::atomic<bool> isStopped = false;

private:
    friend class Mixer;
    /// False once it is over.
    bool AddTo(std::span<float> stereo);

    double place_ = 0;
    float heardVolume_ = 0, heardBlend_ = 0;
};

class Mixer {
public:
    std::atomic<float> volume = 1;  ///< of everything

    void Add(std::shared_ptr<Track> track);
    /// Sound that is made while it plays, as a film's: stereo, heard as soon as what was fed before is over.
    void Feed(std::span<const int16_t> stereo);
    void DropFed();

    /// Sums louder than the loudest are rounded off: dozens of hits may meet.
    void Mix(std::span<float> stereo);

private:
    std::mutex lock_;
    std::vector<std::shared_ptr<Track>> tracks_;
    std::deque<int16_t> fed_;
    float heardVolume_ = 1;
};

}  // namespace engine
