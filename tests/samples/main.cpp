// Photographs the tiny scenes of scenes/: samples [<name> ...] [--out <folder>]
//
// Each is built, run for a while and written as <folder>/<name>.png. Without names: all.
// samples <name> --window opens one to try by hand.

#include <fmt/core.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "app/Game.h"
#include "engine/base/Log.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Time.h"
#include "engine/system/Image.h"
#include "samples/scenes/Sample.h"

using namespace engine;

namespace {

EngineSettings Settings() {
    EngineSettings settings = Vantorel::GameSettings(std::filesystem::temp_directory_path() / "vantorel-samples");
    settings.window = true;
    return settings;
}

void Show(const samples::Sample& sample) {
    EngineSettings settings = Settings();
    settings.title = sample.name;
    settings.sound = true;
    Engine engine(settings);
    samples::Open(sample);
    while (engine.RunFrame()) {}
    samples::Close();
}

bool Photograph(const samples::Sample& sample, const std::filesystem::path& folder) {
    Engine engine(Settings());
    Clock::DriveByHand(0, 0);
    samples::Open(sample);
    for (float time = 0; time < sample.seconds; time += 1.0f / 60) engine.Step(1.0f / 60);
    fmt::print("{}: {} draws\n", sample.name, RenderSystem::Get().DrawsLastFrame());
    bool isWritten = SaveImage(RenderSystem::Get().Screenshot(), folder / (sample.name + ".png"));
    samples::Close();
    return isWritten;
}

}  // namespace

int main(int count, char** arguments) {
    std::vector<const samples::Sample*> wanted;
    std::filesystem::path folder = ".";
    bool isInWindow = false;
    for (int i = 1; i < count; ++i) {
        std::string_view argument = arguments[i];
        if (argument == "--window") isInWindow = true;
        else if (argument == "--out" && i + 1 < count) folder = arguments[++i];
        else if (const samples::Sample* sample = samples::Find(argument)) wanted.push_back(sample);
        else {
            fmt::print(stderr, "there is no sample \"{}\", only:", argument);
            for (const samples::Sample& known : samples::All()) fmt::print(stderr, " {}", known.name);
            fmt::print(stderr, "\n");
            return 2;
        }
    }
    if (wanted.empty())
        for (const samples::Sample& sample : samples::All()) wanted.push_back(&sample);

    int errors = 0;
    AddLogListener([&](const LogLine& line) { errors += line.level == LogLevel::Error; });
    if (isInWindow) {
        Show(*wanted.front());
        return errors > 0;
    }
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    std::filesystem::create_directories(folder);
    for (const samples::Sample* sample : wanted) errors += !Photograph(*sample, folder);
    return errors > 0;
}
