// The language that the player has chosen: texts and interface follow it at once, and this device keeps it.
#pragma once

#include <string>

namespace Vantorel {

class GameLanguage {
public:
    /// Nothing changes for a locale that the game does not have.
    static void Choose(const std::string& locale);
    /// For a new start of the game.
    static void ApplySaved();
    /// A language is called by its own name, whatever the game speaks.
    static std::string NativeName(const std::string& locale);
};

}  // namespace Vantorel
