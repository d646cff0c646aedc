// The language that the game speaks: what the player chose on this device, else the device's own where the game has it, else English.
#pragma once

#include <string>

namespace Vantorel {

class GameLanguage {
public:
    /// At the start of the game.
    static void Begin();
    /// From the settings: texts and interface follow at once, and this device keeps it.
    static void Choose(const std::string& locale);
    /// The same for this start only. False for a locale that the game does not have.
    static bool Speak(const std::string& locale);
    /// The interface has its configuration only from its first scene on.
    static void TellInterface();

    /// A language is called by its own name, whatever the game speaks. Its locale for one that the game does not know.
    static std::string NativeName(const std::string& locale);
};

}  // namespace Vantorel
