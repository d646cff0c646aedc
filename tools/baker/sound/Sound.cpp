#include "Sound.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

#include "../Tools.h"
#include "Tune.h"
#include "engine/base/Json.h"

namespace baker {

namespace fs = std::filesystem;
using namespace engine;

namespace {

/// Part of each sound's key in the cache. Raise it when a change of the code makes the same recipe sound different.
constexpr int EDITION = 3;

struct Recipe : Tune {
    std::vector<Layer> layers;
    std::string effects;
    float peak = 0.8f, wildPeak = 0;
    FIELDS_AND(Tune, layers, effects, peak, wildPeak)

    float PeakOf(Version version) const { return version == Version::Wild && wildPeak > 0 ? wildPeak : peak; }
};

/// An audio file that is to be made.
struct Job {
    std::string name;
    const Recipe* recipe;
    Version version = Version::Both;
    std::string key;  ///< its name in the cache; changes with everything that the sound is made from

    const char* Ending() const { return recipe->IsLoop() ? ".ogg" : ".wav"; }
};

std::string WaveFile(const Samples& samples, int channels, float peak) {
    float loudest = 1e-6f;
    for (float sample : samples) loudest = std::max(loudest, std::abs(sample));
    std::string data(samples.size() * 2, '\0');
    for (size_t i = 0; i < samples.size(); ++i) {
        auto value = static_cast<int16_t>(std::lround(samples[i] / loudest * peak * 32767));
        std::memcpy(&data[i * 2], &value, 2);
    }
    auto number = [](int value, size_t bytes = 4) { return std::string(reinterpret_cast<const char*>(&value), bytes); };
    int size = static_cast<int>(data.size());
    return "RIFF" + number(36 + size) + "WAVEfmt " + number(16) + number(1, 2) + number(channels, 2) + number(RATE) + number(RATE * channels * 2) +
           number(channels * 2, 2) + number(16, 2) + "data" + number(size) + data;
}

/// Writes a sound with its recipe's effects. Before a loop, its last seconds are played and cut off again, so that the echo of its end sounds
/// at its start.
void WriteWithEffects(const Recipe& recipe, float peak, Samples samples, int channels, const fs::path& sound) {
    constexpr size_t ECHO = 4 * RATE;
    fs::path dry = sound;
    dry.replace_extension(".dry.wav");
    size_t lead = recipe.IsLoop() ? std::min(samples.size() / static_cast<size_t>(channels), ECHO) : 0;
    Samples before(samples.end() - static_cast<std::ptrdiff_t>(lead) * channels, samples.end());
    samples.insert(samples.begin(), before.begin(), before.end());
    WriteWhole(dry, WaveFile(samples, channels, 0.5f));

    std::vector<std::string> command{"sox", "-V1", dry.string(), sound.string()};
    std::istringstream effects(recipe.effects);
    for (std::string word; effects >> word;) command.push_back(word);
    if (lead > 0) command.insert(command.end(), {"trim", fmt::format("{}s", lead)});
    command.insert(command.end(), {"gain", "-n", fmt::format("{:.2f}", 20 * std::log10(peak))});
    Run(command);
    fs::remove(dry);
}

class RecipeBook {
public:
    explicit RecipeBook(const fs::path& folder) {
        for (const auto& entry : fs::recursive_directory_iterator(folder)) {
            if (!entry.is_regular_file() || entry.path().extension() != ".json") continue;
            std::string text = ReadWhole(entry.path()), name = entry.path().lexically_relative(folder).replace_extension().string();
            ReadJson(ParseJson(text, entry.path().string(), Comments::Allowed), recipes_[name], ReadRules::STRICT, entry.path().string());
            texts_[name] = text;
        }
    }

    std::vector<Job> Jobs() const {
        std::string instruments;  // part of a tune's key, because the tune changes with them
        for (const auto& [name, text] : texts_)
            if (name.starts_with(INSTRUMENTS)) instruments += text;
        std::vector<Job> jobs;
        for (const auto& [name, recipe] : recipes_) {
            if (name.starts_with(INSTRUMENTS)) continue;
            std::string key = HashText(fmt::format("{} {} {} {}", EDITION, name, texts_.at(name), recipe.voices.empty() ? "" : instruments));
            if (!recipe.HasVersions()) {
                jobs.push_back({name, &recipe, Version::Both, key});
                continue;
            }
            jobs.push_back({name + "_calm", &recipe, Version::Calm, key + "c"});
            jobs.push_back({name + "_wild", &recipe, Version::Wild, key + "w"});
        }
        return jobs;
    }

    void Make(const Job& job, const fs::path& sound) const {
        const Recipe& recipe = *job.recipe;
        int channels = recipe.voices.empty() ? 1 : 2;
        auto instrument = [this](const std::string& name) -> const std::vector<Layer>& {
            auto found = recipes_.find(INSTRUMENTS + name);
            if (found == recipes_.end()) throw std::runtime_error("there is no instrument \"" + name + "\"");
            return found->second.layers;
        };
        Samples samples;
        try {
            samples = channels == 1 ? Synthesise(recipe.layers) : Play(recipe, job.version, instrument);
        } catch (const std::runtime_error& problem) {
            throw std::runtime_error("sounds/recipes/" + job.name + ": " + problem.what());
        }
        if (recipe.effects.empty() && !recipe.IsLoop()) WriteWhole(sound, WaveFile(samples, channels, recipe.peak));
        else WriteWithEffects(recipe, recipe.PeakOf(job.version), std::move(samples), channels, sound);
    }

private:
    static constexpr const char* INSTRUMENTS = "instruments/";

    std::map<std::string, Recipe> recipes_;
    std::map<std::string, std::string> texts_;
};

void RemoveAllBut(const std::set<fs::path>& kept, const fs::path& folder) {
    std::vector<fs::path> stale;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (std::string kind = entry.path().extension(); (kind == ".wav" || kind == ".ogg") && !kept.contains(entry.path()))
            stale.push_back(entry.path());
    for (const fs::path& file : stale) fs::remove(file);
}

}  // namespace

void BakeSounds(const fs::path& sounds, const fs::path& out, Cache& cache) {
    if (!fs::exists(sounds / "recipes")) return;
    RecipeBook book(sounds / "recipes");
    std::vector<Job> jobs = book.Jobs();
    std::set<fs::path> made;
    for (const Job& job : jobs) made.insert(out / "sounds" / (job.name + job.Ending()));
    InParallel(jobs.size(), [&](size_t i) {
        const Job& job = jobs[i];
        fs::path sound = cache.Get(job.key + job.Ending(), [&](const fs::path& fresh) { book.Make(job, fresh); });
        WriteWhole(out / "sounds" / (job.name + job.Ending()), ReadWhole(sound));
    });
    RemoveAllBut(made, out / "sounds");
    fmt::print("{} sounds\n", jobs.size());
}

}  // namespace baker
