#include "engine/system/App.h"

#include <sys/utsname.h>

#include "engine/Engine.h"

namespace engine {

namespace {
int targetFrameRate = 0;

utsname System() {
    utsname system{};
    uname(&system);
    return system;
}
}  // namespace

void App::Quit() { Engine::Current().Quit(); }
void App::SetTargetFrameRate(int framesPerSecond) { targetFrameRate = framesPerSecond; }
int App::TargetFrameRate() { return targetFrameRate; }
std::string App::DeviceModel() { return System().machine; }
std::string App::SystemText() { return std::string(System().sysname) + " " + System().release; }

}  // namespace engine
