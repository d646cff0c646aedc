// Sounds in memory, and the way to the loudspeakers.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

/// Everything sounds at this rate: so many moments a second.
constexpr int SAMPLE_RATE = 44100;

/// 16 bits a sample; one or two samples a moment, the left side first.
struct Recording {
    int channels = 1;
    std::vector<int16_t> samples;

    size_t Moments() const { return samples.size() / static_cast<size_t>(channels); }
    float Seconds() const { return static_cast<float>(Moments()) / SAMPLE_RATE; }
};

/// From a .wav file of any rate; nothing when it is broken.
[[nodiscard]] std::optional<Recording> DecodeWave(std::string_view bytes);

/// The audio device. It asks for what it shall play next, on a thread of its own.
class Speaker {
public:
    /// Fills all of it: left, right, left, right, ...; 1 is the loudest.
    using Source = std::function<void(std::span<float> stereo)>;

    explicit Speaker(Source source);
    ~Speaker();  ///< from here on the source is not called any more
    /// False when the machine has no device; the source is never called then.
    bool IsOpen() const;

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
