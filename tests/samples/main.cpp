// Shows the small scenes of tests/samples/scenes: runs each for a while and saves a picture of it, or opens one in a window to try it by hand. A test
// compares the picture of the scene `drawables` with tests/images.

#include <fmt/core.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "app/Game.h"
#include "engine/base/Log.h"
#include "engine/base/Options.h"
#include "engine/base/Statics.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Time.h"
#include "engine/system/Image.h"
#include "engine/system/Screen.h"
#include "engine/system/TemporaryFolder.h"
#include "samples/scenes/Sample.h"
#include "support/engine/KeptPicture.h"

using namespace engine;

namespace {

int height = 1920, notch = 0;

EngineSettings Settings() {
    static const TemporaryFolder data;
    EngineSettings settings = Vantorel::GameSettings(data.Path());
    settings.window = true;
    settings.screen.y = height;
    return settings;
}

void CutNotch() {
    if (notch > 0) Screen::SetSafeArea(Rect{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height() - notch)});
}

void Show(const samples::Sample& sample) {
    EngineSettings settings = Settings();
    settings.title = sample.name;
    settings.sound = true;
    Engine engine(settings);
    CutNotch();
    samples::Open(sample);
    while (engine.RunFrame()) {}
    samples::Close();
}

/// Runs a scene and saves its picture in `folder`. With `kept`, compares the picture with the one in the folder `kept` instead. Returns false if that
/// fails.
bool Photograph(const samples::Sample& sample, const std::filesystem::path& folder, const std::string& kept) {
    ResetStatics();  // so that the previous scene has no effect
    Engine engine(Settings());
    CutNotch();
    Clock::DriveByHand(0, 0);
    samples::Open(sample);
    for (float time = 0; time < sample.seconds; time += 1.0f / 60) engine.Step(1.0f / 60);
    fmt::print("{}: {} draws\n", sample.name, RenderSystem::Get().DrawsLastFrame());
    Image picture = RenderSystem::Get().Screenshot();
    samples::Close();
    if (kept.empty()) return SaveImage(picture, folder / (sample.name + ".png"));
    std::string problem = test::CompareWithKept(picture, std::filesystem::path(kept) / (sample.name + ".png"), folder);
    if (!problem.empty()) fmt::print("{}\n", problem);
    return problem.empty();
}

}  // namespace

int main(int count, char** arguments) {
    std::vector<std::string> names;
    std::string folder = ".", kept, known;
    bool isInWindow = false;
    for (const samples::Sample& sample : samples::All()) known += (known.empty() ? "" : ", ") + sample.name;
    Options options("samples", "Draws small scenes, one for each behaviour of the interface, and saves them as <name>.png.");
    options.Add("--out FOLDER", folder, "the folder for the pictures (the current one)");
    options.Add("--compare FOLDER", kept, "compares the scenes with the pictures in this folder, and saves only those that differ");
    options.Add("--window", isInWindow, "opens the first scene in a window, to try it by hand");
    options.Add("--height N", height, "height of the screen in pixels; its width is 1080");
    options.Add("--notch N", notch, "hides N pixels at the top of the screen behind a notch");
    options.Add("[name...]", names, "the scenes to draw, or all: " + known);
    if (auto result = options.Read(count, arguments)) return *result;
    std::vector<const samples::Sample*> wanted;
    for (const std::string& name : names) {
        wanted.push_back(samples::Find(name));
        if (!wanted.back()) return options.Refuse("there is no scene \"" + name + "\"");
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
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 0);  // lets Ctrl+C end the program
    std::filesystem::create_directories(folder);
    for (const samples::Sample* sample : wanted) errors += !Photograph(*sample, folder, kept);
    return errors > 0;
}
