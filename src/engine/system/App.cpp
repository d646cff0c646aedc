#include "engine/system/App.h"

#include <SDL_locale.h>
#include <SDL_stdinc.h>
#include <sys/utsname.h>

#include "engine/Engine.h"

namespace engine {

namespace {
struct AppState {
    int targetFrameRate = 0;
    std::string deviceModel, systemText;
    std::vector<std::string> languages;
    SystemFamily family = SystemFamily::Linux;
};
AppState appState;

std::vector<std::string> PreferredLanguages() {
    std::vector<std::string> found;
    SDL_Locale* locales = SDL_GetPreferredLocales();
    for (const SDL_Locale* locale = locales; locale && locale->language; ++locale)
        found.push_back(locale->country ? std::string(locale->language) + "_" + locale->country : locale->language);
    SDL_free(locales);
    return found;
}
}  // namespace

void App::Quit() { Engine::Current().Quit(); }
void App::SetTargetFrameRate(int framesPerSecond) { appState.targetFrameRate = framesPerSecond; }
int App::TargetFrameRate() { return appState.targetFrameRate; }
std::string App::DeviceModel() { return appState.deviceModel; }
std::string App::SystemText() { return appState.systemText; }
SystemFamily App::Family() { return appState.family; }
void App::SetFamily(SystemFamily family) { appState.family = family; }
const std::vector<std::string>& App::Languages() { return appState.languages; }
void App::SetLanguages(std::vector<std::string> languages) { appState.languages = std::move(languages); }
void App::SetDevice(std::string model, std::string system) {
    appState.deviceModel = std::move(model);
    appState.systemText = std::move(system);
}

void App::Reset() {
    appState = AppState();
    utsname system{};
    uname(&system);
    SetDevice(system.machine, std::string(system.sysname) + " " + system.release);
    SetLanguages(PreferredLanguages());
}

}  // namespace engine
