// Loads all content that the game can ask for. Prints each mistake with its file, path and field, and ends with 1 if there is any.

#include <fmt/core.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>

#include "app/Game.h"
#include "archive/TextChecks.h"
#include "core/Language.h"
#include "engine/base/Log.h"
#include "engine/base/Options.h"
#include "engine/scene/ContentCheck.h"
#include "engine/system/Files.h"
#include "engine/system/TemporaryFolder.h"

namespace {

/// Checks a file of texts as it is in content/, without a build.
void CheckTranslation(const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    engine::SetFileText(engine::FileRoot::Content, "texts/" + file.filename().string(), text.str());
    Vantorel::CheckTexts(file.stem());
}

/// Whether there are English texts. Without them, the checks would report every text that the game uses.
bool HasEnglish() {
    const auto& texts = Vantorel::Language::Texts();
    return std::ranges::count(texts.Locales(), "en") > 0 && !texts.Of("en").empty();
}

}  // namespace

int main(int count, char** arguments) {
    std::string translation;
    engine::Options options("checker", "Loads all built content as the game does, and prints each mistake.");
    options.Add("[translation]", translation, "checks only this file of texts, without a build, for example content/texts/de.json");
    if (auto result = options.Read(count, arguments)) return *result;
    if (!translation.empty() && !(translation.ends_with(".json") && std::filesystem::exists(translation)))
        return options.Refuse("there is no file " + translation + " with the ending .json");
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    int errors = 0;
    std::string first;
    engine::AddLogListener([&](const engine::LogLine& line) {
        if (line.level == engine::LogLevel::Error && ++errors == 1) first = line.text;
    });
    const engine::TemporaryFolder data;
    {
        engine::EngineSettings settings = Vantorel::GameSettings(data.Path());
        settings.window = translation.empty();  // shaders can only be compiled with a window
        engine::Engine engine(settings);
        if (!translation.empty()) CheckTranslation(translation);
        else if (HasEnglish()) engine::RunContentChecks();
        else engine::LogError("texts/en.json is broken, or has no texts. Nothing else was checked");
    }
    if (errors == 1) fmt::print("content: 1 error\n");
    if (errors > 1) fmt::print("content: {} errors. The first may have caused the others:\n{}\n", errors, first);
    return errors > 0;
}
