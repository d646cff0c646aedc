#include "engine/media/Mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Math.h"

namespace engine {

namespace {

constexpr float LOUDEST = 32768;

/// Returns a recording's value for one side (0 left, 1 right) at a position between two sample frames. After the last sample frame comes the first
/// one again, as in a loop.
float SampleAt(const Recording& recording, double place, size_t side) {
    auto frame = static_cast<size_t>(place), next = frame + 1 < recording.SampleFrames() ? frame + 1 : 0;
    auto read = [&](size_t at) {
        auto channels = static_cast<size_t>(recording.channels);
        return static_cast<float>(recording.samples[at * channels + std::min(side, channels - 1)]);
    };
    return Lerp(read(frame), read(next), static_cast<float>(place - static_cast<double>(frame))) / LOUDEST;
}

/// Compresses loud values, so that all stay between -1 and 1.
float RoundedOff(float value) {
    constexpr float STRAIGHT = 0.7f, REST = 1 - STRAIGHT;
    float over = std::abs(value) - STRAIGHT;
    return over <= 0 ? value : std::copysign(STRAIGHT + REST * over / (over + REST), value);
}

}  // namespace

bool Track::AddTo(std::span<float> stereo) {
    bool endsHere = isStopped;
    auto frames = static_cast<float>(stereo.size() / 2);
    float volumeStep = ((endsHere ? 0 : volume.load()) - heardVolume_) / frames;
    float blendStep = (blend - heardBlend_) / frames;
    auto length = static_cast<double>(layers[0]->SampleFrames());
    double from = std::floor(place_);
    for (size_t i = 0; i + 1 < stereo.size(); i += 2) {
        if (place_ >= length) {
            if (!loops || length == 0) return false;
            place_ -= length;
            from -= length;
        }
        heardVolume_ += volumeStep;
        heardBlend_ += blendStep;
        for (size_t side = 0; side < 2; ++side) {
            float value = SampleAt(*layers[0], place_, side);
            if (layers[1]) value = Lerp(value, SampleAt(*layers[1], place_, side), heardBlend_);
            stereo[i + side] += value * heardVolume_;
        }
        place_ += static_cast<double>(speed);
    }
    for (const auto& stream : streams)
        if (stream) stream->Advance(static_cast<size_t>(std::floor(place_) - from));
    return !endsHere;
}

void Mixer::Add(std::shared_ptr<Track> track) {
    track->heardVolume_ = track->volume;  // a new sound starts at full volume, not gradually
    track->heardBlend_ = track->blend;
    std::scoped_lock guard(lock_);
    tracks_.push_back(std::move(track));
}

void Mixer::Feed(std::span<const int16_t> stereo) {
    std::scoped_lock guard(lock_);
    fed_.insert(fed_.end(), stereo.begin(), stereo.end());
}

void Mixer::DropFed() {
    std::scoped_lock guard(lock_);
    fed_.clear();
}

void Mixer::Mix(std::span<float> stereo) {
    std::scoped_lock guard(lock_);
    std::ranges::fill(stereo, 0.0f);
    std::erase_if(tracks_, [&](const auto& track) { return !track->AddTo(stereo); });
    size_t count = std::min(fed_.size(), stereo.size());
    for (size_t i = 0; i < count; ++i) stereo[i] += static_cast<float>(fed_[i]) / LOUDEST;
    fed_.erase(fed_.begin(), fed_.begin() + static_cast<std::ptrdiff_t>(count));

    float step = (volume - heardVolume_) / static_cast<float>(stereo.size());
    for (float& value : stereo) value = RoundedOff(value * (heardVolume_ += step));
}

}  // namespace engine
