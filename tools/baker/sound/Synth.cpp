#include "Synth.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Math.h"
#include "engine/base/Random.h"

namespace baker {

using namespace engine;

namespace {

/// Returns the value of a wave, from -1 to 1, after a share of its period.
float WaveAt(Wave wave, float phase) {
    switch (wave) {
        case Wave::Sine: return std::sin(2 * PI * phase);
        case Wave::Triangle: return 4 * std::abs(phase - 0.5f) - 1;
        default: return phase < 0.5f ? 1.0f : -1.0f;
    }
}

float LoudnessAt(const Layer& layer, float time) {
    if (time < layer.attack) return time / layer.attack;
    float fall = std::max(time - layer.attack - layer.hold, 0.0f) / layer.decay;
    return std::exp(-5 * fall) * (1 - fall * fall * fall);
}

class Tone {
public:
    Tone(const Layer& layer, float pitch)
        : layer_(layer), pitch_(pitch), partials_(layer.partials), phases_(std::max<size_t>(layer.partials.size(), 1)) {
        if (partials_.empty()) partials_.push_back({1, 1});
    }
    float Next(float time, float share) {
        float frequency = pitch_ * (layer_.to > 0 ? layer_.from * std::pow(layer_.to / layer_.from, share) : layer_.from);
        frequency *= 1 + layer_.vibrato * std::sin(2 * PI * layer_.vibratoRate * time);
        float value = 0;
        for (size_t i = 0; i < partials_.size(); ++i) {
            const auto& [ratio, volume] = partials_[i];
            if (frequency * ratio > RATE / 2.2f) continue;  // too high for this sampling rate
            phases_[i] = std::fmod(phases_[i] + frequency * ratio / RATE, 1.0f);
            value += WaveAt(layer_.wave, phases_[i]) * volume * (i == 0 ? 1 : std::exp(-3 * time * ratio));
        }
        return value;
    }

private:
    const Layer& layer_;
    float pitch_;
    std::vector<Partial> partials_;
    std::vector<float> phases_;
};

/// A low-pass and a high-pass filter.
class Filter {
public:
    explicit Filter(const Layer& layer)
        : low_(layer.lowPass > 0 ? std::min(1.0f, 2 * PI * layer.lowPass / RATE) : 1), high_(1 / (1 + 2 * PI * layer.highPass / RATE)) {}
    float Next(float value) {
        slow_ += (value - slow_) * low_;
        fast_ = high_ * (fast_ + slow_ - before_);
        before_ = slow_;
        return high_ < 1 ? fast_ : slow_;
    }

private:
    float low_, high_;
    float slow_ = 0, fast_ = 0, before_ = 0;
};

}  // namespace

Samples Synthesise(const std::vector<Layer>& layers, float pitch) {
    Samples samples;
    RandomGenerator random(1);
    for (const Layer& layer : layers) {
        float length = layer.attack + layer.hold + layer.decay;
        auto start = static_cast<size_t>(layer.start * RATE), count = static_cast<size_t>(length * RATE);
        samples.resize(std::max(samples.size(), start + count));
        Tone tone(layer, pitch);
        Filter filter(layer);
        for (size_t i = 0; i < count; ++i) {
            float time = static_cast<float>(i) / RATE;
            float value = layer.wave == Wave::Noise ? random.Range(-1.0f, 1.0f) : tone.Next(time, time / length);
            samples[start + i] += filter.Next(value) * LoudnessAt(layer, time) * layer.volume;
        }
    }
    return samples;
}

}  // namespace baker
