#include "engine/media/VideoPlayer.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/imgutils.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <SDL.h>

#include <vector>

#include "engine/base/Log.h"
#include "engine/media/Sound.h"
#include "engine/render/Batcher.h"
#include "engine/render/Camera.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"

namespace engine {

REGISTER_COMPONENT(VideoPlayer)

namespace {

/// A stream of the file with its decoder.
struct Stream {
    int index = -1;
    AVCodecContext* decoder = nullptr;
    double unit = 0;  ///< seconds of one time stamp

    bool Open(AVFormatContext* file, AVMediaType kind) {
        const AVCodec* codec = nullptr;
        index = av_find_best_stream(file, kind, -1, -1, &codec, 0);
        if (index < 0) return false;
        decoder = avcodec_alloc_context3(codec);
        avcodec_parameters_to_context(decoder, file->streams[index]->codecpar);
        unit = av_q2d(file->streams[index]->time_base);
        return avcodec_open2(decoder, codec, nullptr) == 0;
    }
    ~Stream() { avcodec_free_context(&decoder); }
};

}  // namespace

struct VideoPlayer::Film {
    AVFormatContext* file = nullptr;
    Stream video, sound;
    SwsContext* scaler = nullptr;
    SwrContext* resampler = nullptr;
    AVFrame* frame = av_frame_alloc();
    AVPacket* packet = av_packet_alloc();
    SDL_AudioDeviceID speaker = 0;
    Image picture;
    std::unique_ptr<Texture> texture;
    double shownUntil = -1;
    bool isOver = false;

    bool Open(const std::string& path) {
        if (avformat_open_input(&file, path.c_str(), nullptr, nullptr) != 0 || avformat_find_stream_info(file, nullptr) < 0) return false;
        if (!video.Open(file, AVMEDIA_TYPE_VIDEO)) return false;
        picture = Image(video.decoder->width, video.decoder->height);
        texture = std::make_unique<Texture>(Vector2Int{picture.width, picture.height});
        if (sound.Open(file, AVMEDIA_TYPE_AUDIO)) OpenSpeaker();
        return true;
    }

    void OpenSpeaker() {
        SDL_AudioSpec wanted{};
        wanted.freq = 44100;
        wanted.format = AUDIO_S16SYS;
        wanted.channels = 2;
        wanted.samples = 1024;
        if (!SDL_WasInit(SDL_INIT_AUDIO) || Sounds::IsMuted()) return;
        speaker = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        if (!speaker) return;
        SDL_PauseAudioDevice(speaker, 0);
        AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
        swr_alloc_set_opts2(&resampler, &stereo, AV_SAMPLE_FMT_S16, 44100, &sound.decoder->ch_layout, sound.decoder->sample_fmt,
                            sound.decoder->sample_rate, 0, nullptr);
        swr_init(resampler);
    }

    ~Film() {
        if (speaker) SDL_CloseAudioDevice(speaker);
        sws_freeContext(scaler);
        swr_free(&resampler);
        av_frame_free(&frame);
        av_packet_free(&packet);
        avformat_close_input(&file);
    }

    void TakePicture() {
        scaler = sws_getCachedContext(scaler, frame->width, frame->height, static_cast<AVPixelFormat>(frame->format), picture.width, picture.height,
                                      AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
        uint8_t* rows[] = {picture.pixels.data()};
        int stride[] = {picture.width * 4};
        sws_scale(scaler, frame->data, frame->linesize, 0, frame->height, rows, stride);
        shownUntil = static_cast<double>(frame->best_effort_timestamp) * video.unit;
    }

    void TakeSound() {
        if (!resampler) return;
        std::vector<int16_t> samples(static_cast<size_t>(frame->nb_samples) * 4 + 1024);
        auto* out = reinterpret_cast<uint8_t*>(samples.data());
        int count = swr_convert(resampler, &out, static_cast<int>(samples.size() / 2), const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
        if (count > 0) SDL_QueueAudio(speaker, samples.data(), static_cast<Uint32>(count) * 4);
    }

    /// Decodes up to the picture that belongs to this time.
    void Advance(double time) {
        bool isNew = false;
        while (!isOver && shownUntil < time) {
            int state = av_read_frame(file, packet);
            Stream* stream = state < 0 ? &video : packet->stream_index == video.index ? &video : packet->stream_index == sound.index ? &sound : nullptr;
            if (stream) avcodec_send_packet(stream->decoder, state < 0 ? nullptr : packet);
            while (stream && avcodec_receive_frame(stream->decoder, frame) == 0) {
                if (stream == &video) TakePicture(), isNew = true;
                else TakeSound();
            }
            av_packet_unref(packet);
            isOver = state < 0;
        }
        if (isNew) texture->Write({0, 0}, picture);
    }
};

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::Play() {
    isPlaying_ = true;
    time_ = 0;
    film_.reset();
    opened_.clear();
}

void VideoPlayer::Stop() {
    isPlaying_ = false;
    film_.reset();
}

void VideoPlayer::OnEnabled() {
    sortingLayer = SortingLayer::BackGround;
    order = INT32_MIN;
    Renderer::OnEnabled();
    if (playsWhenEnabled) Play();
}

void VideoPlayer::OnFrame() {
    if (!isPlaying_) return;
    if (opened_ != source) {
        opened_ = source;
        time_ = 0;
        film_ = std::make_unique<Film>();
        if (!film_->Open(FilePath(FileRoot::Content, source))) {
            LogErrorAt(this, "cannot play {}", source);
            film_->isOver = true;
        }
    } else {
        time_ += Time::UnscaledDelta();
    }
    if (film_->texture) film_->Advance(time_);
    if (!film_->isOver) return;
    isPlaying_ = false;
    onEnded();
}

void VideoPlayer::Draw(Batcher& batcher, const Camera& camera) {
    if (!film_ || !film_->texture || &camera.GetObject() != &GetObject()) return;
    // As large as needed to cover the view; the longer side is cropped.
    float viewAspect = camera.Aspect(), filmAspect = static_cast<float>(film_->picture.width) / static_cast<float>(film_->picture.height);
    float wide = std::max(1.0f, filmAspect / viewAspect), high = std::max(1.0f, viewAspect / filmAspect);
    float depth = camera.farPlane * 0.99f;
    batcher.Use(UsedMaterial(), *film_->texture);
    Vertex* corner = batcher.AddQuad();
    for (Vector2 side : {Vector2(-1, -1), Vector2(1, -1), Vector2(1, 1), Vector2(-1, 1)})
        *corner++ = {camera.ViewportToWorld({0.5f + side.x * wide / 2, 0.5f + side.y * high / 2, depth}), {255, 255, 255, 255}, {side.x / 2 + 0.5f, side.y / 2 + 0.5f}};
}

}  // namespace engine
