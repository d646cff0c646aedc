// Loads everything that the game may ask for and ends with 1 when anything is wrong.
// Each error names file, path and field.

#include <fmt/core.h>

#include <cstdlib>
#include <filesystem>

#include "app/Game.h"
#include "engine/base/Log.h"
#include "engine/base/Options.h"
#include "engine/scene/ContentCheck.h"

int main(int count, char** arguments) {
    engine::Options options("checker", "Loads every file that the game can ask for, and names what is broken.");
    if (auto result = options.Read(count, arguments)) return *result;
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    int errors = 0;
    engine::AddLogListener([&](const engine::LogLine& line) { errors += line.level == engine::LogLevel::Error; });
    std::string data = std::filesystem::temp_directory_path() / ("vantorel-checker-" + std::to_string(getpid()));
    {
        engine::EngineSettings settings = Vantorel::GameSettings(data);
        settings.window = true;  // shaders compile only with a device
        engine::Engine engine(settings);
        engine::RunContentChecks();
    }
    std::filesystem::remove_all(data);
    if (errors > 0) fmt::print("content: {} errors\n", errors);
    return errors > 0;
}
