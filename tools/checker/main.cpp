// Loads everything that the game may ask for and ends with 1 when anything is wrong.
// Each error names file, path and field.

#include <fmt/core.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "app/Game.h"
#include "archive/TextChecks.h"
#include "engine/base/Log.h"
#include "engine/base/Options.h"
#include "engine/scene/ContentCheck.h"
#include "engine/system/Files.h"

namespace {

/// Checks a translation before it is baked.
void CheckTranslation(const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    engine::SetFileText(engine::FileRoot::Content, "texts/" + file.filename().string(), text.str());
    Vantorel::CheckTexts(file.stem());
}

}  // namespace

int main(int count, char** arguments) {
    std::string translation;
    engine::Options options("checker", "Loads every file that the game can ask for, and names what is broken.");
    options.Add("[translation]", translation, "only this file, as it is now: content/texts/de.json");
    if (auto result = options.Read(count, arguments)) return *result;
    if (!translation.empty() && !(translation.ends_with(".json") && std::filesystem::exists(translation)))
        return options.Refuse("there is no such file of texts");
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    int errors = 0;
    engine::AddLogListener([&](const engine::LogLine& line) { errors += line.level == engine::LogLevel::Error; });
    std::string data = std::filesystem::temp_directory_path() / ("vantorel-checker-" + std::to_string(getpid()));
    {
        engine::EngineSettings settings = Vantorel::GameSettings(data);
        settings.window = translation.empty();  // shaders compile only with a device
        engine::Engine engine(settings);
        if (translation.empty()) engine::RunContentChecks();
        else CheckTranslation(translation);
    }
    std::filesystem::remove_all(data);
    if (errors > 0) fmt::print("content: {} errors\n", errors);
    return errors > 0;
}
