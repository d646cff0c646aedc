// Selects the game's language: the one that the player has chosen on this device, else the device's language if the game has it, else English.
#pragma once

#include <string>

namespace Vantorel {

class GameLanguage {
public:
    /// Selects the language at the start of the game.
    static void Begin();
    /// Changes the language at once and saves the player's choice on this device.
    static void Choose(const std::string& locale);
    /// Changes the language until the game ends, without saving the choice. Returns false if the game has no such locale.
    static bool Speak(const std::string& locale);
    /// Passes the selected language to the UI framework. Called when the first scene with an interface has created the framework's `UIConfig`; from
    /// then on `Speak` does it, too.
    static void TellInterface();

    /// Returns a language's name in that language, such as "Deutsch" for "de"; the locale itself if the game doesn't know it.
    static std::string NativeName(const std::string& locale);
};

}  // namespace Vantorel
