#include "engine/media/MusicStream.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/media/Decoding.h"
#include "engine/media/SoundLibrary.h"
#include "engine/system/Files.h"

namespace engine {

namespace {

class OpenedMusic final : public MusicStream {
public:
    bool Begin(const std::string& path) {
        file_ = decoding::OpenFile(path);
        if (!file_ || !sound_.Open(*file_, AVMEDIA_TYPE_AUDIO) || !toStereo_.Begin(*sound_.decoder)) return false;
        length_ = static_cast<size_t>(std::max(static_cast<double>(file_->streams[sound_.index]->duration) * sound_.unit * SAMPLE_RATE + 0.5, 0.0));
        ring_->channels = 2;
        ring_->samples.resize(2 * AHEAD);
        if (length_ > 0) Advance(AHEAD);
        return length_ > 0;
    }

    size_t SampleFrames() const override { return length_; }
    std::shared_ptr<const Recording> Ring() const override { return ring_; }

    void Advance(size_t heard) override {
        while (heard > 0) {
            if (piece_.empty()) piece_ = Next();
            size_t count = std::min({heard, piece_.size() / 2, AHEAD - written_});
            std::copy_n(piece_.begin(), 2 * count, ring_->samples.begin() + static_cast<std::ptrdiff_t>(2 * written_));
            piece_ = piece_.subspan(2 * count);
            written_ = (written_ + count) % AHEAD;
            heard -= count;
        }
    }

private:
    /// Decodes the next part of the piece; after the last part comes the first one again. Never empty: if the file can't be read, it's silence.
    std::span<const int16_t> Next() {
        for (;;) {
            if (place_ == length_) Rewind();
            if (avcodec_receive_frame(sound_.decoder.get(), frame_.get()) == 0) {
                std::span<const int16_t> piece = toStereo_.Convert(*frame_);
                piece = piece.first(std::min(piece.size(), 2 * (length_ - place_)));
                place_ += piece.size() / 2;
                if (!piece.empty()) return piece;
            } else if (!Read()) {
                place_ = length_;
                return SILENCE;
            }
        }
    }

    bool Read() {
        decoding::Packet packet(av_packet_alloc());
        if (av_read_frame(file_.get(), packet.get()) < 0) return false;
        return packet->stream_index != sound_.index || avcodec_send_packet(sound_.decoder.get(), packet.get()) == 0;
    }

    void Rewind() {
        av_seek_frame(file_.get(), sound_.index, 0, AVSEEK_FLAG_BACKWARD);
        avcodec_flush_buffers(sound_.decoder.get());
        place_ = 0;
    }

    static constexpr int16_t SILENCE[512] = {};

    decoding::File file_;
    decoding::Stream sound_;
    decoding::ToStereo toStereo_;
    decoding::Frame frame_{av_frame_alloc()};
    size_t length_ = 0, place_ = 0;  ///< the length of the piece, and how much of it was decoded; in sample frames
    std::span<const int16_t> piece_;      ///< decoded and not yet in the ring
    std::shared_ptr<Recording> ring_ = std::make_shared<Recording>();
    size_t written_ = 0;  ///< index of the sample frame in the ring that is written next
};

}  // namespace

std::unique_ptr<MusicStream> MusicStream::Open(const std::string& machinePath) {
    auto music = std::make_unique<OpenedMusic>();
    if (!music->Begin(machinePath)) return nullptr;
    return music;
}

std::array<std::unique_ptr<MusicStream>, 2> OpenMusic(const SoundEvent& event, size_t choice) {
    auto open = [](const std::string& file) {
        std::string path = "sounds/" + file + ".ogg";
        auto music = MusicStream::Open(FilePath(FileRoot::Content, path));
        if (!music) LogError("{} is missing or broken", path);
        return music;
    };
    const std::string& calm = event.files[choice];
    if (!event.loops || !FileExists(FileRoot::Content, "sounds/" + calm + ".ogg")) return {};
    std::array layers{open(calm), event.wild.empty() ? nullptr : open(event.wild)};
    if (layers[0] && layers[1] && layers[0]->SampleFrames() != layers[1]->SampleFrames()) {
        LogError("sounds/{}.ogg and sounds/{}.ogg differ in length: layers of music must be equally long", event.wild, calm);
        layers[1] = nullptr;
    }
    return layers;
}

}  // namespace engine
