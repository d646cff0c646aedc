// Selects the game's language: the one that the player has chosen on this device; else the first of the device's languages that the game has; else
// English.
#pragma once

#include <string>

namespace Vantorel {

class GameLanguage {
public:
    /// Selects the language at the start of the game: the player's earlier choice, else the first of the device's languages that the game has, else
    /// English.
    static void Begin();
    /// Changes the language immediately and saves the player's choice on this device. A no-op if the game has no such locale.
    static void Choose(const std::string& locale);
    /// Changes the language until the game ends, without saving the choice. Returns false if the game has no such locale.
    static bool Speak(const std::string& locale);
    /// Passes the selected language to the UI framework. Called when a scene has created the framework's `UIConfig`, and after each change of the
    /// language.
    static void TellInterface();

    /// Returns a language's name in that language, such as "Deutsch" for "de"; the locale itself if the game doesn't know it.
    static std::string NativeName(const std::string& locale);
};

}  // namespace Vantorel
