// Preferences: small values that belong to this device. Each has a key, and is a whole number, a real number or a text.
//
// Changes are saved after 5 seconds at the latest, and when the game is paused, loses the focus or ends. A broken file is renamed, with an error in
// the log, and the game begins without values.
#pragma once

#include <string>
#include <string_view>

namespace engine {

class Preferences {
public:
    static bool HasKey(std::string_view key);
    /// These return `missing` if there is no such key, or if its value is of another kind.
    static int GetInt(std::string_view key, int missing = 0);
    static float GetFloat(std::string_view key, float missing = 0);
    static std::string GetText(std::string_view key, std::string missing = "");
    static void Set(std::string_view key, int value);
    static void Set(std::string_view key, float value);
    static void Set(std::string_view key, std::string value);
    static void Remove(std::string_view key);
    static void Clear();

    static void Save();  ///< writes the file now, if anything has changed

    /// Called by the engine.
    static void Load();
    static void SaveWhenDue();
};

}  // namespace engine
