// Makes the game's films at build time: plays a template once, and records it.
//
// From content/films/<name>.json it makes the film <name>.mp4, in the folder of the baked content:
//
//     { "template": "films/open", "seconds": 3, "sound": "film/open" }
//
// The camera sees 1080 x 1920 pixels, at 126 pixels per unit of the world. The template needs a `ClipPlayer` that moves its objects. "sound" is a
// sound below content/sounds/recipes/; without it the film is silent. Keep its parts in the folders films/ and recipes/film/: the build records films
// anew only when something in there has changed.

#include <fmt/core.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "app/Game.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Options.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/Files.h"
#include "engine/system/TemporaryFolder.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

constexpr Vector2Int PICTURE{720, 1280};
constexpr int RATE = 30;  // frames per second

struct FilmScript {
    std::string scene, sound;
    float seconds = 0;
    void ListFields(FieldList& list) {
        list.Add("scene, sound, seconds", scene, sound, seconds);
        list.Key("scene", "template");
    }
};

/// Returns a path as one word of a shell command, whatever its folders are called.
std::string Quoted(const std::string& path) {
    std::string word = "'";
    for (char letter : path) word += letter == '\'' ? "'\\''" : std::string(1, letter);
    return word + "'";
}

/// Encodes frames into a film, with the program ffmpeg.
class Encoder {
public:
    Encoder(const fs::path& film, const std::string& sound) : film_(film), fresh_(film.string() + ".new.mp4") {
        fs::create_directories(film.parent_path());
        std::string track =
            sound.empty() ? "" : fmt::format("-i {} -c:a aac -b:a 128k", Quoted(FilePath(FileRoot::Content, "sounds/" + sound + ".wav")));
        std::string command = fmt::format("ffmpeg -y -loglevel error -f rawvideo -pix_fmt rgba -s {}x{} -r {} -i - {} -c:v libx264 -crf 21 "
                                          "-preset veryfast -pix_fmt yuv420p {}",
                                          PICTURE.x, PICTURE.y, RATE, track, Quoted(fresh_.string()));
        pipe_ = popen(command.c_str(), "w");
    }
    void Add(const Image& picture) { std::fwrite(picture.pixels.data(), 1, picture.pixels.size(), pipe_); }
    /// Replaces the old film only if the new one is complete. Returns false if it isn't.
    bool Finish() {
        if (pclose(pipe_) != 0) return false;
        fs::rename(fresh_, film_);
        return true;
    }

private:
    fs::path film_, fresh_;
    FILE* pipe_;
};

bool Play(const std::string& name) {
    std::string source = "films/" + name + ".json";
    FilmScript script;
    ReadJson(ParseJson(ReadFile(FileRoot::Content, source).value_or(""), source, Comments::Allowed), script, ReadRules::STRICT, source);
    auto* scene = Load<Template>(script.scene);
    if (!scene) return false;

    Object& camera = MakeObject("Camera");
    camera.GetTransform().SetPosition({0, 0, -10});
    camera.Add<Camera>().size = 1920 / 126.0f / 2;
    Object& stage = Copy(*scene);
    Encoder encoder(FilePath(FileRoot::Content, name + ".mp4"), script.sound);
    for (int i = 0; i < static_cast<int>(script.seconds * RATE); ++i) {
        Engine::Current().Step(1.0f / RATE);
        encoder.Add(RenderSystem::Get().Screenshot());
    }
    Destroy(&stage);
    Destroy(&camera);
    return encoder.Finish();
}

}  // namespace

int main(int count, char** arguments) {
    Options options("projector", "Records the films that content/films/ describes.");
    if (auto result = options.Read(count, arguments)) return *result;
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    int errors = 0;
    AddLogListener([&](const LogLine& line) { errors += line.level == LogLevel::Error; });
    const TemporaryFolder data;
    EngineSettings settings = Vantorel::GameSettings(data.Path());
    settings.window = true;
    settings.screen = PICTURE;
    {
        Engine engine(settings);
        for (std::string file : ListFiles(FileRoot::Content, "films", true)) {
            std::string name = file.substr(0, file.size() - 5);
            Guarded(nullptr, name, [&] {
                if (!Play(name)) LogError("films/{}.json: the film could not be made", name);
            });
        }
    }
    return errors > 0;
}
