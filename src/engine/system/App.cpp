#include "engine/system/App.h"

#include <sys/utsname.h>

#include "engine/Engine.h"

namespace engine {

namespace {
struct State {
    int targetFrameRate = 0;
    std::string deviceModel, systemText;
    SystemFamily family = SystemFamily::Linux;
};
State state;
}  // namespace

void App::Quit() { Engine::Current().Quit(); }
void App::SetTargetFrameRate(int framesPerSecond) { state.targetFrameRate = framesPerSecond; }
int App::TargetFrameRate() { return state.targetFrameRate; }
std::string App::DeviceModel() { return state.deviceModel; }
std::string App::SystemText() { return state.systemText; }
SystemFamily App::Family() { return state.family; }
void App::SetFamily(SystemFamily family) { state.family = family; }
void App::SetDevice(std::string model, std::string system) {
    state.deviceModel = std::move(model);
    state.systemText = std::move(system);
}

void App::Reset() {
    state = State();
    utsname system{};
    uname(&system);
    SetDevice(system.machine, std::string(system.sysname) + " " + system.release);
}

}  // namespace engine
