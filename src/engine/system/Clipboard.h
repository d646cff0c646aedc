// Clipboard: the system's clipboard, for text. Without a window, what the game copies stays in the game.
#pragma once

#include <string>

namespace engine {

class Clipboard {
public:
    static std::string Text();
    static void SetText(const std::string& text);
};

}  // namespace engine
