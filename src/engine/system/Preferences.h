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
    /// Returns the value of a key; `missing` if there is no such key or its value isn't a whole number.
    static int GetInt(std::string_view key, int missing = 0);
    /// Returns the value of a key; `missing` if there is no such key or its value isn't a number.
    static float GetFloat(std::string_view key, float missing = 0);
    /// Returns the value of a key; `missing` if there is no such key or its value isn't a text.
    static std::string GetText(std::string_view key, std::string missing = "");
    static void Set(std::string_view key, int value);
    static void Set(std::string_view key, float value);
    static void Set(std::string_view key, std::string value);
    static void Remove(std::string_view key);

    static void Save();  ///< writes the file now, if anything has changed

    /// Reads the file. Called by the engine at its start.
    static void Load();
    /// Writes the file if a change has waited for almost 5 seconds. Called by the engine in each frame.
    static void SaveWhenDue();
};

}  // namespace engine
