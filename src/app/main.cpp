// vantorel [--frames N]: opens the game's window.

#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <string_view>

#include "app/Game.h"

int main(int count, char** arguments) {
    long frames = -1;
    for (int i = 1; i + 1 < count; ++i)
        if (std::string_view(arguments[i]) == "--frames") frames = std::strtol(arguments[i + 1], nullptr, 10);

    engine::EngineSettings settings = Vantorel::GameSettings();
    settings.window = settings.sound = true;
    try {
        engine::Engine game(settings);
        Vantorel::StartGame();
        while (frames-- != 0 && game.RunFrame()) {}
    } catch (const std::runtime_error& problem) {
        std::fprintf(stderr, "Vantorel cannot start: %s\n", problem.what());
        return 1;
    }
}
