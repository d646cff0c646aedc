#include "engine/media/Film.h"

extern "C" {
#include <libswscale/swscale.h>
}

#include <deque>
#include <vector>

#include "engine/media/Decoding.h"
#include "engine/media/Sound.h"

namespace engine {

namespace {

using Scaler = std::unique_ptr<SwsContext, decltype(&sws_freeContext)>;

class OpenedFilm final : public Film {
public:
    ~OpenedFilm() override { Sounds::DropFed(); }

    bool Begin(const std::string& path) {
        file_ = decoding::OpenFile(path);
        if (!file_ || !video_.Open(*file_, AVMEDIA_TYPE_VIDEO)) return false;
        hasSound_ = sound_.Open(*file_, AVMEDIA_TYPE_AUDIO) && toStereo_.Begin(*sound_.decoder);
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
    /// Reads the next packet of the file: passes sound on to the mixer, and keeps pictures until they are due. Returns false at the file's end.
    bool Read() {
        decoding::Packet packet(av_packet_alloc());
        if (av_read_frame(file_.get(), packet.get()) < 0) return false;
        if (packet->stream_index == sound_.index) TakeSound(*packet);
        if (packet->stream_index != video_.index) return true;
        if (packet->dts != AV_NOPTS_VALUE) readUntil_ = static_cast<double>(packet->dts) * video_.unit;
        waiting_.push_back(std::move(packet));
        return true;
    }

    void TakeSound(const AVPacket& packet) {
        if (!hasSound_) return;
        avcodec_send_packet(sound_.decoder.get(), &packet);
        while (avcodec_receive_frame(sound_.decoder.get(), frame_.get()) == 0) Sounds::Feed(toStereo_.Convert(*frame_));
    }

    /// Decodes the next picture into `frame_`. Returns false if there is none left.
    bool NextPicture() {
        for (;;) {
            int state = avcodec_receive_frame(video_.decoder.get(), frame_.get());
            if (state == 0) {
                shownUntil_ = static_cast<double>(frame_->best_effort_timestamp) * video_.unit;
                return true;
            }
            if (state != AVERROR(EAGAIN)) return false;
            while (waiting_.empty() && Read()) {}
            decoding::Packet next;  // null at the file's end: the decoder then gives what it still holds
            if (!waiting_.empty()) {
                next = std::move(waiting_.front());
                waiting_.pop_front();
            }
            avcodec_send_packet(video_.decoder.get(), next.get());
        }
    }

    bool ShowPicture() {
        if (!texture_) {
            const Vector2Int size{frame_->width, frame_->height};
            picture_.width = size.x;
            picture_.height = size.y;
            picture_.pixels.resize(static_cast<size_t>(size.x) * static_cast<size_t>(size.y) * 4 + 64);  // the scaler writes past the end
            texture_ = std::make_unique<Texture>(size);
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

    decoding::File file_;
    decoding::Stream video_, sound_;
    bool hasSound_ = false;
    decoding::ToStereo toStereo_;
    Scaler scaler_{nullptr, sws_freeContext};
    decoding::Frame frame_{av_frame_alloc()};
    std::deque<decoding::Packet> waiting_;  ///< pictures that are read and not yet due
    double readUntil_ = 0, shownUntil_ = 0;  ///< seconds since the start of the film
    Image picture_;
    std::unique_ptr<Texture> texture_;
};

}  // namespace

std::unique_ptr<Film> Film::Open(const std::string& machinePath) {
    auto film = std::make_unique<OpenedFilm>();
    if (!film->Begin(machinePath)) return nullptr;
    return film;
}

}  // namespace engine
