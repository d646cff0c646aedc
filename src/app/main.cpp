// vantorel [--frames N] [--mode endless|generated] [--fps]: opens the game's window.
//
// The modes play layers from tables in place of authored levels: an endless run, or the chapters. --fps shows the frame rate.

#include <cstdio>
#include <cstdlib>
#include <random>
#include <stdexcept>
#include <string_view>

#include "app/Game.h"
#include "core/FPSControl.h"
#include "engine/base/Random.h"

int main(int count, char** arguments) {
    long frames = -1;
    bool showsFrameRate = false;
    for (int i = 1; i < count; ++i) {
        std::string_view option = arguments[i];
        const char* value = i + 1 < count ? arguments[i + 1] : "";
        if (option == "--fps") showsFrameRate = true;
        if (option == "--frames") frames = std::strtol(value, nullptr, 10);
        if (option == "--mode" && !Vantorel::SelectMode(value)) {
            std::fprintf(stderr, "Vantorel knows no mode \"%s\"; there are: endless, generated\n", value);
            return 2;
        }
    }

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
