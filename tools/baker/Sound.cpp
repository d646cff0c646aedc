#include "Sound.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>

#include "Tools.h"
#include "engine/base/Enum.h"
#include "engine/base/Json.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"

namespace baker {

namespace fs = std::filesystem;
using namespace engine;

namespace {

constexpr int RATE = 44100;
using Samples = std::vector<float>;

enum class Wave { Sine, Triangle, Square, Noise };
ENUM_NAMES(Wave, Sine, Triangle, Square, Noise)

struct Partial {
    float ratio = 1, volume = 1;
    LIST_FIELDS(ratio, volume)
};

struct Layer {
    Wave wave = Wave::Sine;
    float from = 440, to = 0;  ///< Hz; `to` 0: it stays
    std::vector<Partial> partials;
    float volume = 1, start = 0, attack = 0.002f, hold = 0, decay = 0.1f;
    float vibrato = 0, vibratoRate = 6;
    float lowPass = 0, highPass = 0;
    FIELDS(wave, from, to, partials, volume, start, attack, hold, decay, vibrato, vibratoRate, lowPass, highPass)
};

struct Voice {
    std::string instrument;
    float volume = 1;
    std::vector<std::string> notes;
    FIELDS(instrument, volume, notes)
};

struct Recipe {
    float length = 0.5f;
    std::vector<Layer> layers;
    float tempo = 0;  ///< above 0: a tune
    int beats = 0;    ///< its exact length, so that it loops and two layers of a music are equally long
    std::vector<Voice> voices;
    std::string effects;  ///< of sox
    float peak = 0.8f;
    FIELDS(length, layers, tempo, beats, voices, effects, peak)
};

void AddLayer(Samples& samples, const Layer& layer, float pitch, float volume, size_t offset, RandomGenerator& random) {
    std::vector<Partial> partials = layer.partials.empty() ? std::vector<Partial>{{1, 1}} : layer.partials;
    float ends = layer.attack + layer.hold + layer.decay;
    float low = 0, lowBefore = 0, high = 0;
    std::vector<double> phases(partials.size());
    for (size_t i = 0; i < static_cast<size_t>(ends * RATE); ++i) {
        size_t place = offset + static_cast<size_t>(layer.start * RATE) + i;
        if (place >= samples.size()) break;
        float t = static_cast<float>(i) / RATE;
        float fall = (t - layer.attack - layer.hold) / layer.decay;
        float loudness = t < layer.attack ? t / layer.attack : fall <= 0 ? 1 : std::exp(-5 * fall) * (1 - fall * fall * fall);
        float share = std::min(t / ends, 1.0f);
        float frequency = pitch * (layer.to > 0 ? layer.from * std::pow(layer.to / layer.from, share) : layer.from);
        frequency *= 1 + layer.vibrato * std::sin(2 * PI * layer.vibratoRate * t);
        float value = 0;
        if (layer.wave == Wave::Noise) {
            value = random.Range(-1.0f, 1.0f);
        } else {
            for (size_t p = 0; p < partials.size(); ++p) {
                phases[p] += static_cast<double>(frequency * partials[p].ratio) / RATE;
                auto phase = static_cast<float>(phases[p] - std::floor(phases[p]));
                float wave = layer.wave == Wave::Sine ? std::sin(2 * PI * phase) : layer.wave == Wave::Triangle ? 4 * std::abs(phase - 0.5f) - 1 : phase < 0.5f ? 1.0f : -1.0f;
                // Higher partials of a struck thing die sooner.
                value += wave * partials[p].volume * (p == 0 ? 1 : std::exp(-t * 3 * partials[p].ratio));
            }
        }
        if (layer.lowPass > 0) value = low += (value - low) * std::min(1.0f, 2 * PI * layer.lowPass / RATE);
        if (layer.highPass > 0) {
            high = (high + value - lowBefore) / (1 + 2 * PI * layer.highPass / RATE);
            lowBefore = value;
            value = high;
        }
        samples[place] += value * loudness * layer.volume * volume;
    }
}

/// "C5", "F#4", "Bb3" as Hz; 0 for a rest.
float Frequency(const std::string& note, const std::string& source) {
    if (note == "-") return 0;
    constexpr std::string_view NAMES = "C D EF G A B";
    size_t step = NAMES.find(note[0]);
    size_t digit = note.find_first_of("0123456789");
    if (step == std::string_view::npos || digit == std::string::npos) throw std::runtime_error(source + ": no note \"" + note + "\"");
    int key = static_cast<int>(step) + (note[1] == '#') - (note[1] == 'b') + 12 * (std::atoi(note.c_str() + digit) + 1);
    return 440 * std::pow(2.0f, static_cast<float>(key - 69) / 12);
}

class SoundBaker {
public:
    explicit SoundBaker(fs::path recipes) : recipes_(std::move(recipes)) {}

    Recipe Read(const std::string& name) const {
        fs::path file = recipes_ / (name + ".json");
        Recipe recipe;
        ReadJson(ParseJson(ReadWhole(file), file.string(), Comments::Allowed), recipe, ReadRules::STRICT, file.string());
        return recipe;
    }

    Samples Make(const std::string& name) const {
        Recipe recipe = Read(name);
        RandomGenerator random(1);
        if (recipe.tempo <= 0) {
            Samples samples(static_cast<size_t>(recipe.length * RATE));
            for (const Layer& layer : recipe.layers) AddLayer(samples, layer, 1, 1, 0, random);
            return samples;
        }
        float beat = 60 / recipe.tempo;
        auto length = static_cast<size_t>(static_cast<float>(recipe.beats) * beat * RATE);
        Samples samples(length);
        for (const Voice& voice : recipe.voices) {
            Recipe instrument = Read(voice.instrument);
            double time = 0;
            for (const std::string& line : voice.notes) {
                std::istringstream notes(line);
                for (std::string note; notes >> note;) {
                    float beats = 1;
                    if (size_t mark = note.find_first_of("/*"); mark != std::string::npos) {
                        float factor = std::strtof(note.c_str() + mark + 1, nullptr);
                        beats = note[mark] == '*' ? factor : 1 / factor;
                        note.resize(mark);
                    }
                    float frequency = Frequency(note, name);
                    if (frequency > 0) {
                        // What rings past the end sounds on at the beginning: the loop has no seam.
                        Samples tone(static_cast<size_t>(instrument.length * RATE));
                        for (const Layer& layer : instrument.layers) AddLayer(tone, layer, frequency / 440, voice.volume, 0, random);
                        auto start = static_cast<size_t>(time * RATE);
                        for (size_t i = 0; i < tone.size(); ++i) samples[(start + i) % length] += tone[i];
                    }
                    time += static_cast<double>(beats * beat);
                }
            }
        }
        return samples;
    }

private:
    fs::path recipes_;
};

std::string WaveFile(const Samples& samples, float peak) {
    float loudest = 1e-6f;
    for (float sample : samples) loudest = std::max(loudest, std::abs(sample));
    std::string data(samples.size() * 2, '\0');
    for (size_t i = 0; i < samples.size(); ++i) {
        auto value = static_cast<int16_t>(samples[i] / loudest * peak * 32767);
        std::memcpy(&data[i * 2], &value, 2);
    }
    auto number = [](uint32_t value) { return std::string(reinterpret_cast<const char*>(&value), 4); };
    return "RIFF" + number(static_cast<uint32_t>(36 + data.size())) + "WAVEfmt " + number(16) + std::string("\1\0\1\0", 4) + number(RATE) + number(RATE * 2) +
           std::string("\2\0\20\0", 4) + "data" + number(static_cast<uint32_t>(data.size())) + data;
}

}  // namespace

void BakeSounds(const fs::path& sounds, const fs::path& out, const fs::path& cache) {
    fs::path recipes = sounds / "recipes";
    if (!fs::exists(recipes)) return;
    std::vector<fs::path> files;
    std::string all;  // a tune changes with its instruments
    for (const auto& file : fs::recursive_directory_iterator(recipes))
        if (file.path().extension() == ".json") files.push_back(file.path());
    std::sort(files.begin(), files.end());
    for (const fs::path& file : files) all += HashText(ReadWhole(file));

    SoundBaker baker(recipes);
    InParallel(files.size(), [&](size_t i) {
        std::string name = files[i].lexically_relative(recipes).replace_extension().string();
        Recipe recipe = baker.Read(name);
        fs::path wave = cache / (HashText(ReadWhole(files[i]) + (recipe.tempo > 0 ? all : "")) + ".wav");
        if (!fs::exists(wave)) {
            std::string made = WaveFile(baker.Make(name), recipe.peak);
            if (recipe.effects.empty()) {
                WriteWhole(wave, made);
            } else {
                fs::path dry = wave, wet = wave;
                dry.replace_extension(".dry.wav");
                wet.replace_extension(".wet.wav");
                WriteWhole(dry, made);
                std::vector<std::string> command{"sox", "-V1", dry.string(), wet.string()};
                std::istringstream effects(recipe.effects);
                for (std::string word; effects >> word;) command.push_back(word);
                Run(command);
                fs::rename(wet, wave);
                fs::remove(dry);
            }
        }
        WriteWhole(out / "sounds" / (name + ".wav"), ReadWhole(wave));
    });
    fmt::print("{} sounds\n", files.size());
}

}  // namespace baker
