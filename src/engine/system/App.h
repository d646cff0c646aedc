// App: the program's version and frame rate, and what the device reports about itself: model, operating system and languages.
#pragma once

#include <string>
#include <vector>

namespace engine {

enum class SystemFamily { Linux, Windows, MacOS, Android, IOS, TvOS };

class App {
public:
    static constexpr const char *VERSION = "1.0.0", *ENGINE_VERSION = "1.0.0";

    static void Quit();
    /// Limits the number of frames per second; 0 means as many as the screen can show.
    static void SetTargetFrameRate(int framesPerSecond);
    static int TargetFrameRate();

    static std::string DeviceModel();
    static std::string SystemText();  ///< name and version of the operating system
    static SystemFamily Family();
    /// The languages that the player has chosen on the device, such as "de_AT" and "en"; the preferred one comes first.
    static const std::vector<std::string>& Languages();
    // --- For tests: make the program believe that it runs on another device ---
    static void SetDevice(std::string model, std::string system);
    static void SetLanguages(std::vector<std::string> languages);
    static void SetFamily(SystemFamily family);

    /// Reads the device's model, system and languages, and resets everything else. Called by the engine at its start.
    static void Reset();
};

}  // namespace engine
