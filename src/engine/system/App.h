// The app itself: version, frame rate, the device's own words.
#pragma once

#include <string>
#include <vector>

namespace engine {

enum class SystemFamily { Linux, Windows, MacOS, Android, IOS, TvOS };

class App {
public:
    static constexpr const char *VERSION = "1.0.0", *ENGINE_VERSION = "1.0.0";

    static void Quit();
    /// 0: as fast as the screen.
    static void SetTargetFrameRate(int framesPerSecond);
    static int TargetFrameRate();

    static std::string DeviceModel();
    static std::string SystemText();
    static SystemFamily Family();
    /// What its owner speaks, best first: "de_AT", "en".
    static const std::vector<std::string>& Languages();
    /// For tests: another device.
    static void SetDevice(std::string model, std::string system);
    static void SetLanguages(std::vector<std::string> languages);
    static void SetFamily(SystemFamily family);

    /// By the engine, at the start.
    static void Reset();
};

}  // namespace engine
