// Checks of the content: every sound event can be played, and every sound that data names has an event.

#include <set>

#include "engine/base/Log.h"
#include "engine/media/MusicStream.h"
#include "engine/media/SoundLibrary.h"
#include "engine/media/SoundPath.h"
#include "engine/scene/ContentCheck.h"
#include "engine/system/Files.h"

namespace engine {

namespace {

std::set<std::string>& Named() {
    static std::set<std::string> named;
    return named;
}

void CheckEvents() {
    SoundLibrary library;
    for (const std::string& file : ListFiles(FileRoot::Content, "sounds", true)) {
        if (!file.ends_with(".json")) continue;
        const auto& [state, event] = library.Find(file.substr(0, file.size() - 5));
        for (size_t choice = 0; choice < event.files.size(); ++choice)
            if (!OpenMusic(event, choice)[0]) static_cast<void>(library.LoadLayers(event, choice));
    }
}

void CheckNames() {
    for (const std::string& path : Named())
        if (!FileExists(FileRoot::Content, "sounds/" + path + ".json"))
            LogError("content names the sound \"{0}\", but there is no file sounds/{0}.json", path);
}

AT_START = RegisterContentCheck("sounds", CheckEvents) && RegisterContentCheck("names of sounds", CheckNames, CheckTime::Last);

}  // namespace

bool SoundPath::FromText(std::string_view text, SoundPath& sound) {
    sound.path = text;
    if (!text.empty()) Named().insert(sound.path);
    return true;
}

}  // namespace engine
