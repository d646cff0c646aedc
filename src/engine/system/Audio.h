// Recordings in memory, and the audio device. Game code plays sounds by engine/media/Sound.h instead.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

/// The sample frames per second of every recording, and of what `Speaker` plays. A sample frame has one sample for each channel.
constexpr int SAMPLE_RATE = 44100;

/// Uncompressed sound with 16 bits per sample. With two channels, each sample frame has the left sample first.
struct Recording {
    int channels = 1;
    std::vector<int16_t> samples;

    size_t SampleFrames() const { return samples.size() / static_cast<size_t>(channels); }
    float Seconds() const { return static_cast<float>(SampleFrames()) / SAMPLE_RATE; }
};

/// Decodes a .wav file of any rate. Returns std::nullopt if it is broken.
[[nodiscard]] std::optional<Recording> DecodeWave(std::string_view bytes);

/// The audio device. As long as it exists, it calls its source for the sound to play next, on a thread of its own.
class Speaker {
public:
    /// Must fill the whole span: left, right, left, right, ..., from -1 to 1.
    using Source = std::function<void(std::span<float> stereo)>;

    explicit Speaker(Source source);
    ~Speaker();  ///< after this the source isn't called any more
    /// False if the machine has no audio device: then the source is never called.
    bool IsOpen() const;

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
