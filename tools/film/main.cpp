// Plays a template of templates/films and writes what it shows as a film: film <name> <seconds> <music> <file>
// The music is a sound of the baked content; the film ends with the seconds, whatever its length.

#include <fmt/core.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "app/Game.h"
#include "engine/base/Log.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"

int main(int count, char** arguments) {
    constexpr int RATE = 24;
    constexpr engine::Vector2Int SIZE{540, 960};
    if (count != 5) return fmt::print(stderr, "film <name> <seconds> <music> <file>\n"), 2;
    std::string name = arguments[1], music = arguments[3], file = arguments[4];
    float seconds = std::strtof(arguments[2], nullptr);

    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    int errors = 0;
    engine::AddLogListener([&](const engine::LogLine& line) { errors += line.level == engine::LogLevel::Error; });
    engine::EngineSettings settings = Vantorel::GameSettings(std::filesystem::temp_directory_path() / ("vantorel-film-" + name));
    settings.window = true;
    settings.screen = SIZE;
    engine::Engine engine(settings);
    auto* film = engine::Load<engine::Template>("films/" + name);
    if (!film) return 1;
    engine::Copy(*film);

    std::string encoder = fmt::format(
        "ffmpeg -y -loglevel error -f rawvideo -pix_fmt rgba -s {}x{} -r {} -i - -stream_loop -1 -i '{}/sounds/{}.wav' -t {} "
        "-c:v libx264 -pix_fmt yuv420p -crf 23 -c:a aac -b:a 96k '{}'",
        SIZE.x, SIZE.y, RATE, settings.contentFolder, music, seconds, file);
    FILE* pipe = popen(encoder.c_str(), "w");
    if (!pipe) return 1;
    for (int frame = 0; frame < static_cast<int>(seconds * RATE); ++frame) {
        engine.Step(1.0f / RATE);
        engine::Image image = engine::RenderSystem::Get().Screenshot();
        fwrite(image.pixels.data(), 1, image.pixels.size(), pipe);
    }
    return pclose(pipe) != 0 || errors > 0;
}
