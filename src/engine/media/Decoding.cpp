#include "engine/media/Decoding.h"

#include <algorithm>

#include "engine/system/Audio.h"

namespace engine::decoding {

File OpenFile(const std::string& machinePath) {
    av_log_set_level(AV_LOG_QUIET);  // the library logs nothing, since callers log one error themselves
    AVFormatContext* opened = nullptr;
    if (avformat_open_input(&opened, machinePath.c_str(), nullptr, nullptr) != 0) return nullptr;
    File file(opened);
    return avformat_find_stream_info(opened, nullptr) < 0 ? nullptr : std::move(file);
}

bool Stream::Open(AVFormatContext& file, AVMediaType kind) {
    const AVCodec* codec = nullptr;
    index = av_find_best_stream(&file, kind, -1, -1, &codec, 0);
    if (index < 0) return false;
    decoder.reset(avcodec_alloc_context3(codec));
    avcodec_parameters_to_context(decoder.get(), file.streams[index]->codecpar);
    unit = av_q2d(file.streams[index]->time_base);
    return avcodec_open2(decoder.get(), codec, nullptr) == 0;
}

bool ToStereo::Begin(AVCodecContext& from) {
    AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
    SwrContext* made = nullptr;
    swr_alloc_set_opts2(&made, &stereo, AV_SAMPLE_FMT_S16, SAMPLE_RATE, &from.ch_layout, from.sample_fmt, from.sample_rate, 0, nullptr);
    resampler_.reset(made);
    return made && swr_init(made) >= 0;
}

std::span<const int16_t> ToStereo::Convert(const AVFrame& sound) {
    samples_.resize(2 * static_cast<size_t>(swr_get_out_samples(resampler_.get(), sound.nb_samples)));
    auto* out = reinterpret_cast<uint8_t*>(samples_.data());
    int moments = swr_convert(resampler_.get(), &out, static_cast<int>(samples_.size() / 2), const_cast<const uint8_t**>(sound.extended_data),
                              sound.nb_samples);
    return {samples_.data(), 2 * static_cast<size_t>(std::max(moments, 0))};
}

}  // namespace engine::decoding
