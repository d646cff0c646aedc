// Builds tiny scenes, runs each for a while and photographs it as <folder>/<name>.png: samples [<name> ...] [--out <folder>]
//
// Without names: all. What a scene is made of stands in Sample.h.

#include <fmt/core.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "app/Game.h"
#include "engine/base/Log.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Time.h"
#include "scenes/Sample.h"

using namespace engine;

int main(int count, char** arguments) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    std::vector<std::string> wanted;
    std::filesystem::path out = ".";
    for (int i = 1; i < count; ++i) {
        if (std::string_view(arguments[i]) == "--out" && i + 1 < count) out = arguments[++i];
        else wanted.emplace_back(arguments[i]);
    }
    std::filesystem::create_directories(out);
    int errors = 0;
    AddLogListener([&](const LogLine& line) { errors += line.level == LogLevel::Error; });
    for (const samples::Sample& sample : samples::All()) {
        if (!wanted.empty() && std::find(wanted.begin(), wanted.end(), sample.name) == wanted.end()) continue;
        EngineSettings settings = Vantorel::GameSettings(std::filesystem::temp_directory_path() / "vantorel-samples");
        settings.window = true;
        Engine engine(settings);
        Clock::DriveByHand(0, 0);
        samples::Make(R"({ "tag": "MainCamera", "position": [0, 0, -10], "components": { "Camera": { "size": 7.6, "clearColor": "#222F8A" } } })");
        sample.build();
        for (float time = 0; time < sample.seconds; time += 1.0f / 60) engine.Step(1.0f / 60);
        if (!SaveImage(RenderSystem::Get().Screenshot(), out / (sample.name + ".png"))) ++errors;
        fmt::print("{}: {} draws\n", sample.name, RenderSystem::Get().DrawsLastFrame());
        samples::DropTemplates();
    }
    return errors > 0;
}
