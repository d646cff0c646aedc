// Sounds in memory (`Recording`), and the audio device that plays them (`Speaker`). Game code plays sounds with engine/media/Sound.h instead.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

/// Sample frames per second of every `Recording`, and of what `Speaker` plays. A sample frame has one sample for each channel.
constexpr int SAMPLE_RATE = 44100;

/// A sound in memory: uncompressed, with 16 bits per sample, at `SAMPLE_RATE`. With two channels, each sample frame has the left sample first.
struct Recording {
    int channels = 1;
    std::vector<int16_t> samples;

    size_t SampleFrames() const { return samples.size() / static_cast<size_t>(channels); }
    float Seconds() const { return static_cast<float>(SampleFrames()) / SAMPLE_RATE; }
};

/// Decodes the bytes of a .wav file and converts them to `SAMPLE_RATE`. Returns std::nullopt if the file is broken.
[[nodiscard]] std::optional<Recording> DecodeWave(std::string_view bytes);

/// Plays sound on the audio device. While a `Speaker` is open (`IsOpen`), it calls its `Source` for the samples to play next, on a thread of its own.
class Speaker {
public:
    /// A function that provides the next samples. It is called on another thread, and must fill the whole span: left, right, left, right, ..., from
    /// -1 to 1.
    using Source = std::function<void(std::span<float> stereo)>;

    explicit Speaker(Source source);
    ~Speaker();  ///< once it returns, the `Source` function isn't called any more
    /// Returns false if there is no audio device: then nothing is heard, and the `Source` function is never called.
    bool IsOpen() const;

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
