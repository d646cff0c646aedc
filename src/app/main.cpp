// Opens the game's window; `vantorel --help` tells what it can be told.

#include <cstdio>
#include <cstdlib>
#include <random>
#include <stdexcept>
#include <string>

#include "app/Game.h"
#include "core/FPSControl.h"
#include "engine/base/Options.h"
#include "engine/base/Random.h"

int main(int count, char** arguments) {
    int frames = -1;
    bool showsFrameRate = false, isOffscreen = false;
    std::string mode;
    engine::Options options("vantorel", "Opens the game's window.");
    options.Add("--mode NAME", mode, "plays layers from tables in place of authored levels: \"endless\", or \"generated\" for the chapters");
    options.Add("--fps", showsFrameRate, "shows the frame rate");
    options.Add("--frames N", frames, "ends after so many frames");
    options.Add("--offscreen", isOffscreen, "plays without a display");
    if (auto result = options.Read(count, arguments)) return *result;
    if (!mode.empty() && !Vantorel::SelectMode(mode)) return options.Refuse("there is no mode \"" + mode + "\"");
    if (isOffscreen) setenv("SDL_VIDEODRIVER", "offscreen", 1);

    engine::EngineSettings settings = Vantorel::GameSettings();
    settings.window = settings.sound = true;
    try {
        engine::Engine game(settings);
        engine::GameRandom().Seed(static_cast<int32_t>(std::random_device()()));  // no two evenings are the same
        Vantorel::StartGame();
        if (showsFrameRate) Vantorel::FPSControl::Show();
        while (frames-- != 0 && game.RunFrame()) {}
    } catch (const std::runtime_error& problem) {
        std::fprintf(stderr, "Vantorel cannot start: %s\n", problem.what());
        return 1;
    }
}
