#include "engine/system/App.h"

#include <sys/utsname.h>

#include "engine/Engine.h"

namespace engine {

namespace {
struct AppState {
    int targetFrameRate = 0;
    std::string deviceModel, systemText;
    SystemFamily family = SystemFamily::Linux;
};
AppState appState;
}  // namespace

void App::Quit() { Engine::Current().Quit(); }
void App::SetTargetFrameRate(int framesPerSecond) { appState.targetFrameRate = framesPerSecond; }
int App::TargetFrameRate() { return appState.targetFrameRate; }
std::string App::DeviceModel() { return appState.deviceModel; }
std::string App::SystemText() { return appState.systemText; }
SystemFamily App::Family() { return appState.family; }
void App::SetFamily(SystemFamily family) { appState.family = family; }
void App::SetDevice(std::string model, std::string system) {
    appState.deviceModel = std::move(model);
    appState.systemText = std::move(system);
}

void App::Reset() {
    appState = AppState();
    utsname system{};
    uname(&system);
    SetDevice(system.machine, std::string(system.sysname) + " " + system.release);
}

}  // namespace engine
