#include "engine/media/Film.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <deque>
#include <vector>

#include "engine/media/Sound.h"

namespace engine {

namespace {

template <auto free>
struct Freed {
    void operator()(auto* thing) const { free(&thing); }
};
using File = std::unique_ptr<AVFormatContext, Freed<avformat_close_input>>;
using Decoder = std::unique_ptr<AVCodecContext, Freed<avcodec_free_context>>;
using Packet = std::unique_ptr<AVPacket, Freed<av_packet_free>>;
using Frame = std::unique_ptr<AVFrame, Freed<av_frame_free>>;
using Resampler = std::unique_ptr<SwrContext, Freed<swr_free>>;
using Scaler = std::unique_ptr<SwsContext, decltype(&sws_freeContext)>;

/// One of the streams in the file.
struct Stream {
    int index = -1;
    double unit = 0;  ///< seconds of one time stamp
    Decoder decoder;

    bool Open(AVFormatContext* file, AVMediaType kind) {
        const AVCodec* codec = nullptr;
        index = av_find_best_stream(file, kind, -1, -1, &codec, 0);
        if (index < 0) return false;
        decoder.reset(avcodec_alloc_context3(codec));
        avcodec_parameters_to_context(decoder.get(), file->streams[index]->codecpar);
        unit = av_q2d(file->streams[index]->time_base);
        return avcodec_open2(decoder.get(), codec, nullptr) == 0;
    }
};

class OpenedFilm final : public Film {
public:
    ~OpenedFilm() override { Sounds::DropFed(); }

    bool Begin(const std::string& path) {
        AVFormatContext* opened = nullptr;
        if (avformat_open_input(&opened, path.c_str(), nullptr, nullptr) != 0) return false;
        file_.reset(opened);
        if (avformat_find_stream_info(opened, nullptr) < 0 || !video_.Open(opened, AVMEDIA_TYPE_VIDEO)) return false;
        if (sound_.Open(opened, AVMEDIA_TYPE_AUDIO)) BeginSound();
        return NextPicture() && ShowPicture();
    }

    bool ShowUntil(double time) override {
        while (readUntil_ < time + SOUND_AHEAD && Read()) {}
        bool isNew = false;
        while (shownUntil_ < time) {
            if (!NextPicture()) return false;
            isNew = true;
        }
        return !isNew || ShowPicture();
    }

    const Texture& Picture() const override { return *texture_; }

private:
    static constexpr double SOUND_AHEAD = 0.3;  // seconds; a slow frame leaves no gap

    void BeginSound() {
        AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
        SwrContext* made = nullptr;
        AVCodecContext& from = *sound_.decoder;
        swr_alloc_set_opts2(&made, &stereo, AV_SAMPLE_FMT_S16, SAMPLE_RATE, &from.ch_layout, from.sample_fmt, from.sample_rate, 0, nullptr);
        resampler_.reset(made);
        if (swr_init(made) < 0) resampler_.reset();
    }

    /// One more piece of the file: sound is heard, pictures wait for their time. False at the end.
    bool Read() {
        Packet packet(av_packet_alloc());
        if (av_read_frame(file_.get(), packet.get()) < 0) return false;
        if (packet->stream_index == sound_.index) TakeSound(*packet);
        if (packet->stream_index != video_.index) return true;
        if (packet->dts != AV_NOPTS_VALUE) readUntil_ = static_cast<double>(packet->dts) * video_.unit;
        waiting_.push_back(std::move(packet));
        return true;
    }

    void TakeSound(const AVPacket& packet) {
        if (!resampler_) return;
        avcodec_send_packet(sound_.decoder.get(), &packet);
        while (avcodec_receive_frame(sound_.decoder.get(), frame_.get()) == 0) {
            std::vector<int16_t> samples(2 * static_cast<size_t>(swr_get_out_samples(resampler_.get(), frame_->nb_samples)));
            auto* out = reinterpret_cast<uint8_t*>(samples.data());
            int moments = swr_convert(resampler_.get(), &out, static_cast<int>(samples.size() / 2),
                                      const_cast<const uint8_t**>(frame_->extended_data), frame_->nb_samples);
            if (moments > 0) Sounds::Feed({samples.data(), 2 * static_cast<size_t>(moments)});
        }
    }

    /// Decodes into the frame; false when there is none left.
    bool NextPicture() {
        for (;;) {
            int state = avcodec_receive_frame(video_.decoder.get(), frame_.get());
            if (state == 0) {
                shownUntil_ = static_cast<double>(frame_->best_effort_timestamp) * video_.unit;
                return true;
            }
            if (state != AVERROR(EAGAIN)) return false;
            while (waiting_.empty() && Read()) {}
            Packet next;  // none: the decoder gives what it still holds
            if (!waiting_.empty()) {
                next = std::move(waiting_.front());
                waiting_.pop_front();
            }
            avcodec_send_packet(video_.decoder.get(), next.get());
        }
    }

    bool ShowPicture() {
        if (!texture_) {
            picture_ = Image(frame_->width, frame_->height);
            picture_.pixels.resize(picture_.pixels.size() + 64);  // the scaler writes in wide strokes, also in the last row
            texture_ = std::make_unique<Texture>(picture_);
        }
        scaler_.reset(sws_getCachedContext(scaler_.release(), frame_->width, frame_->height, static_cast<AVPixelFormat>(frame_->format),
                                           picture_.width, picture_.height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr));
        if (!scaler_) return false;
        uint8_t* rows[] = {picture_.pixels.data()};
        int stride[] = {picture_.width * 4};
        sws_scale(scaler_.get(), frame_->data, frame_->linesize, 0, frame_->height, rows, stride);
        texture_->Write({0, 0}, picture_);
        return true;
    }

    File file_;
    Stream video_, sound_;
    Resampler resampler_;
    Scaler scaler_{nullptr, sws_freeContext};
    Frame frame_{av_frame_alloc()};
    std::deque<Packet> waiting_;  ///< pictures that are read and not yet due
    double readUntil_ = 0, shownUntil_ = 0;
    Image picture_;
    std::unique_ptr<Texture> texture_;
};

}  // namespace

std::unique_ptr<Film> Film::Open(const std::string& machinePath) {
    av_log_set_level(AV_LOG_QUIET);  // the caller says what is wrong, once
    auto film = std::make_unique<OpenedFilm>();
    if (!film->Begin(machinePath)) return nullptr;
    return film;
}

}  // namespace engine
