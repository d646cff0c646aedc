// Small values that belong to the device: text key -> whole number, real number or text.
//
// Kept in memory, and written safely 5 s after a change at the latest, on pause, on loss of focus and at the end. A broken file is
// set aside and logged.
#pragma once

#include <string>
#include <string_view>

namespace engine {

class Preferences {
public:
    static bool HasKey(std::string_view key);
    /// A missing key, or one of another kind, gives the value at hand.
    static int GetInt(std::string_view key, int missing = 0);
    static float GetFloat(std::string_view key, float missing = 0);
    static std::string GetText(std::string_view key, std::string missing = "");
    static void Set(std::string_view key, int value);
    static void Set(std::string_view key, float value);
    static void Set(std::string_view key, std::string value);
    static void Remove(std::string_view key);
    static void Clear();

    static void Save();  ///< at once, if anything changed

    /// By the engine.
    static void Load();
    static void SaveWhenDue();
};

}  // namespace engine
