// Wraps the libraries that decode films and music. Only for Film.cpp and MusicStream.cpp. Everything opened here is closed by its destructor.
#pragma once

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
}

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine::decoding {

template <auto free>
struct Freed {
    void operator()(auto* thing) const { free(&thing); }
};
using File = std::unique_ptr<AVFormatContext, Freed<avformat_close_input>>;
using Decoder = std::unique_ptr<AVCodecContext, Freed<avcodec_free_context>>;
using Packet = std::unique_ptr<AVPacket, Freed<av_packet_free>>;
using Frame = std::unique_ptr<AVFrame, Freed<av_frame_free>>;
using Resampler = std::unique_ptr<SwrContext, Freed<swr_free>>;

/// Opens a film or music file. Returns null if it's missing or isn't such a file.
File OpenFile(const std::string& machinePath);

/// The video or the audio stream of an opened file, with its decoder.
struct Stream {
    int index = -1;
    double unit = 0;  ///< length of one unit of the stream's time stamps, in seconds
    Decoder decoder;

    /// Finds the stream of this kind (video or audio) in a file, and opens its decoder. Returns false if there is none, or none that can be
    /// decoded.
    [[nodiscard]] bool Open(AVFormatContext& file, AVMediaType kind);
};

/// Converts decoded sound of any format to the one that the mixer plays: stereo, 16 bits, SAMPLE_RATE sample frames a second.
class ToStereo {
public:
    [[nodiscard]] bool Begin(AVCodecContext& from);
    /// Returns the sound as stereo samples, left and right in turn. They are valid until the next call.
    std::span<const int16_t> Convert(const AVFrame& sound);

private:
    Resampler resampler_;
    std::vector<int16_t> samples_;
};

}  // namespace engine::decoding
